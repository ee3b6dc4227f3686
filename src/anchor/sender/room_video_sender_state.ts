import { observable } from 'mobx'
import { UserManager } from '../../app/session/user_manager'
import { StreamPlugin } from '../../channels/stream_plugin'
import type { JsonObject } from '../../models/record'
import { pause } from '../../platform/deferred'
import { hostPort } from '../../platform/host/host_port'
import type { Wait } from '../../platform/lifetime'
import { nativeLogError } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'

const RETRY = 3000
/** Only iOS tells of the preview's first picture. */
const FIRST_FRAME = 1000

interface SendOptions {
  stream: string
  roomId: string
  liveType?: 'live' | 'link'
  slot?: number
}

/** The user's camera: its picture, its beauty, and the stream that the host makes of it. */
export class RoomVideoSenderState extends PageState {
  /** The pusher of the host, also the id of its picture. */
  @observable accessor pusherId: number | null = null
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
    this.pusherId = null
  }

  readonly createRoomSenderTexture = this.latest(async wait => {
    while (this.pusherId === null) {
      this.pusherId = await wait(this.#createPusher())
      this.failing = this.pusherId === null
      if (this.failing) await wait(pause(RETRY))
    }
    this.onCreated()
  })

  async #createPusher(): Promise<number | null> {
    try {
      const id = await StreamPlugin.createPusher()
      // Also when the page has gone while the host still opened the camera.
      this.own(() => this.#releaseSend(id))
      return id
    } catch (error) {
      nativeLogError(`RoomVideoSender createPusher ${error}`)
      return null
    }
  }

  /** `onFirstFrame` runs when there is something to see. */
  readonly startPreview = this.latest(
    async (wait, { stream, roomId }: SendOptions, onFirstFrame: () => void) => {
      const tells = hostPort.facts.platform === 'ios'
      this.#previewing = true
      // The camera may be open long before the call is answered.
      if (!tells) this.after(FIRST_FRAME, onFirstFrame)
      await this.#insist(wait, id =>
        StreamPlugin.startPreview(id, stream, roomId, tells ? onFirstFrame : null),
      )
    },
  )

  /** Sends the picture to the room's viewers; ends when the host does. */
  readonly startSend = this.latest(async (wait, { stream, roomId, liveType, slot: slotId }: SendOptions) => {
    const anchorUid = shared(UserManager).currentUser?.id ?? 0
    this.#sending = true
    await this.#insist(wait, id =>
      StreamPlugin.startPushVideoStream(id, stream, roomId, { anchorUid, liveType, slotId }),
    )
  })

  async #insist(wait: Wait, call: (pusherId: number) => Promise<unknown>): Promise<void> {
    const id = this.pusherId
    if (id === null) return
    const attempt = () =>
      call(id).then(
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
    this.#tell(StreamPlugin.switchCameraFacing)
  }

  /** 1 when the viewers see the picture mirrored now. */
  async switchCameraMirror(): Promise<number> {
    return this.pusherId === null ? 0 : StreamPlugin.enableVideoMirror(this.pusherId)
  }

  /** How well the stream gets out; null where the host does not tell. */
  getNetworkStatus(): Promise<JsonObject | null> {
    return this.#ask(StreamPlugin.getNetworkStatus)
  }

  /** What the host can do for the picture; null where it does not tell. */
  showBeautySetting(): Promise<JsonObject | null> {
    return this.#ask(StreamPlugin.showBeautySetting)
  }

  /** `path`: the folder of an unpacked filter. */
  selectFilterWithPath(path: string): void {
    this.#tell(id => StreamPlugin.setFilterType(path, id))
  }

  /** The filter's strength, from 0 to 100. */
  setParamFilter(progress: number): void {
    this.#tell(id => StreamPlugin.setParamFilter(progress, id))
  }

  setSelfBeauty(type: number, value: number): void {
    this.#tell(id => StreamPlugin.setParamNortaBeauty(type, value, id))
  }

  #tell(call: (pusherId: number) => void): void {
    if (this.pusherId !== null) call(this.pusherId)
  }

  async #ask(call: (pusherId: number) => Promise<JsonObject | null>): Promise<JsonObject | null> {
    return this.pusherId === null ? null : call(this.pusherId).catch(() => null)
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
