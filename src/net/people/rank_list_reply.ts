import { details, int, list, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A user's level, and the way to the next one. */
export const RankItem = record({
  level: int,
  ...details({ current_value: int, next_level: int, next_diff: int, progress_bar: int, total: int }),
}).orText()
export type RankItem = RecordOf<typeof RankItem>

/** One item for each user that was asked about. */
export const RankListReply = record({ ...replyStatus, ranks: list(RankItem).or([]) })
export type RankListReply = RecordOf<typeof RankListReply>
