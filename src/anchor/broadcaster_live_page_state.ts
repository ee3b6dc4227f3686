import { observable, observableRef, reaction } from 'mobx'
import { newPage, preloadPage } from '../app/router/pages'
import { CurrentRoom } from '../app/session/current_room'
import { LiveCloser } from '../app/session/live_closer'
import { OwnProfile } from '../app/session/own_profile'
import { ShareService } from '../app/session/share_service'
import { UserManager } from '../app/session/user_manager'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { AppEventBus } from '../base/app_event_bus'
import { LiveEndedEvent } from '../base/events'
import { makeToast } from '../channels/base_channel'
import { type DeviceLocation, LocationBridge } from '../channels/location_bridge'
import type { ShareTarget } from '../channels/share_channel'
import type { Layer } from '../live/layer'
import { LiveRoom } from '../live/live_room'
import { LivePublishInfo } from '../models/live_info'
import { newRecord } from '../models/record'
import type { UserInfoModel } from '../models/user_info_model'
import { sendChange } from '../net/changes'
import { LiveNetManager } from '../net/live/live_net_manager'
import { askPatiently, reasonOf } from '../net/service_reply'
import { LinkPkState } from '../pk/link_pk_state'
import { deferred, pause } from '../platform/deferred'
import { checkConnectivity } from '../platform/host/connectivity'
import { nativeLogInfo } from '../platform/log'
import type { PageContext, PageState } from '../platform/pages/page_state'
import type { Route } from '../platform/pages/route'
import { shared, usersOwn } from '../platform/shared'
import { showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { showToast } from '../ui/dialogs/toast'
import { BeautyController } from './beauty/beauty_controller'
import { LiveDurationState } from './overlay/network_badge'
import { RoomVideoSenderState } from './sender/room_video_sender_state'
import { StartLivePageState } from './start/start_live_page_state'

const UNREACHABLE = '服务器似乎开小差了，请检查网络连接~'
const NO_CAMERA = '相机还没有打开，请稍候'
const NETWORK = { mobile: '您现在使用的是移动网络！', wifi: '您现在使用的是WIFI！', connected: '', none: '' }
const PROBE = 5000
/** A host that forgets a question is asked the next one. */
const PROBE_PATIENCE = 15_000
/** A live can do without its place. */
const PLACE_PATIENCE = 3000
/** A stop that hangs keeps nobody on the page. One that only takes its time brings the figures that come next. */
const STOP_PATIENCE = 10_000

/** One show of the user's own, from the first look into the camera to its end. */
export class BroadcasterLivePageState extends LiveRoom {
  override readonly isOwn = true
  readonly sender = new RoomVideoSenderState(this, () => this.startPreview())
  readonly preparation = new StartLivePageState(this)
  /** Null until the platform has given the live its id and its address. */
  @observableRef accessor publishInfo: LivePublishInfo | null = null
  /** The camera shows something. */
  @observable accessor hasPicture = false
  /** From the tap on "开始直播" on: what is left of three seconds, then 0. */
  @observable accessor countdown = 0
  @observable accessor phase: 'preview' | 'live' | 'ending' = 'preview'
  /** A sheet shows the picture as it is: what lies over it is hidden meanwhile, not taken away. */
  @observable accessor overlayHidden = false
  @observable accessor title = ''
  /** Where the live is shared when it begins. */
  @observable accessor shareTarget: ShareTarget | null = null
  /** How well the stream gets out, in the host's words. */
  @observable accessor networkQuality = '良好'
  /** The platform may have opened the room: leaving must close it. */
  #mayBeOpen = false
  #opening: Promise<unknown> | null = null
  #question: Route | null = null
  readonly #claim = newRecord(LivePublishInfo)
  #stopProbe = () => {}

  constructor(parent: PageState | PageContext, layers: readonly Layer<never>[]) {
    super(parent, layers)
  }

  get liveId(): string {
    return this.publishInfo?.id ?? ''
  }

  get host(): UserInfoModel | null {
    return shared(UserManager).currentUser
  }

  get stream(): string {
    return ''
  }

  protected override start(): void {
    // No other room comes up over the camera, also before the platform has given this one its id.
    shared(CurrentRoom).broadcastRoom = this.#claim
    this.context.route.onBack = () => {
      this.leavePage()
      return false
    }
    this.sender.begin()
    this.preparation.begin()
    void this.prepareLive()
    this.own(
      reaction(
        () => this.#farewell,
        () => this.#question?.close(),
      ),
    )
    this.onLifecycle(state => {
      if (state === 'resumed') {
        this.#startProbe()
        // A host that takes its time to open the camera again forgets what came before.
        for (const delay of [300, 1000]) this.after(delay, () => this.#applyBeauty())
      } else if (state === 'paused') this.#stopProbe()
    })
  }

  /** Whatever takes the page away, a login on another phone, too, ends the live with it. */
  protected override release(): void {
    this.#endShow()
  }

  readonly prepareLive = this.latest(async wait => {
    const ask = () => LiveNetManager.prepareLive(this.context)
    const reply = await wait(askPatiently(ask, () => this.alive))
    if (!reply.accepted || !reply.record.id || !reply.record.publish_addr) {
      makeToast(reply.accepted ? UNREACHABLE : reasonOf(reply, UNREACHABLE))
      this.leavePage()
      return
    }
    this.publishInfo = reply.record
    shared(CurrentRoom).broadcastRoom = reply.record
    this.startPreview()
  })

  /** Once there are both a camera and an address. */
  startPreview(): void {
    const { publishInfo, sender } = this
    if (!publishInfo || sender.pusherId === null) return
    void sender.startPreview(this.#sendOptions(publishInfo), () => {
      this.hasPicture = true
      this.#applyBeauty()
    })
  }

  #applyBeauty(): void {
    void usersOwn(BeautyController).applyToSender(this.sender)
  }

  #sendOptions({ publish_addr, id, slot }: LivePublishInfo) {
    const liveType = this.sharesScreen ? ('link' as const) : ('live' as const)
    return { stream: publish_addr ?? '', roomId: id ?? '', slot: slot ?? 0, liveType }
  }

  /** Opens the room while three seconds are counted down. */
  readonly startLive = this.once(async wait => {
    const { liveId } = this
    if (!liveId || this.phase !== 'preview') return
    if (this.sender.pusherId === null) return showToast(NO_CAMERA, this.context)
    const counted = this.#countDown()
    try {
      const place = await wait(this.#findPlace())
      const closer = usersOwn(LiveCloser)
      await wait(closer.remember(liveId))
      const mayBeOpen = this.#mayBeOpen
      this.#mayBeOpen = true
      const opening = sendChange({
        about: 'live',
        send: () => LiveNetManager.startLive(liveId, this.title, place, this.context),
        ask: () => LiveNetManager.fetchLiveStat(liveId, this.context),
        isDone: ({ alive }) => alive === 1,
      })
      this.#opening = opening
      const reply = await wait(opening)
      // Without an answer the room may be open all the same; the next attempt is for the same one.
      if (!reply.accepted) {
        this.#mayBeOpen = mayBeOpen || !reply.answered
        if (!this.#mayBeOpen) void closer.forget(liveId)
        showToast(reasonOf(reply, UNREACHABLE), this.context)
        return
      }
      const network = NETWORK[await wait(checkConnectivity())]
      if (network) showToast(network, this.context)
      await wait(counted.finished)
      this.#goLive()
    } finally {
      counted.stop()
    }
  })

  #findPlace(): Promise<DeviceLocation | null> {
    const place = LocationBridge.getLocation().catch(() => null)
    return Promise.race([place, pause(PLACE_PATIENCE).then(() => null)])
  }

  #countDown(): { finished: Promise<void>; stop: () => void } {
    const { promise, resolve } = deferred<void>()
    this.countdown = 3
    const stopClock = this.every(1000, () => {
      this.countdown--
      if (this.countdown === 0) resolve()
    })
    const stop = () => {
      stopClock()
      this.countdown = 0
    }
    return { finished: promise, stop }
  }

  #goLive(): void {
    const { publishInfo, liveId, title } = this
    if (!publishInfo) return
    nativeLogInfo('lorvan == ========startSend enterRoom=========')
    this.phase = 'live'
    this.enter(this.#greeting)
    void this.sender.startSend(this.#sendOptions(publishInfo))
    this.#startProbe()
    AnalyticsTracker.trackAction({ eid: 'live_start', live_id: liveId, enter: 'live_tab', title, close: 0 })
    // The network may be gone when the live ends.
    void preloadPage('liveEnd')
    const shown = { uid: this.ownUid, liveId }
    if (this.shareTarget) void usersOwn(ShareService).shareTo(this.context, shown, this.shareTarget)
  }

  get #greeting() {
    const { publish_addr, id, slot } = this.publishInfo ?? {}
    return { stream: publish_addr, liveid: id, slot, from: this.ownUid }
  }

  #startProbe(): void {
    this.#stopProbe()
    if (this.phase === 'live') this.#stopProbe = this.every(PROBE, () => void this.probeNetwork())
  }

  /** One at a time: on a bad network an answer takes longer than until the next probe. */
  readonly probeNetwork = this.once(async wait => {
    const forgotten = pause(PROBE_PATIENCE).then(() => null)
    const status = await wait(Promise.race([this.sender.getNetworkStatus(), forgotten]))
    // The host spells it like this.
    this.networkQuality = status ? String(status.stauts ?? '良好') : '--'
  })

  async setTitle(title: string): Promise<void> {
    const { context, liveId } = this
    this.title = title
    if (!liveId) return
    const reply = await sendChange({
      about: 'title',
      send: () => askPatiently(() => LiveNetManager.updateLive(liveId, title, context)),
      ask: () => LiveNetManager.fetchHallInfos(liveId, context),
      isDone: ({ name }) => name?.trim() === title.trim(),
    })
    // Before the live, its start brings the title once more.
    if (!reply.accepted && this.phase === 'live') showToast(reply.text, context)
  }

  /** False when the platform has not taken it. */
  async setCover(url: string): Promise<boolean> {
    const reply = await usersOwn(OwnProfile).save({ live_cover: url }, this.context)
    if (!reply.accepted) showToast('上传封面信息失败', this.context)
    return reply.accepted
  }

  /** What is asked on the way out. */
  get #farewell(): string {
    const link = this.layer(LinkPkState)
    if (!link?.isInLinkOrPk) return '确定结束直播吗？'
    return `确定结束${link.phase === 'link' ? '连线' : 'PK'}吗？`
  }

  /**
   * The way out for buttons and the back key. Whoever is live is asked first, and whoever is linked leaves the link: the
   * second time without waiting for the platform.
   */
  leavePage(): void {
    if (this.phase === 'ending') return
    if (this.phase === 'live') {
      this.#question?.close()
      const link = this.layer(LinkPkState)
      this.#question = showConfirmDialog(this.context, this.#farewell, {
        onConfirm: () => {
          if (!link?.isInLinkOrPk) void this.stopLive()
          else if (link.stop.busy) link.leave()
          else void link.stop()
        },
      })
      return
    }
    const { liveId, title } = this
    AnalyticsTracker.trackAction({
      eid: 'live_start',
      live_id: liveId || null,
      enter: 'live_tab',
      title,
      close: 1,
    })
    this.context.route.close()
  }

  /** Ends the live and shows what it has brought. */
  readonly stopLive = this.once(async wait => {
    if (this.phase !== 'live') return
    this.phase = 'ending'
    const { liveId } = this
    await wait(Promise.race([this.#endShow(), pause(STOP_PATIENCE)]))
    this.#question?.close()
    // Whoever writes to somebody meets the figures on the way back.
    if (!this.context.isInFront) showToast('直播已结束', this.context)
    await wait(this.context.whenInFront())
    this.context.navigator.replace(newPage('liveEnd', { liveId }))
  })

  /** Leaves the room and closes it for everybody else. Completes when the platform has heard of it. */
  async #endShow(): Promise<void> {
    const { liveId } = this
    const duration_s = this.layer(LiveDurationState)?.seconds ?? 0
    this.#stopProbe()
    this.layer(LinkPkState)?.leave()
    // The host may drop what is said to a room that it has left.
    if (this.exit(() => void this.say('c.lr', this.#greeting))) {
      nativeLogInfo('lorvan == ========dispose leaveRoom=========')
      AnalyticsTracker.trackAction({ eid: 'live_end', live_id: liveId, duration_s })
    }
    this.sender.end()
    const current = shared(CurrentRoom)
    if (current.broadcastRoom === (this.publishInfo ?? this.#claim)) current.broadcastRoom = null
    if (!this.#mayBeOpen) return
    this.#mayBeOpen = false
    await this.#opening
    await usersOwn(LiveCloser).stop(liveId)
    AppEventBus.fire(new LiveEndedEvent(this.ownUid, liveId))
  }

  onLiveEnded(): void {
    void this.stopLive()
  }
}
