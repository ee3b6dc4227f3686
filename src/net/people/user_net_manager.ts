import { ReplyStatus } from '../../models/reply_status'
import { UserInfoResponse } from '../../models/user_info_model'
import type { PageContext } from '../../platform/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { RelationReply } from './relation_reply'

/** What a whole profile holds beside the user's own fields. */
const FULL = 'like_tags,numrelations,noble,pvtfriend'

export class UserNetManager {
  /** A user's profile; without `full` only the fields that every list shows. */
  static loadUserInfo(
    uid: number,
    context: PageContext,
    { full = true } = {},
  ): Promise<ServiceReply<UserInfoResponse>> {
    return askService('get', 'USER_INFO', UserInfoResponse, {
      params: { id: uid, aggs: full ? FULL : '' },
      context,
    })
  }

  /** The answer holds the new relation. */
  static follow(uid: number, context: PageContext): Promise<ServiceReply<RelationReply>> {
    return askService('post', 'USER_RELATION_FOLLOW', RelationReply, { params: { id: uid }, context })
  }

  static unfollow(uid: number, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'USER_RELATION_UNFOLLOW', ReplyStatus, { params: { id: uid }, context })
  }

  static loadRelation(uid: number, context: PageContext): Promise<ServiceReply<RelationReply>> {
    return askService('get', 'USER_RELATION_RELATION', RelationReply, { params: { id: uid }, context })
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
}
