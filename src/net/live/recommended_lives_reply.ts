import { list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { RoomInfo } from '../../models/room_info'

export const TypedInfoItem = record(
  { token: text, type: text, text, info: RoomInfo },
  { prints: ['token', 'type', 'info'] },
)
export type TypedInfoItem = RecordOf<typeof TypedInfoItem>

/** The rooms offered to those whose room has ended. */
export const RecommendedLivesReply = record({ ...replyStatus, data: list(TypedInfoItem) })
export type RecommendedLivesReply = RecordOf<typeof RecommendedLivesReply>
