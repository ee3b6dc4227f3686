import { details, int, local, type RecordOf, ranking, record } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** A person in a room, with the diamonds given there. */
export const RoomGoldUsers = record(
  {
    /** The place in the list, from 1. */
    rank: local(0),
    gold_num: int,
    /** One user, whatever the key says. */
    users: UserInfoModel,
    ...details({ privilege: record({ guard_type: int }) }),
  },
  { prints: ['gold_num', 'users'] },
)
export type RoomGoldUsers = RecordOf<typeof RoomGoldUsers>

/** The people in a room, those who gave most first. */
export const AudienceListResponse = record({
  ...replyStatus,
  list: ranking(RoomGoldUsers),
})
export type AudienceListResponse = RecordOf<typeof AudienceListResponse>
