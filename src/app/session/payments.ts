import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { aliPay, makeToast, wxPay } from '../../channels/base_channel'
import { PayChannel } from '../../channels/pay_channel'
import { textOf } from '../../models/record'
import {
  FIRST_CHARGE,
  PayMethod,
  PaymentNetManager,
  type PaymentOrder,
  type RechargeLevel,
} from '../../net/money/payment_net_manager'
import type { PageContext } from '../../platform/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { Wallet } from './wallet'

const BUYING = '正在购买，请不要离开'
const FAILED = '充值失败'
/** By then the phone's payment screen has been used, and the user may be back without an answer. */
const WAY_OUT = { text: '稍后查看', after: 10_000 }

export interface Purchase {
  level: RechargeLevel
  method: PayMethod
  /** The broadcaster whose close friend the user becomes by it; null for diamonds alone. */
  suid: number | null
  /** Called however late the host says so. */
  onPaid?: () => void
}

/** Why nothing was paid: an empty text when it was, null where the host does not say. */
type Failure = string | null

/** Buys diamonds. It tells what became of a payment even when its page has gone, but never to another user. */
export class Payments extends UsersOwn {
  /** Payments that the host has not told the outcome of: each may still be booked. */
  #open = 0

  /** Completes when the user may go on, which may be before the outcome. */
  readonly pay = this.once(async (wait, context: PageContext, purchase: Purchase) => {
    if (this.#open > 0 && !(await wait(confirmSecondPayment(context)))) return
    const overlay = shared(LoadingOverlay)
    let failure: Promise<Failure>
    if (purchase.method === PayMethod.apple) failure = payInStore(purchase)
    else {
      const { level, method, suid } = purchase
      const asked = PaymentNetManager.createOrder(level, method, suid, context)
      const order = await wait(overlay.during(context, BUYING, asked))
      // Whoever has turned back by now has bought nothing.
      if (!order) return
      if (!order.accepted) return makeToast(order.text, { type: 1 })
      failure = payOrder(method, order.record)
    }
    const told = this.#tell(failure, purchase)
    const isTold = await wait(overlay.during(context, BUYING, told, WAY_OUT))
    if (isTold) return
    makeToast('支付结果确认中，请稍后查看', { type: 1 })
    void usersOwn(Wallet).load()
  })

  async #tell(asked: Promise<Failure>, { level, onPaid }: Purchase): Promise<true> {
    const wallet = usersOwn(Wallet)
    const before = wallet.gold
    this.#open++
    let failure = await asked
    // Where the host does not say, the balance does.
    if (failure === null) failure = (await wallet.seeBooking(level.num ?? 1, before)) ? '' : FAILED
    this.#open--
    if (!this.alive) return true
    makeToast(failure || '充值成功', { type: 1 })
    if (failure) void wallet.load()
    else {
      AppEventBus.fire(new RefreshEvent(RefreshEvent.recharged))
      onPaid?.()
    }
    return true
  }
}

async function payInStore({ level, suid }: Purchase): Promise<Failure> {
  const answer = await (suid === null
    ? PayChannel.createApplePay(level)
    : PayChannel.createApplePay({ ...level, type: 2 }, { kind: FIRST_CHARGE.ios, suid }))
  if (typeof answer?.dm_error !== 'number') return null
  return answer.dm_error === 0 ? '' : textOf(answer.error_msg) || FAILED
}

async function payOrder(method: PayMethod, record: PaymentOrder): Promise<Failure> {
  const { order, data, noncestr, partnerid, prepayid, sign, timestamp, is_first_charge } = record
  const isPaid = await (method === PayMethod.alipay
    ? aliPay({ order, data, is_first_charge })
    : wxPay({ noncestr, order, partnerid, prepayid, sign, timestamp: String(timestamp), is_first_charge }))
  return isPaid === null ? null : isPaid ? '' : FAILED
}

/** Nobody pays for the same thing twice without knowing. */
async function confirmSecondPayment(context: PageContext): Promise<boolean> {
  let isWanted = false
  const onConfirm = () => {
    isWanted = true
  }
  const text = '上一笔支付还没有结果，再次支付可能会重复扣款'
  await showConfirmDialog(context, text, { buttonTexts: ['再等等', '继续支付'], onConfirm })?.closed
  return isWanted
}
