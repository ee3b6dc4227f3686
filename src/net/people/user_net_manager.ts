import { LiveNowReply } from '../../models/live_info'
import { type JsonObject, present } from '../../models/record'
import { ReplyStatus } from '../../models/reply_status'
import { type UserInfoModel, UserInfoResponse, UserOfAnswer } from '../../models/user_info_model'
import { UserRelation } from '../../models/user_relation'
import type { PageContext } from '../../platform/pages/page_state'
import { type BannerItem, InviteBannerReply } from '../hall/hall_item'
import { NobleDescReply, NobleLevelReply } from '../money/noble_records'
import { askService, partOfReply, type ServiceReply } from '../service_reply'
import { BlacklistReply, BlacklistResponse } from './blacklist_response'
import { RankListReply } from './rank_list_reply'
import { RelationCountsResponse } from './relation_counts_response'
import { RelationReply } from './relation_reply'
import { hearRelations } from './relations'
import { TagGroupListResponse } from './tag_group_list_response'
import { UserPageReply } from './user_page_reply'

/** What a whole profile holds beside the user's own fields. */
const FULL = 'like_tags,numrelations,noble,pvtfriend'

/** The longest page of users that the service gives. */
const USERS_PER_PAGE = 50

/** Where a user was reported. */
export const ReportType = { room: 1, chat: 2, profile: 3 } as const
export type ReportType = (typeof ReportType)[keyof typeof ReportType]

export interface UserReport {
  /** Who reports. */
  uid: number
  reportUid: number
  type: ReportType
  /** The reason, in the words that the user chose. */
  content: string
  /** The live, for a report from a room. */
  liveId?: string
}

/** The service of users and of what they are to each other. */
export class UserNetManager {
  /** The answer holds the new relation. */
  static follow(uid: number, context: PageContext): Promise<ServiceReply<RelationReply>> {
    return askService('post', 'USER_RELATION_FOLLOW', RelationReply, { params: { id: uid }, context })
  }

  static unfollow(uid: number, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_RELATION_UNFOLLOW', ReplyStatus, { params: { id: uid }, context })
  }

  /** Whom a user follows. `start`: how many come before this page. "live" adds their lives. */
  static loadFollowings(
    start: number,
    id: number,
    context: PageContext,
    { aggs = '' }: { aggs?: '' | 'live' } = {},
  ): Promise<ServiceReply<UserPageReply>> {
    const params = { start, count: USERS_PER_PAGE, id, aggs }
    const reply = askService('get', 'USER_RELATION_FOLLOWINGS', UserPageReply, { params, context })
    return hearRelations(reply, ({ users }) => users)
  }

  /** Who follows a user. */
  static loadFans(start: number, id: number, context: PageContext): Promise<ServiceReply<UserPageReply>> {
    const params = { start, count: USERS_PER_PAGE, id }
    const reply = askService('get', 'USER_RELATION_FANS', UserPageReply, { params, context })
    return hearRelations(reply, ({ users }) => users)
  }

  static loadRelation(uid: number, context: PageContext): Promise<ServiceReply<RelationReply>> {
    const reply = askService('get', 'USER_RELATION_RELATION', RelationReply, { params: { id: uid }, context })
    return hearRelations(reply, ({ relation }) => [
      { user: { id: uid }, relation: relation ?? UserRelation.none },
    ])
  }

  static loadRelationCounts(
    uid: number,
    context: PageContext,
  ): Promise<ServiceReply<RelationCountsResponse>> {
    const params = { id: uid }
    return askService('get', 'USER_RELATION_NUMRELATIONS', RelationCountsResponse, { params, context })
  }

  static blockUser(ids: readonly number[], context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_BLACK', ReplyStatus, { params: { id: ids }, context })
  }

  static unblockUser(ids: readonly number[], context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_DELBLACK', ReplyStatus, { params: { id: ids }, context })
  }

  /** The first 200 users whom the current user has blocked. */
  static loadBlacklist(context: PageContext): Promise<ServiceReply<BlacklistResponse>> {
    const params = { start: 0, count: 200 }
    return askService('get', 'USER_BLACKLIST', BlacklistResponse, { params, context })
  }

  /** Which of these users the user with this `uid` has blocked. */
  static loadBlacklistStatus(
    uid: number,
    ids: readonly number[],
    context: PageContext,
  ): Promise<ServiceReply<BlacklistReply>> {
    const params = { ids: ids.join(','), uid }
    return askService('get', 'USER_BLACKSTAT', BlacklistReply, { params, context })
  }

