import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { nextPage, replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** What one user gave a broadcaster in a month. */
export const MonthContribution = record({
  month_contribution: int,
  userInfo: UserInfoModel,
  ...details({ contribution_uid: int }),
})
export type MonthContribution = RecordOf<typeof MonthContribution>

export const AnchorMonthStats = record({
  month_total_income: int,
  users_contribution_list: list(MonthContribution),
  ...nextPage,
  /** For the user to read. */
  ...details({ month_live_duration: text }),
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
  live_list: list(DailyLiveRecord),
  ...nextPage,
  ...details({ month_live_duration: text }),
})
export type MonthLiveStats = RecordOf<typeof MonthLiveStats>

/** A broadcaster's income of a month, by day. */
export const MonthLiveIncomeResponse = record({ ...replyStatus, data: MonthLiveStats })
export type MonthLiveIncomeResponse = RecordOf<typeof MonthLiveIncomeResponse>

/** One line of the diamond bill. Its texts are for the user to read. */
export const GoldBillEntry = record({
  gold: text,
  source_typecn: text,
  trans_time: text,
  ...details({ source_type: int }),
})
export type GoldBillEntry = RecordOf<typeof GoldBillEntry>

export const GoldBillPage = record({
  ...nextPage,
  gold_list: list(GoldBillEntry),
})
export type GoldBillPage = RecordOf<typeof GoldBillPage>

export const GoldIncomeListResponse = record({ ...replyStatus, data: GoldBillPage })
export type GoldIncomeListResponse = RecordOf<typeof GoldIncomeListResponse>
