import { details, list, type RecordOf, record, text } from '../../models/record'
import { nextPage, replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** A user in the discovery feed. */
export const LiveItemModel = record({
  ...details({
    /** The user's live room, while there is one. */
    live_id: text,
    /** See `UserRelation`. `Relations` knows what has become of it. */
    relation: text,
  }),
  user: UserInfoModel,
})
export type LiveItemModel = RecordOf<typeof LiveItemModel>

export const DiscoveryItem = record({ info: LiveItemModel, ...details({ type: text }) })
export type DiscoveryItem = RecordOf<typeof DiscoveryItem>

/** A page of the discovery feed. */
export const DiscoveryListResponse = record({
  ...replyStatus,
  ...nextPage,
  data: list(DiscoveryItem),
})
export type DiscoveryListResponse = RecordOf<typeof DiscoveryListResponse>
