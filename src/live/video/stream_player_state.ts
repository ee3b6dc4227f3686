import { observable } from 'mobx'
import { StreamPlugin } from '../../channels/stream_plugin'
import { pause } from '../../platform/deferred'
import { PageState } from '../../platform/pages/page_state'

const RETRY = 3000

/** A stream's picture that the host draws. */
export class StreamPlayerState extends PageState {
  /** The puller of the host, also the id of its picture. */
  @observable accessor pullerId: number | null = null
  /** The picture's height divided by its width. */
  @observable accessor aspect = 16 / 9
  /** The host cannot play the stream; it is tried again. */
  @observable accessor failing = false
  /** The stream's first picture has come, whatever the host has answered. */
  #hasPicture = false
  #making: Promise<void> | null = null

  constructor(
    parent: PageState,
    private readonly onFirstFrame: () => void,
  ) {
    super(parent)
  }

  /** Shows a stream; the next one goes to the same puller. Ends when the host plays it. */
  readonly pull = this.latest(async (wait, stream: string) => {
    this.#hasPicture = false
    while (!(await wait(this.#pullOnce(stream)))) {
      this.failing = !this.#hasPicture
      await wait(pause(RETRY))
    }
    this.failing = false
  })

  async #pullOnce(stream: string): Promise<boolean> {
    if (this.#hasPicture) return true
    try {
      if (this.pullerId === null) await this.#createOnce()
      const id = this.pullerId
      return !stream || !this.alive || id === null || (await StreamPlugin.startPullStream(id, stream))
    } catch {
      return false
    }
  }

  /** The next stream may come while the host still makes the puller for the first one. */
  #createOnce(): Promise<void> {
    this.#making ??= this.#createPuller().finally(() => {
      this.#making = null
    })
    return this.#making
  }

  async #createPuller(): Promise<void> {
    const id = await StreamPlugin.createPuller()
    // Also when the player has gone while the host still made its puller.
    this.own(() => {
      StreamPlugin.setFirstFrameListener(id, null)
      void StreamPlugin.stopPullStream(id)
      void StreamPlugin.releasePuller(id)
    })
    if (!this.alive) return
    StreamPlugin.setFirstFrameListener(id, this.onVideoSize)
    this.pullerId = id
  }

  readonly onVideoSize = (width: number, height: number): void => {
    this.#hasPicture = true
    this.failing = false
    if (width > 0 && height > 0) this.aspect = height / width
    this.onFirstFrame()
  }
}
