import { UserManager } from '../app/session/user_manager'
import { int, type JsonObject, readRecord, record } from '../models/record'
import { ReplyStatus } from '../models/reply_status'
import { UserInfoModel } from '../models/user_info_model'
import { askService } from '../net/service_reply'
import type { PageState } from '../platform/page_state'
import { shared } from '../platform/shared'

const SentGift = record({
  gift: record({ gift_id: int.or(0), res_type: int }),
  gift_num: int.or(1),
  consecutive: int.or(1),
  sender: UserInfoModel,
  receiver: UserInfoModel,
})

/** Gifts that are shown as bubbles. Only these are sent in a row. */
const BUBBLES = [1, 2]

interface GiftComboRecord {
  giftId: number
  giftNum: number
  receiverUid: number
  /** The highest count of the row so far. */
  consecutive: number
  stopTimer: () => void
}

const QUIET = 5000

/**
 * Tells the platform of the gifts that the viewer sent in a row: once for each row, 5 seconds after its last gift or
 * when the room is left.
 */
export class GiftComboReporter {
  #pending = new Map<string, GiftComboRecord>()

  constructor(private readonly owner: PageState) {}

  /** Takes a gift that the room's messages brought back. */
  onGiftMessage(item: JsonObject, liveId: string): void {
    const message = readRecord(SentGift, item)
    const uid = shared(UserManager).currentUser?.id
    if (!message || !uid || message.sender?.id !== uid) return
    if (!BUBBLES.includes(message.gift?.res_type ?? 0)) return
    const giftId = message.gift?.gift_id ?? 0
    const key = `${giftId}_${message.gift_num}`
    const before = this.#pending.get(key)
    before?.stopTimer()
    this.#pending.set(key, {
      giftId,
      giftNum: message.gift_num,
      receiverUid: message.receiver?.id ?? 0,
      consecutive: Math.max(message.consecutive, before?.consecutive ?? 0),
      stopTimer: this.owner.after(QUIET, () => this.#report(key, liveId, 0)),
    })
  }

  flushAll(liveId: string): void {
    for (const key of [...this.#pending.keys()]) this.#report(key, liveId, 1)
  }

  /** `action`: 0 when the row went quiet, 1 when it was cut off. */
  #report(key: string, liveId: string, action: 0 | 1): void {
    const row = this.#pending.get(key)
    if (!row) return
    row.stopTimer()
    this.#pending.delete(key)
    const { giftId, giftNum, receiverUid, consecutive } = row
    const params = {
      gift_id: giftId,
      receiver: receiverUid,
      liveid: liveId,
      gift_num: giftNum,
      consecutive,
      action,
    }
    void askService('post', 'BUSI_GIFT_LOG_UPLOAD', ReplyStatus, { params })
  }
}
