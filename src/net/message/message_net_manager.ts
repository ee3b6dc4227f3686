import { askService, type ServiceReply } from '../service_reply'
import { ConversationListReply } from './conversation'

/** The private messages' service. */
export class MessageNetManager {
  /** The conversations from a version on; 0 asks for all. `history` tells the service to look back. */
  static loadConversations(
    versionId: bigint,
    history: boolean,
  ): Promise<ServiceReply<ConversationListReply>> {
    const params = { version_id: versionId, history: history ? 1 : 0 }
    return askService('post', 'USER_MESSAGE_LIST', ConversationListReply, { params })
  }
}
