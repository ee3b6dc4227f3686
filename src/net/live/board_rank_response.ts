import { details, int, list, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

export const BoardRankEntry = record({
  /** Diamonds given in the period. */
  contribution: int,
  rank: int,
  uid: int,
  user: UserInfoModel,
  ...details({ guardType: int.from('guard_type') }),
})
export type BoardRankEntry = RecordOf<typeof BoardRankEntry>

/** The viewer's own place. */
export const BoardSelfRank = record({
  contribution: int,
  /** Diamonds missing to the place above. */
  diff: int,
  /** From 0. -1: not on the board. */
  rank: int,
  user: UserInfoModel,
  ...details({ uid: int, guardType: int.from('guard_type') }),
})
export type BoardSelfRank = RecordOf<typeof BoardSelfRank>

/** Those who gave most to one broadcaster. */
export const BoardRankResponse = record({
  ...replyStatus,
  data: list(BoardRankEntry),
  ...details({ income: int, total: int, self: BoardSelfRank }),
})
export type BoardRankResponse = RecordOf<typeof BoardRankResponse>
