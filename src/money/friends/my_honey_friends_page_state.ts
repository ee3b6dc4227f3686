import { AppRouter } from '../../app/router/app_router'
import { forgetEndedLives } from '../../app/session/ended_lives'
import { UserManager } from '../../app/session/user_manager'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { type HoneyFriendFollowItem, HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { PagedList } from '../../ui/lists/paged_list'

export class MyHoneyFriendsPageState extends PageState {
  readonly #uid = shared(UserManager).currentUser?.id ?? 0

  readonly list = new PagedList(this, {
    ask: () => HoneyFriendManager.getPayHoneyFriendListInfo(this.#uid, this.context),
    read: ({ data }) => ({ rows: data }),
    keyOf: ({ uid }: HoneyFriendFollowItem) => uid,
  })

  protected override start(): void {
    void this.list.load()
    this.on(AppEventBus, HoneyFriendBoughtEvent, this.updateExpiry)
    forgetEndedLives(
      this.list,
      ({ liveid }) => liveid,
      row => ({ ...row, liveid: '' }),
    )
  }

  readonly renew = ({ uid }: HoneyFriendFollowItem): void =>
    AppRouter.openPage(this.context, 'honeyFriendPurchase', { anchorUid: uid })

  readonly updateExpiry = ({ uid, expireTime }: HoneyFriendBoughtEvent): void => {
    const isKnown = this.list.rows.some(row => row.uid === uid)
    if (isKnown && expireTime) this.list.change(uid, row => ({ ...row, expire_time: expireTime }))
    // Somebody new, or nobody said until when.
    else void this.list.load()
  }

  /** Into the live room of a broadcaster who is live, else to the profile. */
  readonly openAnchor = ({ uid, liveid, user }: HoneyFriendFollowItem): void => {
    if (liveid)
      AppRouter.openLiveRoom(this.context, liveid, '', { hostUid: uid, host: user, leadsHome: false })
    else AppRouter.openUserProfile(this.context, uid)
  }
}
