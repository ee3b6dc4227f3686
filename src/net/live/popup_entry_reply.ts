import { bool, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A picture that opens a page: in the room's carousel, or above the recharge page. */
export const PopupEntry = record({
  show: bool,
  img: text,
  link: text,
  /** The link for viewers, and that for the broadcaster. */
  schema_url_user: text,
  schema_url_anchor: text,
  /** The page covers half of the screen. */
  half: bool.or(false),
})
export type PopupEntry = RecordOf<typeof PopupEntry>

export const PopupEntryReply = record({ ...replyStatus, data: list(PopupEntry) })
export type PopupEntryReply = RecordOf<typeof PopupEntryReply>
