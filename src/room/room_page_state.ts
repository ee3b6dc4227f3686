import { observable, observableRef } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { CurrentRoom } from '../app/session/current_room'
import { setFollow } from '../app/session/follow'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { AppEventBus } from '../base/app_event_bus'
import { GiftViewEvent, LiveEndedEvent } from '../base/events'
import { StreamPlugin } from '../channels/stream_plugin'
import { isOver, LiveRoom, type Shelf } from '../live/live_room'
import { RoomVideoState } from '../live/video/video_layer'
import type { RoomInfo } from '../models/room_info'
import { coverOrPortrait, nameOf, type UserInfoModel } from '../models/user_info_model'
import { LiveNetManager } from '../net/live/live_net_manager'
import { askPatiently, reasonOf } from '../net/service_reply'
import { hostPort } from '../platform/host/host_port'
import { logInfo, nativeLogInfo } from '../platform/log'
import { shared } from '../platform/shared'
import { showToast } from '../ui/dialogs/toast'
import { PagerController } from '../ui/pagers/pager_controller'
import { showFollowAndRemind } from '../ui/people/follow_and_remind_view'
import type { RoomAction } from './room_action'

/** The overlay does not come while the page still moves. */
const OVERLAY_DELAY = 300
const MISSING = '获取直播间信息失败.'

interface RoomPageOptions {
  index: number
  /** True when leaving the room leads back to the home page, false when to the page below. */
  pageFlag: boolean
  layers: Shelf
}

/** One room in the pager: it is entered when its page is the one on screen, and left when the page goes. */
export class RoomPageState extends LiveRoom {
  @observableRef accessor roomInfo: RoomInfo
  /** This page has entered its room, or is about to. */
  @observable accessor active = false
  @observable accessor overlayShown = false
  @observable accessor liveEnded = false
  /** Page 0 shows the video alone, page 1 the overlay. Whoever sends hearts with a quick thumb does not mean to turn. */
  readonly slide = new PagerController({ initialPage: 1, fling: 4 / 3 })
  #enterTime = 0
  #stopLifecycle = () => {}

  constructor(
    readonly action: RoomAction,
    readonly options: RoomPageOptions,
  ) {
    super(action, options.layers)
    this.roomInfo = action.roomAt(options.index)
  }

  get liveId(): string {
    return this.roomInfo.room_id ?? ''
  }

  get host(): UserInfoModel | null {
    return this.roomInfo.userInfo
  }

  get title(): string {
    return this.roomInfo.name
  }

  get stream(): string {
    return this.roomInfo.stream_addr
  }

  get cover(): string | null {
    return coverOf(this.roomInfo)
  }

  get coverShown(): boolean {
    return !this.layer(RoomVideoState)?.hasPicture
  }

  /** The host cannot play the stream for now. */
  get videoFails(): boolean {
    return this.layer(RoomVideoState)?.player.failing ?? false
  }

  /** Of the next room and the one before. */
  get coversBeside(): (string | null)[] {
    const { index } = this.options
    return [index + 1, index - 1].map(page => coverOf(this.action.roomAt(page)))
  }

  protected override start(): void {
    nativeLogInfo(`lorvan == RoomPage initState. ${this.liveId}`)
    // The finger still moves the page: its stream gets a start, as that of a tapped room does.
    if (this.stream && this.options.index !== this.action.currentIndex)
      StreamPlugin.preCreatePuller(this.stream)
    this.action.registerPage(this)
  }

  /** Leaves the room before the next page may enter its own. */
  protected override release(): void {
    nativeLogInfo(`lorvan == RoomPage dispose ${this.liveId}`)
    this.#leaveRoom()
    this.action.unregisterPage(this)
  }

  /** Told to the page that is alone, at once when it is the pager's first. */
  onPageSelected(first: boolean): void {
    this.after(first ? 0 : 50, () => this.activate())
  }

