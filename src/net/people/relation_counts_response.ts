import { details, int, list, type RecordOf, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

export const RelationCounts = record({
  numFollowers: int.from('num_followers'),
  numFollowings: int.from('num_followings'),
  ...details({
    /** The user whose counts these are. */
    id: int,
    numMutuals: int.from('num_mutuals'),
  }),
})
export type RelationCounts = RecordOf<typeof RelationCounts>

export const RelationCountsResponse = record({ ...replyStatus, data: list(RelationCounts) })
export type RelationCountsResponse = RecordOf<typeof RelationCountsResponse>
