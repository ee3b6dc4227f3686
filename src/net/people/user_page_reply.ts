import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** The live of a user in a list. */
export const LiveIdModel = record({ live_id: text })
export type LiveIdModel = RecordOf<typeof LiveIdModel>

/** A user in a list of followers or followed. Which of the numbers come depends on the list. */
export const UserPageItem = record({
  user: UserInfoModel,
  ...details({
    active_time: int,
    distance: int,
    is_active: int,
    /** 1: the viewer is told when this user goes live. */
    stat: int,
    status: int,
    /** See `UserRelation`. */
    relation: text,
    live_info: LiveIdModel,
  }),
})
export type UserPageItem = RecordOf<typeof UserPageItem>

/** A page of users. */
export const UserPageReply = record({
  ...replyStatus,
  /** 0: the viewer is told of no live. */
  main_switch: int,
  users: list(UserPageItem),
  /** `start`: how many users come before this page. */
  ...details({ start: int, total: int }),
})
export type UserPageReply = RecordOf<typeof UserPageReply>
