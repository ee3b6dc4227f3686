import { details, int, list, present, type RecordOf, record, text } from '../../models/record'
import { UserInfoModel } from '../../models/user_info_model'
import { LinkUserModel } from './link_user_model'

const linkFields = {
  /** The other broadcaster. */
  away: LinkUserModel,
  /** The room's own broadcaster. */
  home: LinkUserModel,
  linkid: text,
  /** Of the other one's picture. A message without one keeps the address of the message before. */
  stream_addr: text,
  ...details({ tp: text }),
}

/** Two broadcasters are linked. */
export const LinkPkMessage = record(linkFields)
export type LinkPkMessage = RecordOf<typeof LinkPkMessage>

/** They compete: for `countdown` seconds, and then the loser pays for `penalty_time`. */
export const PKStartMessage = record({ ...linkFields, countdown: int, penalty_time: int, pkid: text })
export type PKStartMessage = RecordOf<typeof PKStartMessage>

/** What a broadcaster has earned in a PK. */
export const UserCountEntry = record({ num: int.or(0), uid: int })
export type UserCountEntry = RecordOf<typeof UserCountEntry>

/** The scores of a running PK. */
export const PkBloodMessage = record({ income: list(UserCountEntry).or([]) })
export type PkBloodMessage = RecordOf<typeof PkBloodMessage>

/** Somebody who has given in a PK. */
export const PKRankEntry = record({
  user: UserInfoModel,
  ...details({
    gold_num: int.or(0),
    /** Above 0: the first to give. */
    first_blood: int.or(0),
    /** Above 0: gave most for the winner. */
    mvp: int.or(0),
  }),
})
export type PKRankEntry = RecordOf<typeof PKRankEntry>

const rankFields = {
  /** Of the room's own side. */
  rank_list: list(PKRankEntry).or([]).to(present),
  other_rank: list(PKRankEntry).or([]).to(present),
}

/** Those who gave most, on both sides. */
export const PKRankInfo = record(rankFields)
export type PKRankInfo = RecordOf<typeof PKRankInfo>

/** The same at the end; nobody has won where `win_uid` is 0. */
export const PKEndRanksInfo = record({ ...rankFields, win_uid: int.or(0) })
export type PKEndRanksInfo = RecordOf<typeof PKEndRanksInfo>

/** Another broadcaster asks for a link, or for a PK. */
export const LinkInviteMessage = record({ tp: text, u: UserInfoModel, link_id: text })
export type LinkInviteMessage = RecordOf<typeof LinkInviteMessage>
