import { details, int, list, long, newRecord, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'
import { PrivateChatMessage } from './private_chat_message'

/** The class of a conversation, in `Conversation.contactType`. */
export const ContactType = { chat: 0, greeting: 1, notice: 100 } as const

export const Conversation = record({
  /** See `ContactType`. */
  contactType: int.or(0).from('contact_type'),
  /** The other user's id. 0 in the entry of a group of conversations. */
  peerId: int.or(0).from('peer_id'),
  /** 0: not deleted. */
  delStatus: int.or(0).from('del_status'),
  versionId: long.or(0n).from('version_id'),
  ...details({
    unreadCount: int.or(0).from('unread_count'),
    /** Seconds. */
    updateTime: int.or(0).from('update_time'),
    contactUser: UserInfoModel.from('contact_user'),
    lastMsg: PrivateChatMessage.from('last_msg'),
  }),
}).orText()
export type Conversation = RecordOf<typeof Conversation>

/** The one entry of a whole group, greetings or notices, in the list of conversations. */
export function conversationSummary(
  contactType: number,
  lastMsg: PrivateChatMessage,
  group: Conversation[],
): Conversation {
  return newRecord(Conversation, {
    contactType,
    lastMsg,
    updateTime: lastMsg.updateTime,
    delStatus: lastMsg.deleteFlag,
    unreadCount: group.reduce((sum, { unreadCount }) => sum + unreadCount, 0),
  })
}

/** A page of what has versions. Send `nextVersionId` to ask for what lies beyond it. */
const versionPage = {
  ...replyStatus,
  nextVersionId: long.or(0n).from('next_version_id'),
  /** 1: there is more in this direction, 0: there is not; null where the service does not say. */
  hasMore: int.from('has_more'),
}

export const ConversationListReply = record({
  ...versionPage,
  chats: list(Conversation),
})
export type ConversationListReply = RecordOf<typeof ConversationListReply>

/** The messages of one conversation, oldest first. */
export const MessageFetchReply = record({
  ...versionPage,
  msgs: list(PrivateChatMessage),
})
export type MessageFetchReply = RecordOf<typeof MessageFetchReply>

/** `msg` is the message as the service keeps it, `tips` a hint for the sender. */
export const SendMessageReply = record(
  { ...replyStatus, tips: text, msg: PrivateChatMessage },
  { prints: ['dm_error', 'error_msg', 'msg'] },
)
export type SendMessageReply = RecordOf<typeof SendMessageReply>
