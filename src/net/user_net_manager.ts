import { UserInfoResponse } from '../models/user_info_model'
import type { PageContext } from '../platform/page_state'
import { askService, type ServiceReply } from './service_reply'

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
}
