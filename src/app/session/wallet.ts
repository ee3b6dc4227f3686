import { observableRef } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { type Rest, Stock } from '../../base/stock'
import { PaymentNetManager } from '../../net/money/payment_net_manager'
import { askPatiently, type ServiceFailure } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { UsersOwn } from '../../platform/shared'

/** The user's diamonds: `usersOwn(Wallet)`. */
export class Wallet extends UsersOwn {
  readonly #stock = new Stock(() => void this.load())
  /** Why the latest load brought nothing; the figure is then that of the load before. */
  @observableRef accessor failure: ServiceFailure | null = null

  protected override start(): void {
    this.on(
      AppEventBus,
      RefreshEvent,
      ({ code }) => code === RefreshEvent.recharged && void this.seeBooking(),
    )
    // Whoever comes back may have paid in another app.
    this.onLifecycle(state => state === 'resumed' && void this.load())
  }

  /** Null while not known. */
  get gold(): number | null {
    return this.#stock.left
  }

  readonly load = this.latest(async (wait, context?: PageContext, { type = 0 } = {}) => {
    const take = this.#stock.expect()
    const ask = () => PaymentNetManager.loadBalance(context, { type })
    // One lost answer would leave it unknown until the next visit.
    const reply = await wait(this.gold === null ? askPatiently(ask) : ask())
    this.failure = reply.accepted ? null : reply
    if (reply.accepted) take(reply.record.gold_num)
  })

  /** All diamonds that the user ever had, as far as is known: it grows when some come in. Null while nobody can tell. */
  get total(): number | null {
    return this.#stock.total
  }

  /** Loads a few times, until a payment is seen: the platform may book it a moment after the phone has made it. */
  async seeBooking(isSeen = this.#gain()): Promise<void> {
    const type = hostPort.facts.platform === 'ios' ? 1 : 0
    for (const delay of [0, 1000, 3000]) {
      await pause(delay)
      if (!this.alive || isSeen()) return
      await this.load(undefined, { type })
    }
  }

  /** Tells whether there are more diamonds than now. */
  #gain(): () => boolean {
    const before = this.gold
    return () => before !== null && (this.gold ?? 0) > before
  }

  /** For the balance that a service's answer names. */
  set(gold: number): void {
    this.#stock.set(gold)
  }

  /**
   * Shows a price as paid while the service is asked. Call what it gives with the balance that the answer names, with
   * 'taken' when the price was paid all the same, or with null when nothing was bought or nobody knows.
   */
  pay(price: number): (gold: Rest) => void {
    return this.#stock.spend(price)
  }
}
