import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { GoldIncomeListResponse, MonthIncomeUserResponse, MonthLiveIncomeResponse } from './income_records'

/** As the service counts them. */
export const BillType = { income: 1, consumer: 2 } as const
export type BillType = (typeof BillType)[keyof typeof BillType]

/** The service of what came and went in a month, such as "2026-01". */
export class IncomeRecordNetManager {
  /** Of a broadcaster: who gave how much. */
  static loadMonthIncomeByUser(
    month: string,
    offset: number,
    context: PageContext,
  ): Promise<ServiceReply<MonthIncomeUserResponse>> {
    const params = { query_time: month, offset }
    return askService('get', 'ANCHOR_MONTH_INCOME_USER', MonthIncomeUserResponse, { params, context })
  }

  /** Of a broadcaster: what each live day brought. */
  static loadMonthIncomeByLive(
    month: string,
    offset: number,
    context: PageContext,
  ): Promise<ServiceReply<MonthLiveIncomeResponse>> {
    const params = { query_time: month, offset }
    return askService('get', 'ANCHOR_MONTH_INCOME_LIVE', MonthLiveIncomeResponse, { params, context })
  }

  /** Of the user's diamonds. */
  static loadGoldBill(
    month: string,
    offset: number,
    type: BillType,
    context?: PageContext,
  ): Promise<ServiceReply<GoldIncomeListResponse>> {
    const params = { query_time: month, offset, bill_type: type }
    return askService('get', 'PAYMENT_GOLD_LIST', GoldIncomeListResponse, { params, context })
  }
}
