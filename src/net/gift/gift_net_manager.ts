import { int, type RecordOf, record } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import { askService, type ServiceReply } from '../service_reply'
import { BagOrderReply, BagReply, BagSendReply } from './bag_gift_model'
import { GiftListReply } from './gift_model'

/** `gold` is the new balance; null where the answer does not tell. */
const GiftSendReply = record({ ...replyStatus, gold: int })
type GiftSendReply = RecordOf<typeof GiftSendReply>

/** To whom a gift goes. */
export interface GiftTarget {
  /** The broadcaster. */
  receiver: number
  liveId: string
}

/** A thing of the user's bag, as the service names it. */
interface BagThing {
  gid: number
  typ: number
}

/** A row of gifts that the user has sent. */
export interface GiftLog extends GiftTarget {
  giftId: number
  /** How many went with each. */
  giftNum: number
  /** The highest count that the row has reached. */
  consecutive: number
  /** 0 when the row went quiet, 1 when the room was left. */
  action: 0 | 1
}

/** The service of gifts. */
export class GiftNetManager {
  static fetchGiftList(): Promise<ServiceReply<GiftListReply>> {
    return askService('get', 'BUSI_GIFT_LIST', GiftListReply)
  }

  static fetchBagSummary(): Promise<ServiceReply<BagReply>> {
    return askService('get', 'BUSI_BAG_GOOD_SUMMARY', BagReply)
  }

  static sendGift(
    giftId: number,
    count: number,
    { receiver, liveId }: GiftTarget,
  ): Promise<ServiceReply<GiftSendReply>> {
    const target = { receiver, liveid: liveId }
    const params = { gift_id: giftId, ...target, gift_num: count, source_type: 1, biz_id: 0 }
    return askService('post', 'BUSI_GIFT_SEND', GiftSendReply, { params })
  }

  /** Buys and opens a box, whose gift goes to the broadcaster. `uid` is the buyer. */
  static openPlayBox(
    giftId: number,
    uid: number,
    { receiver, liveId }: GiftTarget,
  ): Promise<ServiceReply<GiftSendReply>> {
    const params = { typ: giftId, uid, recv_uid: receiver, live_id: liveId, count: 1 }
    return askService('post', 'PLAY_BOX_OPEN', GiftSendReply, { params })
  }

  /** The first step of a gift from the bag. The service counts what leaves the bag as negative. */
  static createBagOrder({ gid, typ }: BagThing, count: number): Promise<ServiceReply<BagOrderReply>> {
    const params = { gid, typ, count: -count }
    // The order is what counts, whatever the answer says of its success.
    return askService('post', 'BUSI_BAG_GEN_ORDER_ID', BagOrderReply, { params, accepts: ({ oid }) => !!oid })
  }

  /** The second step, with the order's "oid". */
  static sendBagGift(
    { gid, typ }: BagThing,
    count: number,
    oid: string,
    { receiver, liveId }: GiftTarget,
  ): Promise<ServiceReply<BagSendReply>> {
    const params = { gid, typ, oid, liveid: liveId, receiver, biz: 0, count: -count }
    return askService('post', 'BUSI_BAG_GOOD_OPER', BagSendReply, { params })
  }

  static uploadGiftLog({ giftId, receiver, liveId, giftNum, consecutive, action }: GiftLog) {
    const params = {
      gift_id: giftId,
      receiver,
      liveid: liveId,
      gift_num: giftNum,
      consecutive,
      action,
    }
    return askService('post', 'BUSI_GIFT_LOG_UPLOAD', ReplyStatus, { params })
  }
}
