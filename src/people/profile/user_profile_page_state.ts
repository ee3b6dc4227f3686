import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { CurrentRoom } from '../../app/session/current_room'
import { LivePermission } from '../../app/session/live_permission'
import { OwnAlbum } from '../../app/session/own_album'
import { OwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent, HoneyFriendBoughtEvent, LiveEndedEvent } from '../../base/events'
import { type AlbumMediaItem, publicMediaOf } from '../../models/album_media_item'
import type { LiveInfo } from '../../models/live_info'
import { UserCardData } from '../../models/user_card_data'
import { isDeletedAccount, nameOf, type UserInfoModel } from '../../models/user_info_model'
import { UserNetManager } from '../../net/people/user_net_manager'
import { askUntilHeard, type ServiceFailure, textWithCode } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { logInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { copyTextWithToast } from '../../ui/controls/copy_text'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { showToast } from '../../ui/dialogs/toast'
import { ProfileFollowBarState } from './profile_follow_bar_state'

/** From here on the own album has no tile to add to it. */
const FULL_ALBUM = 6
const GUIDE_KEY = 'user_home_show'
/** From the answer that the user may go live. */
const GUIDE_BEGINS = 300
const GUIDE_ENDS = 5000

export class UserProfilePageState extends PageState {
  readonly uid: number
  readonly isSelf: boolean
  readonly followBar = new ProfileFollowBarState(this)
  /** Of what the viewer is to the user. */
  @observableRef accessor #loaded: UserInfoModel | null = null
  /** The profile could not be asked for, and nothing is there to show. */
  @observable accessor unanswered = false
  @observable accessor isCancelled = false
  @observableRef accessor liveInfo: LiveInfo | null = null
  @observable accessor showGuide = false

  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['userProfile'],
  ) {
    super(parent)
    this.uid = options.uid
    this.isSelf = this.uid === shared(UserManager).currentUser?.id
  }

  /** The whole profile; null until it is there. The own one is known, and changes with every edit. */
  get user(): UserInfoModel | null {
    return this.isSelf ? shared(UserManager).currentUser : this.#loaded
  }

  /** What can be shown at once. */
  get face(): Pick<UserInfoModel, 'nick' | 'portrait'> | null {
    return this.user ?? this.options.known ?? null
  }

  get name(): string {
    return nameOf(this.user) || this.options.known?.nick || ''
  }

  get card(): UserCardData {
    return new UserCardData(this.user)
  }

  /** The current user may. */
  get canGoLive(): boolean {
    return usersOwn(LivePermission).mayGoLive
  }

  get profileMediaList(): readonly AlbumMediaItem[] {
    if (!this.user) return []
    return this.isSelf ? usersOwn(OwnAlbum).mediaOf(this.user, false) : publicMediaOf(this.user)
  }

  get canAddMedia(): boolean {
    return this.isSelf && this.profileMediaList.length < FULL_ALBUM
  }

  /** The user is live, and the viewer can go there from here. */
  get isLive(): boolean {
    const { watchedRoom, broadcastRoom } = shared(CurrentRoom)
    return !!this.liveInfo?.id && !this.isSelf && !broadcastRoom && watchedRoom?.userInfo?.id !== this.uid
  }

  protected override start(): void {
    this.followBar.begin()
    this.load()
    this.on(AppEventBus, FollowChangeEvent, event => this.#countFollow(event))
    this.on(AppEventBus, HoneyFriendBoughtEvent, ({ uid }) => uid === this.uid && void this.loadUserInfo())
    this.on(AppEventBus, LiveEndedEvent, event => this.#forgetLive(event))
    this.own(onNetworkBack(this.load))
    const { source } = this.options
    if (this.isSelf || source === undefined) return
    AnalyticsTracker.trackVisit({ eid: 'user_profile', obj_uid: String(this.uid), enter: source })
  }

  /** Everything, side by side. */
  readonly load = (): void => {
    void this.loadLivePermission()
    void this.loadUserInfo()
    void this.loadLiveNow()
    void this.loadRelation()
  }

  readonly loadUserInfo = this.latest(async wait => {
    const { isSelf, uid, context } = this
    const reply = await wait(
      isSelf ? usersOwn(OwnProfile).load(context) : UserNetManager.loadUserInfo(uid, context),
    )
    this.unanswered = !reply.accepted && !reply.answered && !this.user
    if (!reply.accepted) this.#onRefused(reply)
    else if (isDeletedAccount(reply.record)) await wait(this.#onCancelled())
    else if (!this.isSelf) this.#loaded = reply.record
  })

  /** A profile that is shown stays, whatever becomes of a later load. */
  #onRefused(failure: ServiceFailure): void {
    logInfo('lorvan == get userInfo 失败')
    if (this.user || !failure.answered) return
    showToast(textWithCode(failure), this.context)
    this.closePage()
  }

  async #onCancelled(): Promise<void> {
    if (this.isCancelled) return
    this.isCancelled = true
    await this.context.whenInFront()
    showConfirmDialog(this.context, '当前用户已注销', { buttonTexts: ['确定'], onConfirm: this.closePage })
  }

  readonly loadLiveNow = this.latest(async wait => {
    const ask = () => UserNetManager.loadLiveNow(this.uid, this.context)
    let reply = await wait(ask())
    // One word about the network is enough.
    if (!reply.accepted && !this.unanswered)
      showToast(reply.answered ? textWithCode(reply) : '获取直播信息失败', this.context)
    // Until there is an answer, a live that was there goes on.
    if (!reply.accepted && !reply.answered) reply = await askUntilHeard(wait, ask)
    this.liveInfo = reply.accepted ? reply.record.live : null
    if (reply.accepted && !this.liveInfo?.id) AppEventBus.fire(new LiveEndedEvent(this.uid, null))
  })

  #forgetLive({ uid, liveId }: LiveEndedEvent): void {
    if (uid !== this.uid || !liveId) return
    if (this.liveInfo?.id === liveId) this.liveInfo = null
    // What is under way may not know it yet.
    if (this.loadLiveNow.busy) void this.loadLiveNow()
  }

  readonly loadRelation = this.latest(async wait => {
    await askUntilHeard(wait, () => UserNetManager.loadRelation(this.uid, this.context))
  })

  readonly loadLivePermission = this.latest(async wait => {
    const reply = await askUntilHeard(wait, () => usersOwn(LivePermission).load(this.context))
    if (!reply.accepted || !this.isSelf || !this.canGoLive) return
    this.after(GUIDE_BEGINS, () => void this.#beginGuide())
    this.after(GUIDE_ENDS, () => {
      this.showGuide = false
    })
  })

  /** Shown once in the life of the app. */
  async #beginGuide(): Promise<void> {
    this.showGuide = (await settingsStore.getBool(GUIDE_KEY)) ?? true
    await settingsStore.set(GUIDE_KEY, false)
  }

  #countFollow({ uid, followed, isNew }: FollowChangeEvent): void {
    if (uid !== this.uid || this.isSelf) return
    const user = this.#loaded
    if (isNew && user && !this.loadUserInfo.busy)
      this.#loaded = { ...user, num_followers: Math.max(0, user.num_followers + (followed ? 1 : -1)) }
    // Whether the answer under way, or the number that is shown, has this follow in it, nobody can tell.
    else void this.loadUserInfo()
  }

  readonly closePage = (): void => {
    if (this.context.navigator.canPop) this.context.route.close()
  }

  readonly copyUid = (): void => void copyTextWithToast(this.context, String(this.uid), '已复制')

  readonly openShare = (): void => {
    AnalyticsTracker.trackClick({ eid: 'share_click', type: 'user', live_uid: this.uid })
    AppRouter.openPage(this.context, 'share', { uid: this.uid })
  }

  readonly openLive = (): void => {
    const { uid: hostUid, user: host } = this
    AppRouter.openLiveRoom(this.context, this.liveInfo?.id, 'user_profile', {
      hostUid,
      host,
      leadsHome: false,
    })
  }

  readonly openAvatar = (): void => {
    const url = this.face?.portrait
    if (url) AppRouter.openPage(this.context, 'mediaPreview', { items: [{ kind: 0, url }], index: 0 })
  }

  openMediaAt(index: number): void {
    const save = this.isSelf ? usersOwn(OwnAlbum).replaceIn(false, this.context) : undefined
    AppRouter.openPage(this.context, 'mediaPreview', { items: this.profileMediaList, index, save })
  }

  readonly openAlbumPublish = (): void =>
    AppRouter.openPage(this.context, 'albumPublish', { onPublished: () => void this.loadUserInfo() })

  readonly openPrivateAlbum = (): void => {
    const { uid, user } = this
    if (!user) {
      showToast('网络较慢，请稍后再试~', this.context)
      return
    }
    AnalyticsTracker.trackClick({ eid: 'live_dish_click', live_uid: uid, source: 'uc' })
    AppRouter.openPage(this.context, 'privateAlbum', { uid, user })
  }

  readonly openEditProfile = (): void => {
    const onSaved = () => void this.loadUserInfo()
    AppRouter.openPage(this.context, 'profileEdit', { uid: this.uid, enter: '1', onSaved })
  }
}
