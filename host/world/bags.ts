import { Kept } from '../kept'
import { Refusal } from '../refusal'
import { dayText, endOfDay } from './days'
import type { Gift } from './gifts'

interface BagItem {
  gift: Gift
  count: number
  /** In seconds; 0 never. */
  expires: number
}

/** What everyone finds in their bag each morning: how many, and after how many days they expire. */
const contents: [name: string, count: number, days?: number][] = [
  ['玫瑰', 9],
  ['棒棒糖', 12, 0],
  ['四叶草', 5, 2],
  ['生日蛋糕', 1, 6],
]

interface Order {
  uid: number
  gift: Gift
  count: number
  done: boolean
}

/** What people own and may give away for nothing. */
export class Bags {
  readonly #gifts: readonly Gift[]
  /** What has been taken out, by user and gift. */
  readonly #taken = new Kept<{ day: string; counts: Record<string, number> }>('bags', { day: '', counts: {} })
  readonly #orders = new Map<string, Order>()

  constructor(gifts: readonly Gift[]) {
    this.#gifts = gifts
  }

  of(uid: number): BagItem[] {
    return contents.flatMap(([name, first, days]) => {
      const gift = this.#gifts.find(one => one.name === name)
      const count = gift ? first - (this.#today[`${uid}-${gift.id}`] ?? 0) : 0
      return gift && count > 0 ? [{ gift, count, expires: days === undefined ? 0 : endOfDay(days) }] : []
    })
  }

  order(uid: number, giftId: number, count: number): string {
    const gift = this.#gifts.find(({ id }) => id === giftId)
    if (!gift || count < 1 || this.#left(uid, gift) < count) throw new Refusal('背包里的礼物不够了')
    const id = `bag-${Date.now()}-${this.#orders.size}`
    this.#orders.set(id, { uid, gift, count, done: false })
    return id
  }

  /** Carries out an order. Asked for the same again, it takes nothing more: `gift` is null then. */
  take(id: string, uid: number): { gift: Gift | null; count: number; left: number } {
    const order = this.#orders.get(id)
    if (order?.uid !== uid) throw new Refusal('订单已失效，请重试')
    const { gift, count, done } = order
    const left = this.#left(uid, gift)
    if (done) return { gift: null, count, left }
    if (left < count) throw new Refusal('背包里的礼物不够了')
    order.done = true
    this.#take(uid, gift, count)
    return { gift, count, left: left - count }
  }

  /** Puts more of something in that bags hold. */
  add(uid: number, name: string, count: number): void {
    const gift = this.#gifts.find(one => one.name === name)
    if (gift) this.#take(uid, gift, -count)
  }

  #take(uid: number, gift: Gift, count: number): void {
    const key = `${uid}-${gift.id}`
    const counts = { ...this.#today, [key]: (this.#today[key] ?? 0) + count }
    this.#taken.value = { day: dayText(), counts }
  }

  get #today(): Record<string, number> {
    const { day, counts } = this.#taken.value
    return day === dayText() ? counts : {}
  }

  #left(uid: number, gift: Gift): number {
    return this.of(uid).find(item => item.gift === gift)?.count ?? 0
  }
}
