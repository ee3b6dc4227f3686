import { observable, observableRef } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { hasPage } from '../app/router/pages'
import { CurrentRoom } from '../app/session/current_room'
import { setFollow } from '../app/session/follow'
import { UserManager } from '../app/session/user_manager'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { AppEventBus } from '../base/app_event_bus'
import { GiftViewEvent } from '../base/events'
import { RoomLinkBridge } from '../channels/room_link_bridge'
import { RoomMessageQueue } from '../channels/room_message_queue'
import { StreamPlugin } from '../channels/stream_plugin'
import { RoomDispatcher, type RoomMessageTaker, type TakeMessage } from '../live/room_dispatcher'
import type { RoomLayer, RoomLayerState } from '../live/room_layer'
import { RoomNotices } from '../live/room_notices'
import type { RoomInfo } from '../models/room_info'
import { coverOrPortrait } from '../models/user_info_model'
import { LiveNetManager } from '../net/live/live_net_manager'
import { hostPort } from '../platform/host_port'
import { logInfo, nativeLogInfo } from '../platform/log'
import { PageState } from '../platform/page_state'
import { shared } from '../platform/shared'
import { showToast } from '../ui/dialogs/toast'
import { PagerController } from '../ui/pagers/pager_controller'
import { showFollowAndRemind } from '../ui/people/follow_and_remind_view'
import type { RoomAction } from './room_action'
import { StayTimeReporter } from './stay_time_reporter'
import { RoomVideoPlayerState } from './video/room_video_player_state'

/** The cover goes by itself when a stream shows nothing. */
const COVER_TIMEOUT = 10_000
const COVER_DELAY = 100
/** The overlay does not come while the page still moves. */
const OVERLAY_DELAY = 300

export interface RoomPageOptions {
  index: number
  /** True when leaving the room leads back to the home page, false when to the page below. */
  pageFlag: boolean
  /** What lies over the video, from the back to the front. */
  layers: readonly RoomLayer[]
}

/** One room in the pager: it is entered when its page is the one on screen, and left when the page goes. */
export class RoomPageState extends PageState implements RoomMessageTaker {
  @observableRef accessor roomInfo: RoomInfo
  /** This page has entered its room. */
  @observable accessor active = false
  @observable accessor overlayShown = false
  @observable accessor coverShown = true
  @observable accessor liveEnded = false
  @observable accessor inputOpen = false
  /** The states of the layers, in their order, while the room is entered. */
  @observableRef accessor layers: readonly RoomLayerState[] = []
  @observableRef accessor player: RoomVideoPlayerState | null = null
  /** Page 0 shows the video alone, page 1 the overlay. */
  readonly slide = new PagerController({ initialPage: 1 })

  readonly #initTime = Date.now()
  #enterTime = 0
  #joined = false
  #stayTime: StayTimeReporter | null = null
  #stopListening = () => {}
  readonly #notices = new RoomNotices(this)

  constructor(
    readonly action: RoomAction,
    readonly options: RoomPageOptions,
  ) {
    super(action)
    this.roomInfo = action.roomAt(options.index)
  }

  get liveId(): string {
    return this.roomInfo.room_id ?? ''
  }

  get hostUid(): number {
    return this.roomInfo.userInfo?.id ?? 0
  }

  get cover(): string | null {
    return coverOf(this.roomInfo)
  }

  /** Of the next room and the one before. */
  get coversBeside(): (string | null)[] {
    const { index } = this.options
    return [index + 1, index - 1].map(page => coverOf(this.action.roomAt(page)))
  }

  protected override start(): void {
    nativeLogInfo(`lorvan == RoomPage initState. ${this.liveId}`)
    // The finger still moves the page: its stream gets a start, as that of a tapped room does.
    const { stream_addr } = this.roomInfo
    if (stream_addr && this.options.index !== this.action.currentIndex)
      StreamPlugin.preCreatePuller(stream_addr).catch(() => {})
    this.action.registerPage(this)
  }

  /** Leaves the room before the next page may enter its own. */
  protected override release(): void {
    nativeLogInfo(`lorvan == RoomPage dispose ${this.liveId}`)
    if (this.active) this.#leaveRoom()
    this.action.unregisterPage(this)
  }

  /** Told to the page that is alone on the screen, at once when it is the pager's first. */
  onPageSelected(first: boolean): void {
    this.after(first ? 0 : 50, () => this.activate())
  }

