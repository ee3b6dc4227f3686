import { int, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/page_state'
import { askService, type ServiceReply } from '../service_reply'

/** What the user owns. */
export const BalanceReply = record({
  ...replyStatus,
  /** Diamonds. */
  gold_num: int.or(0),
  point_num: int.or(0),
  exchange_rate: int.or(0),
  red_envelope: int.or(0),
})
export type BalanceReply = RecordOf<typeof BalanceReply>

/** The service of diamonds and what they cost. */
export class PaymentNetManager {
  static loadBalance(context?: PageContext): Promise<ServiceReply<BalanceReply>> {
    return askService('get', 'PAYMENT_BALANCE', BalanceReply, { params: { type: 0 }, context })
  }
}
