import { details, isObject, list, type RecordOf, record, text } from '../../models/record'
import { nextPage, replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** A user who was found. An item whose type is not "user" has no `info`. */
export const SearchResultItem = record({
  ...details({
    /** The user's live room, while there is one. */
    live_id: text,
    /** See `UserRelation`. `Relations` knows what has become of it. */
    relation: text,
    type: text,
  }),
  info: UserInfoModel,
})
  .prepare(item => (isObject(item) && item.type !== 'user' ? { ...item, info: null } : item))
  .orText()
export type SearchResultItem = RecordOf<typeof SearchResultItem>

export const SearchResponse = record({
  ...replyStatus,
  ...nextPage,
  data: list(SearchResultItem).or([]),
})
export type SearchResponse = RecordOf<typeof SearchResponse>
