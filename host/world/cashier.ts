import { Refusal } from '../refusal'
import type { CloseFriends } from './close_friends'
import { tiers } from './close_friends'
import type { Wallets } from './wallets'

/** Hundredths of a yuan. */
type Fen = number

interface Offer {
  id: number
  diamonds: number
  price: Fen
  /** Clients ask for the first purchase, which opens a close-friend tier too, by its own kind; 0 is diamonds alone. */
  kind: number
}

const offer = (id: number, diamonds: number, yuan: number, kind = 0): Offer => ({
  id,
  diamonds,
  price: yuan * 100,
  kind,
})

export const offers: readonly Offer[] = [
  offer(1, 60, 6),
  offer(2, 300, 30),
  offer(3, 980, 98),
  offer(4, 1980, 198),
  offer(5, 5180, 518),
  offer(6, 19_980, 1998),
  // In the store of an iPhone, which takes its part, and elsewhere.
  offer(9, 420, 6, 9),
  offer(10, 600, 6, 10),
]

/** The bank pays no more at once. */
const limit: Fen = 100_000

const recharge = '充值'

interface Order {
  id: string
  uid: number
  offer: Offer
  /** The broadcaster whose tier a bundle opens. */
  hostUid: number
  paid: boolean
}

/** Sells diamonds. An order is paid once, whoever asks for it and however often. */
export class Cashier {
  readonly #wallets: Wallets
  readonly #closeFriends: CloseFriends
  readonly #orders = new Map<string, Order>()

  constructor(wallets: Wallets, closeFriends: CloseFriends) {
    this.#wallets = wallets
    this.#closeFriends = closeFriends
  }

  /** Whether somebody has never paid. */
  isNew(uid: number): boolean {
    return !this.#wallets.bookings(uid).some(({ what }) => what === recharge)
  }

  order(uid: number, offerId: number, hostUid = 0): Order {
    const offer = offers.find(({ id }) => id === offerId)
    if (!offer) throw new Refusal('充值信息有误，请重新选择')
    if (offer.kind > 0 && !this.isNew(uid)) throw new Refusal('首充优惠只能享受一次')
    const order = { id: `pay-${Date.now()}-${this.#orders.size}`, uid, offer, hostUid, paid: false }
    this.#orders.set(order.id, order)
    return order
  }

  /** An order that waits to be paid. */
  find(id: string): Order {
    const order = this.#orders.get(id)
    if (!order) throw new Refusal('订单不存在')
    if (order.paid) throw new Refusal('订单已支付，请勿重复付款')
    return order
  }

  pay(id: string): void {
    const order = this.find(id)
    const { uid, offer, hostUid } = order
    if (offer.price > limit) throw new Refusal(`超出单笔限额 ${limit / 100} 元`)
    order.paid = true
    this.#wallets.earn(uid, offer.diamonds, recharge)
    if (offer.kind > 0 && hostUid > 0) this.#closeFriends.open(uid, hostUid, tiers[0]?.days ?? 0)
  }
}
