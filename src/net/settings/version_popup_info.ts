import { int, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** The announcement of a new version. */
export const VersionPopupInfo = record({
  /** 1: the update is forced. */
  typ: int,
  version: text,
  /** What is new, separated by "|". */
  content: text,
})
export type VersionPopupInfo = RecordOf<typeof VersionPopupInfo>

export const VersionPopupReply = record({ ...replyStatus, data: VersionPopupInfo })
export type VersionPopupReply = RecordOf<typeof VersionPopupReply>
