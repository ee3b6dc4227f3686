import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** `type` asks for it, `name` is its title: 日榜, 周榜, 月榜. */
export const RankingPeriod = record({ type: int, name: text })
export type RankingPeriod = RecordOf<typeof RankingPeriod>

export const RankingTab = record({
  ...details({ tab_name: text }),
  /** The service that gives its lists; may be empty. */
  tab_service_key: text,
  /** "user": those who gave most. */
  tab_type: text,
  sub_type: list(RankingPeriod),
})
export type RankingTab = RecordOf<typeof RankingTab>

/** The rankings that the platform has. */
export const RankingTabsAnswer = record({ ...replyStatus, data: list(RankingTab) })
export type RankingTabsAnswer = RecordOf<typeof RankingTabsAnswer>

export const RankUserItem = record(
  {
    /** Diamonds given in the period. */
    contribution: int,
    rank: int,
    uid: int,
    /** The user's live room, while there is one. */
    live_id: text,
    user: UserInfoModel,
  },
  { prints: ['contribution', 'rank', 'uid', 'user', 'live_id'] },
)
export type RankUserItem = RecordOf<typeof RankUserItem>

/** Those who gave most on the whole platform. */
export const RankUserListResponse = record({ ...replyStatus, data: list(RankUserItem) })
export type RankUserListResponse = RecordOf<typeof RankUserListResponse>
