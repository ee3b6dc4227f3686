import { Refusal } from '../refusal'

const tooFewDiamonds = 4004

/** Diamonds, which people spend in rooms. */
export class Wallets {
  #spent = new Map<number, number>()

  /** `first` is what everyone has at the start. */
  constructor(readonly first: () => number) {}

  diamonds(uid: number): number {
    return Math.max(0, this.first() - (this.#spent.get(uid) ?? 0))
  }

  /** `code` is what the service calls it when there are too few. */
  pay(uid: number, price: number, code = tooFewDiamonds): void {
    if (this.diamonds(uid) < price) throw new Refusal('钻石不足，请先充值哦', code)
    this.#spent.set(uid, (this.#spent.get(uid) ?? 0) + price)
  }
}
