import { observable } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { setFollow } from '../../app/session/follow'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { PageState } from '../../platform/page_state'
import type { UserProfilePageState } from './user_profile_page_state'

/** What the viewer can do with another user: follow and write. */
export class ProfileFollowBarState extends PageState {
  /** False until it is known what the viewer is to the user. */
  @observable accessor visible = false
  @observable accessor followed = false

  constructor(readonly profile: UserProfilePageState) {
    super(profile)
  }

  applyRelation(followed: boolean): void {
    this.followed = followed
    this.visible = true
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
