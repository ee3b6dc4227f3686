import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'

/** The users whom the current user has blocked. */
export const BlacklistResponse = record({ ...replyStatus, user: list(UserInfoModel) })
export type BlacklistResponse = RecordOf<typeof BlacklistResponse>

/** What one user is to the current one: "blacklist" and "mutual" mean blocked. */
export const UserStat = record({ stat: text, ...details({ uid: int }) })
export type UserStat = RecordOf<typeof UserStat>

/** Tells for each user that was asked about whether they are blocked. */
export const BlacklistReply = record({ ...replyStatus, users: list(UserStat).from('user') })
export type BlacklistReply = RecordOf<typeof BlacklistReply>

/** Whether the current user has blocked the first user that was asked about. */
export function isFirstBlocked({ users }: BlacklistReply): boolean {
  const stat = users?.[0]?.stat
  return stat === 'blacklist' || stat === 'mutual'
}
