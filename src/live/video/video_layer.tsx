import { observable } from 'mobx'
import { nativeLogInfo } from '../../platform/log'
import { LayerState, layer } from '../layer'
import { OwnPicture } from './own_picture'
import { StreamPlayer } from './stream_player'
import { StreamPlayerState } from './stream_player_state'

/** The cover goes by itself when a stream that plays tells of no picture. */
const COVER_TIMEOUT = 10_000
const COVER_DELAY = 100

/** The room's own picture. */
export class RoomVideoState extends LayerState {
  readonly player = new StreamPlayerState(this, () => this.#showPicture(COVER_DELAY))
  /** There is something to see, so the room's cover can go. */
  @observable accessor hasPicture = false
  #startedAt = 0

  protected override start(): void {
    this.#startedAt = Date.now()
    this.player.begin()
    nativeLogInfo(`lorvan == RoomPage pull :${this.room.stream}`)
    // Once the host plays it. It may never say so, nor tell of a picture.
    void this.player.pull(this.room.stream).then(() => this.#showPicture(COVER_TIMEOUT))
    this.after(COVER_TIMEOUT, () => this.player.failing || this.#showPicture(0))
  }

  #showPicture(delay: number): void {
    if (this.hasPicture) return
    const now = Date.now()
    const [coast, total] = [now - this.#startedAt, now - this.room.openedAt]
    if (delay === COVER_DELAY) nativeLogInfo(`lorvan == enterRoom coast:${coast},totalCoast:${total}`)
    this.after(delay, () => {
      this.hasPicture = true
    })
  }
}

export const videoLayer = layer(
  RoomVideoState,
  {
    video: ({ state }) => (
      <OwnPicture room={state.room}>
        <StreamPlayer state={state.player} />
      </OwnPicture>
    ),
  },
  { early: true },
)
