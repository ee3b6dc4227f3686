import { LayerState, layer } from '../live/layer'
import { type GiftMessage, type ItemTakers, isBubbleGift } from '../live/room_messages'
import { type GiftLog, GiftNetManager } from '../net/gift/gift_net_manager'

interface GiftComboRecord extends Omit<GiftLog, 'liveId' | 'action'> {
  stopTimer: () => void
}

const QUIET = 5000

/**
 * Tells the platform of the gifts that the user sent in a row: once for each row, 5 seconds after its last gift or when
 * the room is left.
 */
export class GiftComboReporter extends LayerState {
  #pending = new Map<string, GiftComboRecord>()

  override readonly items: ItemTakers = { gift: message => this.onGiftMessage(message) }

  protected override release(): void {
    this.flushAll()
  }

  /** Takes a gift that the room's messages brought back. */
  onGiftMessage(message: GiftMessage): void {
    const { gift, gift_num, consecutive, sender, receiver } = message
    if (!sender || sender.id !== this.room.ownUid || !isBubbleGift(message)) return
    const giftId = gift?.gift_id ?? 0
    const giftNum = gift_num ?? 1
    const key = `${giftId}_${giftNum}`
    const before = this.#pending.get(key)
    before?.stopTimer()
    this.#pending.set(key, {
      giftId,
      giftNum,
      receiver: receiver?.id ?? 0,
      consecutive: Math.max(consecutive ?? 1, before?.consecutive ?? 0),
      stopTimer: this.after(QUIET, () => this.#report(key, 0)),
    })
  }

  flushAll(): void {
    for (const key of [...this.#pending.keys()]) this.#report(key, 1)
  }

  /** `action`: 0 when the row went quiet, 1 when it was cut off. */
  #report(key: string, action: 0 | 1): void {
    const row = this.#pending.get(key)
    if (!row) return
    row.stopTimer()
    this.#pending.delete(key)
    void GiftNetManager.uploadGiftLog({ ...row, liveId: this.room.liveId, action })
  }
}

export const giftComboLayer = layer(GiftComboReporter)
