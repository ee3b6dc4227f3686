import { bool, details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'

/** What the user owns. */
export const BalanceReply = record({
  ...replyStatus,
  /** Diamonds. */
  gold_num: int.or(0),
  ...details({ point_num: int.or(0), exchange_rate: int.or(0), red_envelope: int.or(0) }),
})
export type BalanceReply = RecordOf<typeof BalanceReply>

/** So many diamonds at such a price. */
export const RechargeLevel = record({
  id: int,
  /** Diamonds. */
  num: int,
  /** In fen. */
  pay_money: int,
  kind: int,
  /** 2 must be told to the store of an iPhone. */
  type: int,
  /** What that store calls it. */
  product_id: text.or(''),
}).orText()
export type RechargeLevel = RecordOf<typeof RechargeLevel>

export const RechargeLevelsReply = record({ ...replyStatus, payments: list(RechargeLevel) })
export type RechargeLevelsReply = RecordOf<typeof RechargeLevelsReply>

/** What the host's payment kits need: all but `data` for WeChat, `order` and `data` for Alipay. */
export const PaymentOrder = record({
  ...replyStatus,
  ...details({
    order: text,
    data: text,
    noncestr: text,
    partnerid: text,
    prepayid: text,
    sign: text,
    timestamp: int.or(0),
    is_first_charge: bool,
  }),
})
export type PaymentOrder = RecordOf<typeof PaymentOrder>

const FirstChargeReply = record({ ...replyStatus, is_first_charge: bool })
type FirstChargeReply = RecordOf<typeof FirstChargeReply>

export const PayMethod = { apple: 0, wechat: 1, alipay: 2 } as const
export type PayMethod = (typeof PayMethod)[keyof typeof PayMethod]

/** As the service calls them, by their numbers. */
const MANNERS = ['apple', 'weixin', 'alipay'] as const

/** The kind of product that a first payment can buy: diamonds, and to be a broadcaster's close friend. */
export const FIRST_CHARGE = { ios: 9, android: 10 }

/** The service of diamonds and what they cost. */
export class PaymentNetManager {
  /** `type` is 1 after a purchase in the store of an iPhone. */
  static loadBalance(context?: PageContext, { type = 0 } = {}): Promise<ServiceReply<BalanceReply>> {
    return askService('get', 'PAYMENT_BALANCE', BalanceReply, { params: { type }, context })
  }

  /** `kind`: see `FIRST_CHARGE`. Without it, diamonds alone. */
  static loadLevels(context?: PageContext, kind?: number): Promise<ServiceReply<RechargeLevelsReply>> {
    const params = kind === undefined ? undefined : { kind }
    return askService('get', 'PAYMENT_INFO', RechargeLevelsReply, { params, context })
  }

  static loadFirstCharge(context?: PageContext): Promise<ServiceReply<FirstChargeReply>> {
    return askService('get', 'PAYMENT_FIRST_CHARGE', FirstChargeReply, { context })
  }

  /** Orders diamonds, to be paid through the host. Nothing is paid yet. `suid`: see `FIRST_CHARGE`. */
  static createOrder(
    level: RechargeLevel,
    method: PayMethod,
    suid: number | null,
    context?: PageContext,
  ): Promise<ServiceReply<PaymentOrder>> {
    const params = {
      channel: 0,
      charge_id: level.id,
      manner: MANNERS[method],
      kind: suid === null ? 0 : FIRST_CHARGE.android,
      ...(suid !== null && { suid }),
      type: suid === null ? 0 : 2,
    }
    return askService('get', 'PAYMENT_CREATE', PaymentOrder, { params, context })
  }
}
