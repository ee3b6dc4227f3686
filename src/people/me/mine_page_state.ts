import { observable, observableRef, reaction } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { openBanner } from '../../app/router/banner'
import { InviteBanners } from '../../app/router/invite_banners'
import { openServicePage } from '../../app/router/web_page'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import { LivePermission } from '../../app/session/live_permission'
import { OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import { Wallet } from '../../app/session/wallet'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent, HomeTabChangedEvent, RefreshEvent } from '../../base/events'
import type { UserInfoModel } from '../../models/user_info_model'
import type { RelationCounts } from '../../net/people/relation_counts_response'
import { UserNetManager } from '../../net/people/user_net_manager'
import { onNetworkBack } from '../../platform/host/connectivity'
import { PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'

/** The host learns of a login when the home page opens, and may have asked for the first profile without its session. */
const HOST_KNOWS_LOGIN = 300

/** The user's own corner. What a load does not bring stays as it was. */
export class MinePageState extends PageState {
  @observableRef accessor #counts: RelationCounts | null = null
  @observable accessor level: number | null = null
  /** Those that had come when the page was opened: a later one would push away what a finger is about to tap. */
  @observableRef accessor banners = usersOwn(InviteBanners).banners

  get user(): UserInfoModel | null {
    return shared(UserManager).currentUser
  }

  /** Diamonds; null until they are known. */
  get balance(): number | null {
    return usersOwn(Wallet).gold
  }

  get isAnchor(): boolean {
    return usersOwn(LivePermission).mayGoLive
  }

  get followingCount(): number {
    return this.#counts?.numFollowings ?? this.user?.num_followings ?? 0
  }

  get fansCount(): number {
    return this.#counts?.numFollowers ?? this.user?.num_followers ?? 0
  }

  protected override start(): void {
    this.loadAll()
    this.after(HOST_KNOWS_LOGIN, () => {
      void this.refreshUserInfo()
      void this.loadRelationCounts()
    })
    this.own(onNetworkBack(this.loadAll))
    // In a room or the wallet that was opened from here the level may have risen.
    this.own(
      reaction(
        () => this.context.isCovered,
        isCovered => {
          if (isCovered || this.context.route.part !== 'mine') return
          void this.loadLevel()
          if (this.balance === null) void usersOwn(Wallet).load(this.context)
        },
      ),
    )
    this.on(AppEventBus, HomeTabChangedEvent, ({ tabKey }) => {
      this.banners = usersOwn(InviteBanners).banners
      if (tabKey === 'mine') this.loadAll()
    })
    this.on(AppEventBus, FollowChangeEvent, () => void this.loadRelationCounts())
    this.on(AppEventBus, RefreshEvent, ({ code }) => {
      if (code === RefreshEvent.mine) this.loadAll()
      if (code === RefreshEvent.follow) void this.loadRelationCounts()
    })
  }

  readonly loadAll = (): void => {
    if (!this.user) return
    void this.refreshUserInfo()
    void this.loadLevel()
    void this.loadRelationCounts()
    void usersOwn(Wallet).load(this.context)
    void usersOwn(LivePermission).load(this.context)
    void usersOwn(InviteBanners).load()
  }

  readonly refreshUserInfo = async (): Promise<void> => {
    await usersOwn(OwnProfile).load(this.context)
  }

  readonly loadLevel = this.latest(async wait => {
    if (!this.user) return
    const reply = await wait(UserNetManager.loadRankInfo(this.user.id, this.context))
    if (reply.accepted) this.level = reply.record.ranks[0]?.level ?? this.level
  })

  readonly loadRelationCounts = this.latest(async wait => {
    if (!this.user) return
    const reply = await wait(UserNetManager.loadRelationCounts(this.user.id, this.context))
    if (reply.accepted) this.#counts = reply.record.data?.[0] ?? this.#counts
  })

  readonly openOwnProfile = (): void => {
    if (this.user) AppRouter.openUserProfile(this.context, this.user.id)
  }

  readonly openEditProfile = (): void => {
    if (this.user) AppRouter.openPage(this.context, 'profileEdit', { uid: this.user.id, enter: '2' })
  }

  async openRelation(kind: 'fans' | 'followings'): Promise<void> {
    await AppRouter.visitPage(this.context, 'relations', { kind })
    void this.loadRelationCounts()
  }

  readonly openNoble = (): void => {
    AnalyticsTracker.trackClick({ eid: 'uc_noble' })
    AppRouter.openPage(this.context, 'noble')
  }

  readonly openWallet = (): void => {
    this.#trackRecharge()
    AppRouter.openPage(this.context, 'wallet')
  }

  readonly openLevelPage = (): Promise<void> => openServicePage(this.context, 'H5_MY_LEVEL')

  readonly openHoneyFriend = (): void => {
    this.#trackRecharge()
    AppRouter.openPage(this.context, 'honeyFriends')
  }

  readonly openAnchorCenter = (): void => {
    AppRouter.openPage(this.context, 'anchorCenter')
  }

  /** Only the platform knows whom it has accepted, and how far the others have come. */
  readonly openBecomeAnchor = this.once(async wait => {
    const store = usersOwn(AnchorApplyStore)
    const isStillHere = this.context.markPlace()
    const permission = usersOwn(LivePermission).load(this.context)
    // Whoever has been accepted has their first level, too.
    void this.refreshUserInfo()
    const [allowed, application] = await wait(Promise.all([permission, store.load(this.context)]))
    if (!allowed.accepted && !allowed.answered) return showToast(allowed.text, this.context)
    if (!(await wait(isStillHere()))) return
    if (this.isAnchor) this.openAnchorCenter()
    else if (application.accepted)
      AppRouter.openPage(this.context, 'anchorApply', { step: store.record.step })
    else showToast(application.text, this.context)
  })

  readonly openSettings = (): void => {
    AppRouter.openPage(this.context, 'settings')
  }

  readonly openBanner = (link: string): void => openBanner(this.context, link)

  #trackRecharge(): void {
    AnalyticsTracker.trackClick({ eid: 'pay_recharge', enter: 2, stage: 'normal' })
  }
}