  activate(): void {
    logInfo(`lorvan == RoomPage 进房 ${!this.active} ${this.liveId}`)
    if (this.active || this.liveEnded || this.options.index !== this.action.currentIndex) return
    this.active = true
    this.action.currentPage = this
    const dispatcher = new RoomDispatcher(() => [this, this.#notices, ...this.layers])
    const stopMessages = this.own(shared(RoomMessageQueue).setHandler(dispatcher.handle))
    const stopLifecycle = this.onLifecycle(state => {
      if (state !== 'inactive') return
      this.action.resumeToMain = hostPort.facts.platform === 'ios'
      AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))
    })
    this.#stopListening = () => {
      stopMessages()
      stopLifecycle()
    }
    void this.#enterRoom()
  }

  #enterRoom = this.latest(async wait => {
    this.#enterTime = Date.now()
    const { needsLoad, hostUid, fromLink, stayWhenOffline } = this.roomInfo
    if (needsLoad) {
      nativeLogInfo('lorvan == RoomPage enterRoom loadRoomInfo.')
      const reply = await wait(LiveNetManager.fetchHallInfos(this.liveId, this.context))
      if (!this.active) return
      if (!reply.accepted) return this.#onRoomMissing(reply.message || '获取直播间信息失败.')
      this.roomInfo = { ...reply.record, hostUid, fromLink, stayWhenOffline }
    }
    shared(CurrentRoom).watchedRoom = this.roomInfo
    this.#startVideo()
    const stat = await wait(LiveNetManager.fetchLiveStat(this.liveId, this.context))
    if (!this.active) return
    // Only an answer ends the live: a request that failed says nothing about it.
    if (!stat.accepted || stat.record.alive === 1) this.#joinRoom()
    else if (hostUid > 0 && fromLink && !stayWhenOffline && hasPage('userProfile')) {
      AppRouter.openUserProfile(this.context, hostUid, { replace: true })
    } else this.onLiveEnded()
  })

  #startVideo(): void {
    this.player = new RoomVideoPlayerState(this, () => this.hideBlurIfNeed())
    this.player.begin()
    nativeLogInfo(`lorvan == RoomPage pull :${this.roomInfo.stream_addr}`)
    void this.player.pull(this.roomInfo.stream_addr)
    this.player.after(COVER_TIMEOUT, () => this.hideBlurIfNeed())
  }

  #joinRoom(): void {
    const { liveId, hostUid } = this
    this.layers = this.options.layers.map(({ State }) => new State(this))
    for (const layer of this.layers) layer.begin()
    this.#joined = true
    RoomLinkBridge.enterRoom(liveId)
    RoomLinkBridge.sendMessage('c.jr', {
      jr_source: this.action.takeEntrySource(),
      liveid: liveId,
      slot: this.roomInfo.slot,
      uid: hostUid,
    })
    this.#stayTime = new StayTimeReporter(this, this.roomInfo)
    this.#stayTime.begin()
    AnalyticsTracker.trackClick({
      eid: 'live_view',
      live_id: liveId,
      live_uid: hostUid,
      timestamp: this.#enterTime,
      enter: this.action.source,
      pos: this.action.currentIndex,
      live_type: 'live',
      action: 'click',
    })
    this.after(Math.max(0, OVERLAY_DELAY - (Date.now() - this.#initTime)), () => {
      this.overlayShown = this.active
    })
  }

  #onRoomMissing(message: string): void {
    nativeLogInfo(`lorvan == RoomPage roomInfo er:${message}`)
    showToast(message, this.context)
    AnalyticsTracker.trackAction({
      eid: 'live_view_error',
      live_type: 'live',
      msg: `room_id:${this.liveId} ${message}`,
    })
    this.leavePage()
  }

  #leaveRoom(): void {
    const { liveId, hostUid } = this
    this.active = false
    this.#stopListening()
    this.#stayTime?.end()
    this.action.comboReporter.flushAll(liveId)
    if (shared(CurrentRoom).watchedRoom === this.roomInfo) shared(CurrentRoom).watchedRoom = null
    if (!this.#joined) return
    this.#joined = false
    RoomLinkBridge.leaveRoom(liveId)
    RoomLinkBridge.sendMessage('c.lr', { live_id: liveId, live_owner: hostUid })
    AnalyticsTracker.trackAction({
      eid: 'live_view_quit',
      live_id: liveId,
      live_uid: hostUid,
      timestamp: this.#enterTime,
      duration: Math.floor((Date.now() - this.#enterTime) / 1000),
    })
  }

  /** The first picture is there. */
  hideBlurIfNeed(): void {
    if (!this.coverShown) return
    const now = Date.now()
    nativeLogInfo(`lorvan == enterRoom coast:${now - this.#enterTime},totalCoast:${now - this.#initTime}`)
    this.player?.after(COVER_DELAY, () => {
      this.coverShown = false
    })
  }

  /** Other rooms are offered in place of the overlay. */
  onLiveEnded(): void {
    this.liveEnded = true
    this.suspend()
  }

  /** Leaves the room while its page stays: the live is over, or another room has opened above it. */
  suspend(): void {
    this.overlayShown = false
    this.coverShown = true
    this.player?.end()
    this.player = null
    for (const layer of this.layers) layer.end()
    this.layers = []
    if (this.active) this.#leaveRoom()
  }

  /** Closes the room's page. */
  leavePage(): void {
    if (!this.context.mounted) return
    if (!this.options.pageFlag) this.context.route.close()
    else if (this.action.resumeToMain) AppRouter.resetToMain(this.context)
    else AppRouter.popToMain(this.context)
  }

  /** Follows the host; true when the service has taken it. */
  async followHost(): Promise<boolean> {
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: this.hostUid,
      action: 1,
      obj_type: 'live',
      obj_id: this.liveId,
      role: 'liver',
      pos: 1,
    })
    const followed = await setFollow(true, this.hostUid, this.context)
    if (!followed || !this.active) return followed
    RoomLinkBridge.sendMessage('c.fl', { liveid: this.liveId })
    if (this.roomInfo.userInfo) showFollowAndRemind(this.context, this.roomInfo.userInfo)
    return true
  }

  showMutedNotice(): void {
    this.#notices.showMutedNotice()
  }

  readonly events: Record<string, TakeMessage> = {}

  readonly items: Record<string, TakeMessage> = {
    end: () => {
      nativeLogInfo(`lorvan == room receive end : ${this.liveId}`)
      this.onLiveEnded()
    },
    gift: item => this.action.comboReporter.onGiftMessage(item, this.liveId),
  }

  /** The viewer's own id, for layers that treat the own messages apart. */
  get ownUid(): number {
    return shared(UserManager).currentUser?.id ?? 0
  }
}

function coverOf({ userInfo }: RoomInfo): string | null {
  return userInfo && coverOrPortrait(userInfo)
}
