import { reaction } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { aliPay, makeToast, wxPay } from '../../channels/base_channel'
import { PayChannel, UNKNOWN_OUTCOME } from '../../channels/pay_channel'
import { textOf } from '../../models/record'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import {
  FIRST_CHARGE,
  PayMethod,
  PaymentNetManager,
  type PaymentOrder,
  type RechargeLevel,
} from '../../net/money/payment_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import { nativeLogInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { UserManager } from './user_manager'
import { Wallet } from './wallet'

const BUYING = '正在购买，请不要离开'
const FAILED = '充值失败'
/** By then the phone's payment screen has been used, and the user may be back without an answer. */
const WAY_OUT = { text: '稍后查看', after: 10_000 }

interface Purchase {
  level: RechargeLevel
  method: PayMethod
  /** The broadcaster whose close friend the user becomes by it; null for diamonds alone. */
  suid: number | null
  /** Called however late the host says so. */
  onPaid?: () => void
}

/** Why nothing was paid: an empty text when it was, null where the host does not say. */
type Failure = string | null

/**
 * Buys diamonds. It tells what became of a payment even when its page has gone, but never to another user. A payment of
 * which the host does not say what became stays open until the platform shows that it has booked it.
 */
export class Payments extends UsersOwn {
  readonly #wallet = usersOwn(Wallet)
  /** Those without an outcome: each may still be booked. */
  readonly #open = new Set<Purchase>()
  /** Those whose diamonds have not been seen on the balance. */
  readonly #unseen = new Set<Purchase>()
  #total: number | null = null

  protected override start(): void {
    this.own(
      reaction(
        () => this.#wallet.load.busy,
        isBusy => isBusy || this.#look(),
      ),
    )
  }

  /** Completes when the user may go on, which may be before the outcome. */
  readonly pay = this.once(async (wait, context: PageContext, purchase: Purchase) => {
    if (this.#open.size > 0 && !(await wait(confirmSecondPayment(context)))) return
    const overlay = shared(LoadingOverlay)
    let failure: Promise<Failure>
    if (purchase.method === PayMethod.apple) failure = payInStore(purchase)
    else {
      const order = await wait(overlay.during(context, BUYING, createOrder(context, purchase)))
      // Whoever has turned back by now has bought nothing.
      if (!order) return
      if (!order.accepted) return makeToast(order.text, { type: 1 })
      failure = payOrder(purchase.method, order.record)
    }
    await wait(overlay.during(context, BUYING, this.#follow(failure, purchase), WAY_OUT))
    if (this.#open.has(purchase)) makeToast(UNKNOWN_OUTCOME, { type: 1 })
    // An iPhone's store asks for no session: who has none learns it here.
    void this.#wallet.load(context)
  })

  /** Completes when the user has been told what became of it, or nobody knows. */
  async #follow(asked: Promise<Failure>, purchase: Purchase): Promise<void> {
    this.#look()
    this.#open.add(purchase)
    this.#unseen.add(purchase)
    const failure = await asked
    if (!this.alive) return
    if (failure === '') this.#succeed(purchase)
    else if (failure === null) {
      await this.#wallet.seeBooking(() => !this.#open.has(purchase))
      if (purchase.suid !== null && this.#open.has(purchase)) await this.#askForTier(purchase.suid)
    } else if (this.#open.delete(purchase)) {
      this.#unseen.delete(purchase)
      makeToast(failure, { type: 1 })
      void this.#wallet.load()
    }
  }

  /** What has come since the last look tells which payments were booked. Diamonds do not tell whose tier is open. */
  #look(): void {
    const { total } = this.#wallet
    const gain = total === null || this.#total === null ? 0 : total - this.#total
    this.#total = total ?? this.#total
    // What is known to be paid comes first: it proves nothing about the others.
    const isOpen = (purchase: Purchase) => Number(this.#open.has(purchase))
    const unseen = [...this.#unseen].sort((one, other) => isOpen(one) - isOpen(other))
    for (const purchase of bookedBy(gain, unseen) ?? []) {
      this.#unseen.delete(purchase)
      if (purchase.suid === null) this.#succeed(purchase)
    }
    for (const { suid } of this.#open) if (suid !== null) void this.#askForTier(suid)
  }

  async #askForTier(suid: number): Promise<void> {
    const uid = shared(UserManager).currentUser?.id ?? 0
    if (await HoneyFriendManager.queryIsHoneyFriend(suid, uid)) this.seeTier(suid)
  }

  /** The service says that the user is a broadcaster's close friend. True when that was not known to be paid yet. */
  seeTier(suid: number): boolean {
    const purchase = [...this.#open].find(one => one.suid === suid)
    if (purchase) this.#succeed(purchase)
    return !!purchase
  }

  #succeed(purchase: Purchase): void {
    if (!this.alive || !this.#open.delete(purchase)) return
    makeToast('充值成功', { type: 1 })
    AppEventBus.fire(new RefreshEvent(RefreshEvent.recharged))
    purchase.onPaid?.()
  }
}

/** Those of the purchases whose diamonds together make up what has come; null when none do. */
function bookedBy(diamonds: number, [first, ...others]: readonly Purchase[]): readonly Purchase[] | null {
  if (diamonds === 0) return []
  if (diamonds < 0 || !first) return null
  const rest = bookedBy(diamonds - (first.level.num ?? 0), others)
  return rest ? [first, ...rest] : bookedBy(diamonds, others)
}

async function payInStore({ level, suid }: Purchase): Promise<Failure> {
  const answer = await (suid === null
    ? PayChannel.createApplePay(level)
    : PayChannel.createApplePay({ ...level, type: 2 }, { kind: FIRST_CHARGE.ios, suid }))
  if (typeof answer?.dm_error !== 'number') return null
  return answer.dm_error === 0 ? '' : textOf(answer.error_msg) || FAILED
}

/** The log tells at which step a payment ended, and nothing that pays. */
async function createOrder(
  context: PageContext,
  { level, method, suid }: Purchase,
): Promise<ServiceReply<PaymentOrder>> {
  const kit = method === PayMethod.alipay ? 'aliPay' : 'wxPay'
  nativeLogInfo(`lorvan == recharge ${kit} client start.`)
  const reply = await PaymentNetManager.createOrder(level, method, suid, context)
  const outcome = reply.accepted ? 0 : `${reply.code} ${reply.message}`
  nativeLogInfo(`lorvan == recharge ${kit} client res ${outcome}`)
  return reply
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
