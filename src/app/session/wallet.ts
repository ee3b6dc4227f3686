import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { Stock } from '../../base/stock'
import { PaymentNetManager } from '../../net/money/payment_net_manager'
import type { PageContext } from '../../platform/page_state'
import { UsersOwn } from '../../platform/shared'

/** The user's diamonds: `usersOwn(Wallet)`. */
export class Wallet extends UsersOwn {
  readonly #stock = new Stock(() => void this.load())

  protected override start(): void {
    this.on(AppEventBus, RefreshEvent, ({ code }) => code === RefreshEvent.recharged && this.load())
  }

  /** Null while not known. */
  get gold(): number | null {
    return this.#stock.left
  }

  readonly load = this.latest(async (wait, context?: PageContext) => {
    const take = this.#stock.expect()
    const reply = await wait(PaymentNetManager.loadBalance(context))
    if (reply.accepted) take(reply.record.gold_num)
  })

  /** For the balance that a service's answer names. */
  set(gold: number): void {
    this.#stock.set(gold)
  }

  /**
   * Shows a price as paid while the service is asked. Call what it gives with the balance that the answer names, or
   * with null when nothing was bought or no answer came.
   */
  pay(price: number): (gold: number | null) => void {
    return this.#stock.spend(price)
  }
}