  activate(): void {
    logInfo(`lorvan == RoomPage 进房 ${!this.active} ${this.liveId}`)
    // A swipe may come to rest when another visit has opened above.
    if (this.active || this.liveEnded || !this.action.isLatest) return
    if (this.options.index !== this.action.currentIndex) return
    this.active = true
    this.action.currentPage = this
    this.#stopLifecycle = this.onLifecycle(state => {
      if (state === 'resumed') return
      this.action.resumeToMain = hostPort.facts.platform === 'ios'
      AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))
    })
    void this.#enterRoom()
  }

  #enterRoom = this.latest(async wait => {
    this.#enterTime = Date.now()
    const { needsLoad, hostUid, fromLink, stayWhenOffline } = this.roomInfo
    let room = this.roomInfo
    if (needsLoad) {
      nativeLogInfo('lorvan == RoomPage enterRoom loadRoomInfo.')
      const ask = () => LiveNetManager.fetchHallInfos(this.liveId, this.context)
      const reply = await wait(askPatiently(ask, () => this.active))
      if (!this.active) return
      if (!reply.accepted) return this.#onRoomMissing(reasonOf(reply, MISSING))
      room = { ...reply.record, hostUid, fromLink, stayWhenOffline }
    }
    if (!room.room_id || !room.userInfo?.id) {
      if (!this.#giveWayToHost()) this.#onRoomMissing()
      return
    }
    this.roomInfo = room
    if (needsLoad) this.action.keepRoom(room)
    shared(CurrentRoom).watchedRoom = this.roomInfo
    this.beginLayers('early')
    const stat = await wait(LiveNetManager.fetchLiveStat(this.liveId, this.context))
    if (!this.active) return
    if (!isOver(stat)) {
      this.#joinRoom()
      if (!stat.accepted && !stat.answered) void this.askWhetherOver()
    } else if (!this.#giveWayToHost()) this.onLiveEnded()
  })

  /** After a live that a link leads to. Over a room that something else covers no page comes up: it may lead to another one. */
  #giveWayToHost(): boolean {
    const { hostUid, fromLink, stayWhenOffline } = this.roomInfo
    if (hostUid <= 0 || !fromLink || stayWhenOffline || !this.context.isInFront) return false
    AppRouter.openUserProfile(this.context, hostUid, { replace: true })
    return true
  }

  #joinRoom(): void {
    const { liveId, hostUid } = this
    const jr_source = this.action.takeEntrySource(this.options.index)
    this.enter({ jr_source, liveid: liveId, slot: this.roomInfo.slot, uid: hostUid })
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
    this.after(Math.max(0, OVERLAY_DELAY - (Date.now() - this.openedAt)), () => {
      this.overlayShown = this.active
    })
  }

  /** The viewer returns to the room before, or to the page from which the room was opened. */
  #onRoomMissing(message = MISSING): void {
    nativeLogInfo(`lorvan == RoomPage roomInfo er:${message}`)
    showToast(message, this.context)
    AnalyticsTracker.trackAction({
      eid: 'live_view_error',
      live_type: 'live',
      msg: `room_id:${this.liveId} ${message}`,
    })
    if (!this.action.returnFromJump(this.options.index)) this.context.route.close()
  }

  #leaveRoom(): void {
    const { liveId, hostUid } = this
    const wasIn = this.exit()
    if (!this.active) return
    this.active = false
    this.#stopLifecycle()
    const current = shared(CurrentRoom)
    if (current.watchedRoom === this.roomInfo) current.watchedRoom = null
    if (!wasIn) return
    void this.say('c.lr', { live_id: liveId, live_owner: hostUid })
    AnalyticsTracker.trackAction({
      eid: 'live_view_quit',
      live_id: liveId,
      live_uid: hostUid,
      timestamp: this.#enterTime,
      duration: Math.floor((Date.now() - this.#enterTime) / 1000),
    })
  }

  /** Other rooms are offered in place of the overlay. */
  onLiveEnded(): void {
    this.liveEnded = true
    this.suspend()
    AppEventBus.fire(new LiveEndedEvent(this.hostUid, this.liveId))
  }

  /** Leaves the room while its page stays: the live is over, or another room has opened above it. */
  suspend(): void {
    this.overlayShown = false
    this.#leaveRoom()
  }

  leavePage(): void {
    if (!this.context.mounted) return
    if (!this.options.pageFlag) this.context.route.close()
    else if (this.action.resumeToMain) AppRouter.resetToMain(this.context)
    else AppRouter.popToMain(this.context)
  }

  override async followHost(): Promise<boolean> {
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
    void this.say('c.fl', { liveid: this.liveId })
    if (this.host && this.context.isInFront) showFollowAndRemind(this.context, this.host, this.ownUid)
    else showToast(`成功关注 ${nameOf(this.host)}`, this.context)
    return true
  }

  override goToRoom(liveId: string, source: string): void {
    this.action.insertAndJumpRoom(liveId, { source })
  }
}

function coverOf({ userInfo }: RoomInfo): string | null {
  return userInfo && coverOrPortrait(userInfo)
}
