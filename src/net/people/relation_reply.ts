import { type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** What the viewer is to another user: see `UserRelation`. */
export const RelationReply = record({ ...replyStatus, relation: text })
export type RelationReply = RecordOf<typeof RelationReply>
