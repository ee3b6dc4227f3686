import { int, local, type RecordOf, ranking, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** Somebody who gave something in a live, and how much. `rank`: the place among them, from 1. */
export const ContributorEntry = record({ rank: local(0), gold_num: int.or(0), users: UserInfoModel })
export type ContributorEntry = RecordOf<typeof ContributorEntry>

/** The figures of one live. */
export const LiveEndStat = record({
  ...replyStatus,
  /** What it earned, in diamonds. */
  gold_num: int.or(0),
  /** New fans. */
  new_num: int.or(0),
  /** Viewers. The service spells it like this. */
  viewd_num: int.or(0),
  /** Those who gave something. */
  give_num: int.or(0),
  list: ranking(ContributorEntry),
})
export type LiveEndStat = RecordOf<typeof LiveEndStat>
