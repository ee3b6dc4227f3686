import { int, list, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

export const BoardRankEntry = record({
  /** Diamonds given in the period. */
  contribution: int,
  guardType: int.from('guard_type'),
  rank: int,
  uid: int,
  user: UserInfoModel,
})
export type BoardRankEntry = RecordOf<typeof BoardRankEntry>

/** The viewer's own place. */
export const BoardSelfRank = record({
  contribution: int,
  /** Diamonds missing to the place above. */
  diff: int,
  guardType: int.from('guard_type'),
  /** From 0. -1: not on the board. */
  rank: int,
  uid: int,
  user: UserInfoModel,
})
export type BoardSelfRank = RecordOf<typeof BoardSelfRank>

/** Those who gave most to one broadcaster. */
export const BoardRankResponse = record({
  ...replyStatus,
  income: int,
  total: int,
  data: list(BoardRankEntry),
  self: BoardSelfRank,
})
export type BoardRankResponse = RecordOf<typeof BoardRankResponse>
