import { ReplyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { ConversationListReply, MessageFetchReply, SendMessageReply } from './conversation'
import { MessageType } from './private_chat_message'

/** The private messages' service. Only requests with a context tell that the session has expired. */
export class MessageNetManager {
  /** Conversations from a version on; with `history` older ones, of which 0 asks for the newest. */
  static loadConversations(
    versionId: bigint,
    history: boolean,
    context?: PageContext,
  ): Promise<ServiceReply<ConversationListReply>> {
    const params = { version_id: versionId, history: history ? 1 : 0 }
    return askService('post', 'USER_MESSAGE_LIST', ConversationListReply, { params, context })
  }

  /** The messages with somebody from a version on; `backward` as `history` above. */
  static fetchMessages(
    peerId: number,
    versionId: bigint,
    contactType: number,
    backward: boolean,
    context?: PageContext,
  ): Promise<ServiceReply<MessageFetchReply>> {
    const params = {
      peer_id: peerId,
      version_id: versionId,
      // The service spells them so.
      type: backward ? 'backword' : 'forword',
      contact_type: contactType,
    }
    return askService('post', 'USER_MESSAGE_FETCH', MessageFetchReply, { params, context })
  }

  /** `seqId`, the time in milliseconds, comes back with the stored message. */
  static sendTextMessage(
    peerId: number,
    text: string,
    seqId = Date.now(),
    context?: PageContext,
  ): Promise<ServiceReply<SendMessageReply>> {
    const params = {
      type: MessageType.text,
      seq_id: seqId,
      peer_id: peerId,
      content: { text_content: { content: text } },
    }
    return askService('post', 'USER_MESSAGE_SEND', SendMessageReply, { params, context })
  }

  static deleteMessage(
    msgId: bigint,
    sendId: number,
    receiveId: number,
    context?: PageContext,
  ): Promise<ServiceReply<unknown>> {
    const params = { msg_id: msgId, send_id: sendId, receive_id: receiveId }
    return askService('post', 'USER_MESSAGE_DEL', ReplyStatus, { params, context })
  }

  static deleteConversation(
    peerId: number,
    contactType: number,
    context?: PageContext,
  ): Promise<ServiceReply<unknown>> {
    const params = { peer_id: peerId, contact_type: contactType }
    return askService('post', 'USER_MESSAGE_SESSION_DEL', ReplyStatus, { params, context })
  }
}
