import { observable } from 'mobx'
import { UserManager } from '../../app/session/user_manager'
import { StreamPlugin } from '../../channels/stream_plugin'
import type { JsonObject } from '../../models/record'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host_port'
import { nativeLogError } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/page_state'
import { shared } from '../../platform/shared'

const RETRY = 3000
/** Only iOS tells of the preview's first picture. */
const FIRST_FRAME = 1000

export interface SendOptions {
  stream: string
  roomId: string
  liveType?: 'live' | 'link'
  slot?: number
}

/** The user's camera: its picture, its beauty, and the stream that the host makes of it. */
export class RoomVideoSenderState extends PageState {
  /** The pusher of the host, also the id of its picture; 0 until there is one. */
  @observable accessor pusherId = 0
  /** The host cannot open the camera or send its stream; it is tried again. */
  @observable accessor failing = false
  #previewing = false
  #sending = false

  constructor(
    parent: PageState | PageContext,
    private readonly onCreated: () => void,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.createRoomSenderTexture()
  }

  protected override release(): void {
    this.pusherId = 0
  }

  readonly createRoomSenderTexture = this.latest(async wait => {
    while (!this.pusherId) {
      const id = await wait(this.#createPusher())
      this.failing = id === 0
      if (!id) await wait(pause(RETRY))
      else this.pusherId = id
    }
    this.onCreated()
  })

  async #createPusher(): Promise<number> {
    try {
      const id = await StreamPlugin.createPusher()
      // Also when the page has gone while the host still opened the camera.
      this.own(() => this.#releaseSend(id))
      return id
    } catch (error) {
      nativeLogError(`RoomVideoSender createPusher ${error}`)
      return 0
    }
  }

  /** `onFirstFrame` runs when there is something to see. */
  readonly startPreview = this.latest(
    async (wait, { stream, roomId }: SendOptions, onFirstFrame: () => void) => {
      const tells = hostPort.facts.platform === 'ios'
      this.#previewing = true
      await this.#insist(wait, () =>
        StreamPlugin.startPreview(this.pusherId, stream, roomId, tells ? onFirstFrame : null),
      )
      if (!tells) this.after(FIRST_FRAME, onFirstFrame)
    },
  )

  /** Sends the picture to the room's viewers; ends when the host does. */
  readonly startSend = this.latest(async (wait, { stream, roomId, liveType, slot: slotId }: SendOptions) => {
    const anchorUid = shared(UserManager).currentUser?.id ?? 0
    this.#sending = true
    await this.#insist(wait, () =>
      StreamPlugin.startPushVideoStream(this.pusherId, stream, roomId, { anchorUid, liveType, slotId }),
    )
  })

  async #insist(wait: <T>(promise: Promise<T>) => Promise<T>, call: () => Promise<unknown>): Promise<void> {
    const attempt = () =>
      call().then(
        () => true,
        () => false,
      )
    while (!(await wait(attempt()))) {
      this.failing = true
      await wait(pause(RETRY))
    }
    this.failing = false
  }

  switchCameraFacing(): void {
    if (this.pusherId) StreamPlugin.switchCameraFacing(this.pusherId)
  }

  /** 1 when the viewers see the picture mirrored now. */
  async switchCameraMirror(): Promise<number> {
    return this.pusherId ? StreamPlugin.enableVideoMirror(this.pusherId) : 0
  }

  /** How well the stream gets out; null where the host does not tell. */
  async getNetworkStatus(): Promise<JsonObject | null> {
    return this.pusherId ? StreamPlugin.getNetworkStatus(this.pusherId).catch(() => null) : null
  }

  /** What the host can do for the picture; null where it does not tell. */
  async showBeautySetting(): Promise<JsonObject | null> {
    return this.pusherId ? StreamPlugin.showBeautySetting(this.pusherId).catch(() => null) : null
  }

  /** `path`: the folder of an unpacked filter. */
  selectFilterWithPath(path: string): void {
    if (this.pusherId) StreamPlugin.setFilterType(path, this.pusherId)
  }

  /** The filter's strength, from 0 to 100. */
  setParamFilter(progress: number): void {
    if (this.pusherId) StreamPlugin.setParamFilter(progress, this.pusherId)
  }

  setSelfBeauty(type: number, value: number): void {
    if (this.pusherId) StreamPlugin.setParamNortaBeauty(type, value, this.pusherId)
  }

  /** The host takes the calls in this order, and need not answer. */
  #releaseSend(id: number): void {
    const calls = [
      this.#previewing && StreamPlugin.stopPreview(id),
      this.#sending && StreamPlugin.stopPushStream(id),
      StreamPlugin.releasePusher(id),
    ]
    for (const call of calls)
      if (call) call.catch(error => nativeLogError(`RoomVideoSender release ${error}`))
  }
}
