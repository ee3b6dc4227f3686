import { int, list, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { ChatTypeListResponse, RoomChatConfigReply } from './room_config'

/** 1: a close friend. */
const HoneyFriendRelation = record({ status: int.or(0), uid: int })
const HoneyFriendRelationReply = record({ ...replyStatus, data: list(HoneyFriendRelation) })
type HoneyFriendRelationReply = RecordOf<typeof HoneyFriendRelationReply>

/** What the chat of a live room asks for. */
export class ChatNetManager {
  /** The lines that can be sent with one tap. */
  static fetchChatConfig(context: PageContext): Promise<ServiceReply<RoomChatConfigReply>> {
    return askService('get', 'ROOM_CONFIG_GET', RoomChatConfigReply, { context })
  }

  static fetchChatTypes(context: PageContext): Promise<ServiceReply<ChatTypeListResponse>> {
    return askService('get', 'KADU_ROOM_CHAT_TYPE_LIST', ChatTypeListResponse, { context })
  }

  /** Whether a viewer has opened the close-friend tier of a broadcaster. False as well when nobody answers. */
  static async queryIsHoneyFriend(
    anchorUid: number,
    viewerUid: number,
    context: PageContext,
  ): Promise<boolean> {
    const params = { zuid: anchorUid, ids: viewerUid }
    const reply: ServiceReply<HoneyFriendRelationReply> = await askService(
      'get',
      'BUSI_PVTFRIEND_RELATION',
      HoneyFriendRelationReply,
      { params, context },
    )
    if (!reply.accepted) return false
    return reply.record.data?.find(relation => relation?.uid === viewerUid)?.status === 1
  }
}
