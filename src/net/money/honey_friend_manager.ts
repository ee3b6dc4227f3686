import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'
import type { PageContext } from '../../platform/pages/page_state'
import { SESSION_EXPIRED } from '../base_bridge'
import { askService, type ServiceReply } from '../service_reply'

/** A month (`typ` 1) or a year as a broadcaster's close friend, and its price in diamonds. */
export const HoneyFriendPriceOption = record({ gold: int.or(0), typ: int.or(0) }).orText()
export type HoneyFriendPriceOption = RecordOf<typeof HoneyFriendPriceOption>

export const HoneyFriendConfigReply = record({ ...replyStatus, data: list(HoneyFriendPriceOption) })
export type HoneyFriendConfigReply = RecordOf<typeof HoneyFriendConfigReply>

/** The new end of what was paid, in seconds since 1970. */
const HoneyFriendPurchaseReply = record({ ...replyStatus, ...details({ expire_time: int }) })
type HoneyFriendPurchaseReply = RecordOf<typeof HoneyFriendPurchaseReply>

const HoneyFriendRelation = record({ status: int.or(0), uid: int })
const HoneyFriendRelationReply = record({ ...replyStatus, ...details({ data: list(HoneyFriendRelation) }) })
type HoneyFriendRelationReply = RecordOf<typeof HoneyFriendRelationReply>
const CLOSE_FRIEND = 1

/** Somebody who has opened the user's tier. `expire_time` as above. */
export const HoneyFriendFanItem = record({ expire_time: int.or(0), user: UserInfoModel }).orText()
export type HoneyFriendFanItem = RecordOf<typeof HoneyFriendFanItem>

export const HoneyFriendFansReply = record({
  ...replyStatus,
  /** How many there are. */
  total: int.or(0),
  data: list(HoneyFriendFanItem),
})
export type HoneyFriendFansReply = RecordOf<typeof HoneyFriendFansReply>

/** A broadcaster whose tier the user has opened. */
export const HoneyFriendFollowItem = record({
  uid: int.or(0),
  expire_time: int.or(0),
  /** Empty while they are not live. */
  liveid: text.or(''),
  user: UserInfoModel,
})
  .orText()
  // Beside the user, some services name no id, or that of who has paid.
  .to(item => ({ ...item, uid: item.user?.id || item.uid }))
export type HoneyFriendFollowItem = RecordOf<typeof HoneyFriendFollowItem>

export const HoneyFriendFollowReply = record({ ...replyStatus, data: list(HoneyFriendFollowItem) })
export type HoneyFriendFollowReply = RecordOf<typeof HoneyFriendFollowReply>

/** `payWithDiamonds` is refused with it when the user has too few. */
export const TOO_FEW_DIAMONDS = 3004

/** The service of close friends: viewers who pay for a broadcaster's private side. */
export class HoneyFriendManager {
  static getPayHoneyFriendConfig(context: PageContext): Promise<ServiceReply<HoneyFriendConfigReply>> {
    return askService('get', 'BUSI_PVTFRIEND_CFG', HoneyFriendConfigReply, { context })
  }

  /** Opens a broadcaster's tier, or adds to the time that is left of it. Each call is paid. */
  static payWithDiamonds(
    receiver: number,
    typ: number,
    context: PageContext,
  ): Promise<ServiceReply<HoneyFriendPurchaseReply>> {
    const params = { receiver, typ }
    return askService('post', 'BUSI_PVTFRIEND_BUY', HoneyFriendPurchaseReply, { params, context })
  }

  /** Whether a viewer is a broadcaster's close friend; null without an answer. Who is none may be refused. */
  static async queryIsHoneyFriend(
    anchorUid: number,
    viewerUid: number,
    context?: PageContext,
  ): Promise<boolean | null> {
    const params = { zuid: anchorUid, ids: viewerUid }
    const reply: ServiceReply<HoneyFriendRelationReply> = await askService(
      'get',
      'BUSI_PVTFRIEND_RELATION',
      HoneyFriendRelationReply,
      { params, context, accepts: ({ dm_error }) => dm_error !== SESSION_EXPIRED },
    )
    if (!reply.accepted) return null
    return reply.record.data?.find(relation => relation?.uid === viewerUid)?.status === CLOSE_FRIEND
  }

  /** Who has opened the user's tier. `start`: how many come before this page. */
  static getHoneyFriendListInfo(
    uid: number,
    start: number,
    context: PageContext,
  ): Promise<ServiceReply<HoneyFriendFansReply>> {
    const params = { uid, id: uid, start, count: 20 }
    return askService('get', 'BUSI_PVTFRIEND_FANS_LIST', HoneyFriendFansReply, { params, context })
  }

  /** Whose tier the user has opened. */
  static getPayHoneyFriendListInfo(
    id: number,
    context: PageContext,
  ): Promise<ServiceReply<HoneyFriendFollowReply>> {
    const params = { id, start: 0, count: 100 }
    return askService('get', 'BUSI_PVTFRIEND_FOLLOW_LIST', HoneyFriendFollowReply, { params, context })
  }
}
