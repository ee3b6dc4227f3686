import { observable, when } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../../base/events'
import { NativeVideoPlayer } from '../../channels/native_video_player'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import type { PagerController } from '../pagers/pager_controller'

/** The player of the page before must have gone: a host may have only one. */
const START_DELAY = 50

/** Plays a short video while the app is in front and the discovery tab is not hidden. */
export class VideoPlayerViewState extends PageState {
  /** The player may be there: at once, or as soon as its page is alone on the screen. */
  @observable accessor ready = false
  @observable accessor nativePlayerId: number | null = null
  @observable accessor firstFrameShown = false
  /** It could not be loaded. */
  @observable accessor broken = false
  /** For the player in the page. */
  @observable accessor playing = false
  #seen = true

  constructor(
    parent: PageState | PageContext,
    readonly url: string,
    readonly useNativePlayer: boolean,
    /** Asked before the video plays. */
    readonly shouldPlay: () => boolean,
    /** Of the pages around it. */
    readonly pager?: PagerController,
  ) {
    super(parent)
  }

  protected override start() {
    const { pager } = this
    if (!pager) this.#getReady()
    else
      this.own(
        when(
          () => pager.isAlone,
          () => this.after(START_DELAY, this.#getReady),
        ),
      )
    this.onLifecycle(state => {
      if (state === 'resumed') this.#resumeIfWanted()
      if (state === 'paused') this.pausePlayback()
    })
    this.on(AppEventBus, DiscoveryVisibleEvent, event => {
      if (event.visible) this.#resumeIfWanted()
      else this.pausePlayback()
    })
  }

  readonly #getReady = (): void => {
    this.ready = true
    this.playing = this.#isWanted
    if (this.useNativePlayer) void this.#openNativePlayer()
  }

  pausePlayback(): void {
    this.playing = false
    if (this.nativePlayerId !== null) NativeVideoPlayer.pause(this.nativePlayerId)
  }

  resumePlayback(): void {
    this.playing = true
    if (this.nativePlayerId !== null) NativeVideoPlayer.resume(this.nativePlayerId)
  }

  /** Neither scrolled away nor below another page. */
  readonly see = (seen: boolean): void => {
    if (seen === this.#seen) return
    this.#seen = seen
    if (seen) this.#resumeIfWanted()
    else this.pausePlayback()
  }

  showFirstFrame = (): void => {
    this.firstFrameShown = true
  }

  /** Also when it breaks off in the middle: the cover comes back, until there is a picture again. */
  readonly fail = (): void => {
    this.broken = true
    this.firstFrameShown = false
  }

  readonly retry = (): void => {
    this.broken = false
    if (this.nativePlayerId !== null) void this.#playNative(this.nativePlayerId)
  }

  /** The app may be told to show it while nobody looks: a live room can end in the background. */
  get #isWanted(): boolean {
    return this.#seen && appLifecycle.state !== 'paused' && this.shouldPlay()
  }

  #resumeIfWanted(): void {
    if (this.#isWanted) this.resumePlayback()
    else this.pausePlayback()
  }

  async #openNativePlayer(): Promise<void> {
    const id = await NativeVideoPlayer.init()
    if (id === null) return
    // Also when the view has gone while the host was at work.
    this.own(() => NativeVideoPlayer.dispose(id))
    if (!this.alive) return
    this.nativePlayerId = id
    await this.#playNative(id)
  }

  async #playNative(id: number): Promise<void> {
    this.own(NativeVideoPlayer.onFirstFrame(id, this.showFirstFrame))
    if (!(await NativeVideoPlayer.play(id, this.url))) this.fail()
    if (!this.playing && this.alive) this.pausePlayback()
  }
}
