import { ReplyStatus } from '../../models/reply_status'
import { askService, type ServiceReply } from '../service_reply'
import { ConversationListReply, MessageFetchReply, SendMessageReply } from './conversation'
import { MessageType } from './private_chat_message'

/** The private messages' service. */
export class MessageNetManager {
  /** Conversations from a version on; with `history` older ones, of which 0 asks for the newest. */
  static loadConversations(
    versionId: bigint,
    history: boolean,
  ): Promise<ServiceReply<ConversationListReply>> {
    const params = { version_id: versionId, history: history ? 1 : 0 }
    return askService('post', 'USER_MESSAGE_LIST', ConversationListReply, { params })
  }

  /** The messages with somebody from a version on; `backward` as `history` above. */
  static fetchMessages(
    peerId: number,
    versionId: bigint,
    contactType: number,
    backward: boolean,
  ): Promise<ServiceReply<MessageFetchReply>> {
    const params = {
      peer_id: peerId,
      version_id: versionId,
      // The service spells them so.
      type: backward ? 'backword' : 'forword',
      contact_type: contactType,
    }
    return askService('post', 'USER_MESSAGE_FETCH', MessageFetchReply, { params })
  }

  /** `seqId`, the time in milliseconds, comes back with the stored message. */
  static sendTextMessage(
    peerId: number,
    text: string,
    seqId = Date.now(),
  ): Promise<ServiceReply<SendMessageReply>> {
    const params = {
      type: MessageType.text,
      seq_id: seqId,
      peer_id: peerId,
      content: { text_content: { content: text } },
    }
    return askService('post', 'USER_MESSAGE_SEND', SendMessageReply, { params })
  }

  static deleteMessage(msgId: bigint, sendId: number, receiveId: number): Promise<ServiceReply<unknown>> {
    const params = { msg_id: msgId, send_id: sendId, receive_id: receiveId }
    return askService('post', 'USER_MESSAGE_DEL', ReplyStatus, { params })
  }

  static deleteConversation(peerId: number, contactType: number): Promise<ServiceReply<unknown>> {
    const params = { peer_id: peerId, contact_type: contactType }
    return askService('post', 'USER_MESSAGE_SESSION_DEL', ReplyStatus, { params })
  }
}
