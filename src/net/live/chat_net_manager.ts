import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { ChatTypeListResponse, RoomChatConfigReply } from './room_config'

/** What the chat of a live room asks for. */
export class ChatNetManager {
  /** The lines that can be sent with one tap. */
  static loadChatConfig(context: PageContext): Promise<ServiceReply<RoomChatConfigReply>> {
    return askService('get', 'ROOM_CONFIG_GET', RoomChatConfigReply, { context })
  }

  static loadChatTypes(context: PageContext): Promise<ServiceReply<ChatTypeListResponse>> {
    return askService('get', 'KADU_ROOM_CHAT_TYPE_LIST', ChatTypeListResponse, { context })
  }
}
