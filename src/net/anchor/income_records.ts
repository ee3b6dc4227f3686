import { int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** What one user gave a broadcaster in a month. */
export const MonthContribution = record({
  month_contribution: int,
  contribution_uid: int,
  userInfo: UserInfoModel,
})
export type MonthContribution = RecordOf<typeof MonthContribution>

export const AnchorMonthStats = record({
  month_total_income: int,
  /** For the user to read. */
  month_live_duration: text,
  users_contribution_list: list(MonthContribution),
  /** Asks for the next page. */
  offset: int,
  /** 1: another page follows. */
  has_more: int,
})
export type AnchorMonthStats = RecordOf<typeof AnchorMonthStats>

/** A broadcaster's income of a month, by user. */
export const MonthIncomeUserResponse = record({ ...replyStatus, data: AnchorMonthStats })
export type MonthIncomeUserResponse = RecordOf<typeof MonthIncomeUserResponse>

/** A day on which the broadcaster was live. Its texts are for the user to read. */
export const DailyLiveRecord = record({ date: text, duration: text, income: int })
export type DailyLiveRecord = RecordOf<typeof DailyLiveRecord>

export const MonthLiveStats = record({
  month_total_income: int,
  month_live_duration: text,
  live_list: list(DailyLiveRecord),
  offset: int,
  has_more: int,
})
export type MonthLiveStats = RecordOf<typeof MonthLiveStats>

/** A broadcaster's income of a month, by day. */
export const MonthLiveIncomeResponse = record({ ...replyStatus, data: MonthLiveStats })
export type MonthLiveIncomeResponse = RecordOf<typeof MonthLiveIncomeResponse>

/** One line of the diamond bill. Its texts are for the user to read. */
export const GoldBillEntry = record({ source_type: int, gold: text, source_typecn: text, trans_time: text })
export type GoldBillEntry = RecordOf<typeof GoldBillEntry>

export const GoldBillPage = record({
  /** 1: another page follows. */
  has_more: int,
  /** Asks for the next page. */
  offset: int,
  gold_list: list(GoldBillEntry),
})
export type GoldBillPage = RecordOf<typeof GoldBillPage>

export const GoldIncomeListResponse = record({ ...replyStatus, data: GoldBillPage })
export type GoldIncomeListResponse = RecordOf<typeof GoldIncomeListResponse>
