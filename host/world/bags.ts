import { Refusal } from '../refusal'
import type { Gift } from './gifts'

export interface BagItem {
  gift: Gift
  count: number
  /** In seconds; 0 never. */
  expires: number
}

/** What people own and may give away for nothing. */
export class Bags {
  readonly #bags = new Map<number, BagItem[]>()
  /** Orders that have not been carried out. */
  readonly #orders = new Set<string>()
  #nextOrder = 1

  constructor(readonly gifts: readonly Gift[]) {}

  /** Everyone begins with a few things, which last for ten days more each. */
  of(uid: number): BagItem[] {
    const first = () =>
      [0, 4, 7].map((place, index) => ({
        gift: this.gifts[place] as Gift,
        count: 3 + index * 9,
        expires: index && Math.floor(Date.now() / 1000) + index * 864_000,
      }))
    const bag = this.#bags.get(uid) ?? first()
    this.#bags.set(uid, bag)
    return bag
  }

  order(uid: number, giftId: number, count: number): string {
    this.#find(uid, giftId, count)
    const order = `bag-${this.#nextOrder++}`
    this.#orders.add(order)
    return order
  }

  /** Takes the things of an order out of the bag, once. */
  take(order: string, uid: number, giftId: number, count: number): BagItem {
    if (!this.#orders.delete(order)) throw new Refusal('订单已失效，请重试')
    const item = this.#find(uid, giftId, count)
    item.count -= count
    this.#bags.set(
      uid,
      this.of(uid).filter(({ count }) => count > 0),
    )
    return item
  }

  #find(uid: number, giftId: number, count: number): BagItem {
    const item = this.of(uid).find(({ gift }) => gift.id === giftId)
    if (!item || count < 1 || item.count < count) throw new Refusal('背包里的礼物不够了')
    return item
  }
}
