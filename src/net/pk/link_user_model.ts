import { details, int, type RecordOf, record, text } from '../../models/record'
import { shortText } from '../../models/user_info_model'

/** One side's part in a link. The capital letters belong to the keys. Times are in seconds. */
export const LinkInfo = record({
  /** The live id of this side's own room. */
  live_Id: text,
  ...details({
    begin_time: int,
    end_time: int,
    target_user_id: int,
    link_Id: text,
    pk_Id: text,
    target_live_id: text,
  }),
})
export type LinkInfo = RecordOf<typeof LinkInfo>

/** A broadcaster who is linked with another. */
export const LinkUserModel = record({
  id: int.or(0),
  ...details({
    gender: int,
    level: int,
    description: text,
    location: shortText,
    nick: shortText,
    portrait: text,
    link_info: LinkInfo,
  }),
})
export type LinkUserModel = RecordOf<typeof LinkUserModel>
