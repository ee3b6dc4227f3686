import { AppRouter } from '../../app/router/app_router'
import { setFollow } from '../../app/session/follow'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { Relations } from '../../net/people/relations'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import type { UserProfilePageState } from './user_profile_page_state'

/** What the viewer can do with another user: follow and write. */
export class ProfileFollowBarState extends PageState {
  constructor(readonly profile: UserProfilePageState) {
    super(profile)
  }

  /** False until it is known what the viewer is to the user. */
  get visible(): boolean {
    return !this.profile.isSelf && usersOwn(Relations).follows(this.profile.uid) !== null
  }

  get followed(): boolean {
    return usersOwn(Relations).follows(this.profile.uid) === true
  }

  readonly followUser = this.once(async wait => {
    const { uid, options } = this.profile
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: uid,
      action: 1,
      obj_type: 'user_profile',
    })
    if (await wait(setFollow(true, uid, this.context))) options.onFollowed?.(true)
  })

  openChat(): void {
    const { user } = this.profile
    // Only the whole user can be written to, and that may still be on its way.
    if (!user) return
    AnalyticsTracker.trackClick({ eid: 'msg_enter', obj_uid: user.id, enter: 'user_profile' })
    AppRouter.openPage(this.context, 'privateChat', { peer: user })
  }
}