  static reportUser(report: UserReport, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    const { uid, reportUid, type, content, liveId } = report
    const params: JsonObject = { uid, type, report_uid: reportUid, data: { content } }
    if (type === ReportType.room && liveId) params.live_id = liveId
    return askService('post', 'USER_REPORT', ReplyStatus, { params, context })
  }

  /** A user's profile; without `full` only the fields that every list shows. */
  static loadUserInfo(
    uid: number,
    context: PageContext,
    { full = true } = {},
  ): Promise<ServiceReply<UserInfoModel>> {
    const params = { id: uid, aggs: full ? FULL : '' }
    return askService('get', 'USER_INFO', UserOfAnswer, { params, context })
  }

  /** The current user as a broadcaster, with the cover of the live room. */
  static loadCurrentUserInfo(uid: number, context: PageContext): Promise<ServiceReply<UserInfoModel>> {
    const params = { id: uid, aggs: null, view: 1 }
    return askService('get', 'USER_INFO', UserOfAnswer, { params, context })
  }

  /** Changes fields of the current user's profile. The answer may hold the whole user, as they are now. */
  static updateProfile(fields: JsonObject, context: PageContext): Promise<ServiceReply<UserInfoResponse>> {
    return askService('post', 'USER_UPDATE_PROFILE', UserInfoResponse, { params: fields, context })
  }

  /** The tags that a user can choose from. */
  static loadLikeTags(uid: number, context: PageContext): Promise<ServiceReply<TagGroupListResponse>> {
    return askService('get', 'USER_INFO_LIKE_LIST', TagGroupListResponse, { params: { id: uid }, context })
  }

  static saveLikeTags(
    selected: readonly unknown[],
    context: PageContext,
  ): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_INFO_LIKE_SET', ReplyStatus, { params: { selected }, context })
  }

  /** The noble ranks, and what each brings. */
  static loadNobleDesc(context: PageContext): Promise<ServiceReply<NobleDescReply>> {
    return askService('post', 'BUSI_NOBLE_DESC', NobleDescReply, { context })
  }

  /** How far a user has come as a noble. `aggs` names the badge: "iconl" the large one, "iconn" the small one. */
  static loadNobleLevelInfo(
    uid: number,
    context: PageContext,
    { aggs = 'iconl' }: { aggs?: 'iconl' | 'iconn' } = {},
  ): Promise<ServiceReply<NobleLevelReply>> {
    return askService('get', 'BUSI_NOBLE_LEVEL_INFO', NobleLevelReply, { params: { id: uid, aggs }, context })
  }

  static loadRankInfo(uid: number, context: PageContext): Promise<ServiceReply<RankListReply>> {
    return askService('get', 'USER_RANK_MGET', RankListReply, { params: { ids: String(uid) }, context })
  }

  /** The pictures that invite the user to something; null when there are none. */
  static async loadInviteBanner(): Promise<BannerItem | null> {
    const reply = await askService('post', 'USER_INVITE_SWITCH', InviteBannerReply)
    return (reply.accepted && reply.record.data?.[0]) || null
  }

  /** The live in which a user is the broadcaster at this moment. */
  static loadLiveNow(uid: number, context: PageContext): Promise<ServiceReply<LiveNowReply>> {
    return askService('get', 'HALL_PUBLISH_NOW', LiveNowReply, { params: { id: uid }, context })
  }

  /** Whether the user is told when this broadcaster goes live. */
  static setLiveReminder(
    uid: number,
    enabled: boolean,
    context: PageContext,
  ): Promise<ServiceReply<ReplyStatus>> {
    const key = enabled ? 'USER_NOTIFY_UNBLOCK' : 'USER_NOTIFY_BLOCK'
    return askService('post', key, ReplyStatus, { params: { id: String(uid) }, context })
  }

  /** The same, for an answer that got lost: it stands with whom the user with `ownUid` follows. */
  static async loadLiveReminder(
    uid: number,
    ownUid: number,
    context: PageContext,
  ): Promise<ServiceReply<boolean>> {
    for (let start = 0; ; start += USERS_PER_PAGE) {
      const reply = await UserNetManager.loadFollowings(start, ownUid, context)
      const users = reply.accepted ? present(reply.record.users) : []
      const found = users.find(({ user }) => user?.id === uid)
      if (found || users.length === 0) return partOfReply(reply, () => found?.stat === 1)
    }
  }
}
