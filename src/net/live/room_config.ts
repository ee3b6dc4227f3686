import { bool, details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** How a room reports the time that a viewer stays. */
export const RoomActConfig = record({
  /** Seconds between two reports. */
  report_interval: int,
  join_time: int,
  is_report: bool,
})
export type RoomActConfig = RecordOf<typeof RoomActConfig>

export const RoomActConfigReply = record({ ...replyStatus, data: RoomActConfig })
export type RoomActConfigReply = RecordOf<typeof RoomActConfigReply>

export const RoomChatConfig = record({
  /** Lines that a viewer can send with one tap. */
  quick_chat_phrase: list(text),
  ...details({ gift_barrage_price: int }),
}).orText()
export type RoomChatConfig = RecordOf<typeof RoomChatConfig>

export const RoomChatConfigReply = record({ ...replyStatus, data: RoomChatConfig })
export type RoomChatConfigReply = RecordOf<typeof RoomChatConfigReply>

/** A way to speak in the room. `comment` is the hint in the input. */
export const ChatTypeEntry = record({
  id: int,
  ...details({ comment_limit: int, comment: text, name: text }),
})
export type ChatTypeEntry = RecordOf<typeof ChatTypeEntry>

export const ChatTypeListResponse = record({
  ...replyStatus,
  chatTypeList: list(ChatTypeEntry).from('chat_type_list'),
})
export type ChatTypeListResponse = RecordOf<typeof ChatTypeListResponse>
