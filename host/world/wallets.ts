import { Kept } from '../kept'
import { Refusal } from '../refusal'

export interface Booking {
  /** Milliseconds. */
  time: number
  /** Diamonds that came; those that went are negative. */
  gold: number
  what: string
}

/** The same gifts that follow each other faster are one line of the bill. */
const rowPause = 60_000

/** Diamonds, and where they came from and went. */
export class Wallets {
  readonly #bookings = new Kept<Record<number, Booking[]>>('wallets', {})
  readonly #first: number
  readonly #arePoor: () => boolean
  /** What people had when they became poor. */
  readonly #hidden = new Map<number, number>()

  /** `first` is what everyone begins with. While `arePoor` says so, people have only what came since. */
  constructor(first: number, arePoor: () => boolean) {
    this.#first = first
    this.#arePoor = arePoor
  }

  /** The newest last. */
  bookings(uid: number): readonly Booking[] {
    return this.#bookings.value[uid] ?? []
  }

  diamonds(uid: number): number {
    const all = this.bookings(uid).reduce((sum, { gold }) => sum + gold, this.#first)
    if (!this.#arePoor()) this.#hidden.delete(uid)
    else if (!this.#hidden.has(uid)) this.#hidden.set(uid, all)
    return all - (this.#hidden.get(uid) ?? 0)
  }

  /** `code` is what the service calls it when there are too few. */
  pay(uid: number, price: number, what: string, code: number): void {
    if (this.diamonds(uid) < price) throw new Refusal('钻石不足，请先充值哦', code)
    this.#book(uid, -price, what)
  }

  earn(uid: number, gold: number, what: string): void {
    this.#book(uid, gold, what)
  }

  #book(uid: number, gold: number, what: string): void {
    // Whoever is poor keeps what comes now.
    this.diamonds(uid)
    const time = Date.now()
    const earlier = [...this.bookings(uid)]
    const last = earlier.at(-1)
    const goesOn = gold < 0 && last?.what === what && time - last.time < rowPause
    const sum = goesOn ? (earlier.pop()?.gold ?? 0) + gold : gold
    this.#bookings.value = { ...this.#bookings.value, [uid]: [...earlier, { time, gold: sum, what }] }
  }
}
