import { observable } from 'mobx'
import { StreamPlugin } from '../../channels/stream_plugin'
import { PageState } from '../../platform/page_state'

/** A stream's picture that the host draws. */
export class RoomVideoPlayerState extends PageState {
  /** The puller of the host, also the id of its picture; 0 until there is one. */
  @observable accessor pullerId = 0
  /** The picture's height divided by its width. */
  @observable accessor aspect = 16 / 9

  constructor(
    parent: PageState,
    private readonly onFirstFrame: () => void,
  ) {
    super(parent)
  }

  /** Shows a stream; the next one goes to the same puller. */
  pull = this.latest(async (wait, stream: string) => {
    if (!this.pullerId) {
      const creating = StreamPlugin.createPuller()
      // A player that goes while the host still makes its puller must not leave it behind.
      creating.then(
        id => this.own(() => this.#releasePlayer(id)),
        () => {},
      )
      this.pullerId = await wait(creating)
      StreamPlugin.setFirstFrameListener(this.pullerId, this.onVideoSize)
    }
    if (stream) await wait(StreamPlugin.startPullStream(this.pullerId, stream))
  })

  readonly onVideoSize = (width: number, height: number): void => {
    if (width > 0 && height > 0) this.aspect = height / width
    this.onFirstFrame()
  }

  #releasePlayer(id: number): void {
    StreamPlugin.setFirstFrameListener(id, null)
    void StreamPlugin.stopPullStream(id)
    void StreamPlugin.releasePuller(id)
  }
}
