import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { decodeAnswer, makeToast } from '../../channels/base_channel'
import { PayChannel, STORE_PATIENCE, UNKNOWN_OUTCOME } from '../../channels/pay_channel'
import { WebPageLauncher } from '../../channels/web_page_launcher'
import { int, type RecordOf, readRecord, record, text } from '../../models/record'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host/host_port'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { Wallet } from '../session/wallet'
import { AppContextHolder } from './app_context_holder'

/** What a web page offers. */
const WebProduct = record({ product_id: text.or(''), id: int, pay_money: int, kind: int }).orText()
type WebProduct = RecordOf<typeof WebProduct>

/** Sells what a web page offers, to somebody who is logged in. The page tells them what became of it. */
export function payForWebPage(offer: unknown): void {
  const product = shared(AppContextHolder).homeContext && readRecord(WebProduct, offer)
  if (!product || Object.keys(decodeAnswer(offer)).length === 0) return
  void usersOwn(WebPayments).pay(product)
}

/** Time for the host's own screen to come over the page. */
const DOUBLE_TAP = 1000

class WebPayments extends UsersOwn {
  /** A double tap buys once. */
  readonly pay = this.once(async (wait, product: WebProduct) => {
    if (hostPort.facts.platform === 'android') {
      // The host need not answer.
      void this.#sellOnAndroid(product)
      await wait(pause(DOUBLE_TAP))
    } else await wait(Promise.race([this.#sell(product), pause(STORE_PATIENCE)]))
  })

  async #sellOnAndroid(product: WebProduct): Promise<void> {
    await PayChannel.createAndroidPay(product)
    if (this.alive) void usersOwn(Wallet).load()
  }

  async #sell(product: WebProduct): Promise<void> {
    const { product_id, id, pay_money, kind } = product
    const answer =
      product_id && id !== null && pay_money !== null
        ? await PayChannel.createApplePay(product, { kind: kind ?? 0 })
        : { dm_error: -1, error_msg: '充值信息有误，请重新选择' }
    if (!this.alive) return
    if (!answer) {
      makeToast(UNKNOWN_OUTCOME, { type: 1 })
      return usersOwn(Wallet).seeBooking()
    }
    WebPageLauncher.sendJSMap({ ...answer, type: 'paySuccess' })
    if (answer.dm_error === 0) AppEventBus.fire(new RefreshEvent(RefreshEvent.recharged))
  }
}
