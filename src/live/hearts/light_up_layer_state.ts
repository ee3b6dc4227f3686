import { observable } from 'mobx'
import { scaleToScreenWidth } from '../../ui/screen_metrics'
import { LayerState } from '../layer'
import type { ItemTakers } from '../room_messages'
import type { HeartParticle } from './heart_path_painter'

/** The pictures of the hearts, by the colour that a like names. */
export const heartPictures = ['light_up_blue', 'light_up_green', 'light_up_red', 'light_up_yellow']

export const HEARTS_HEIGHT = 250
const SIZE = 25
/** More at once than these cannot be told apart. */
const MOST = 150
/** The room hears of one like in this time, however quickly the viewer taps. */
const SEND_EVERY = 1000

const below = (end: number) => Math.floor(Math.random() * end)

/** The likes of everyone in the room. */
export class LightUpLayerState extends LayerState {
  readonly hearts: HeartParticle[] = []
  /** The area of the hearts, in the designs as wide as this part of the screen. */
  readonly width = scaleToScreenWidth(0.36 * 375)
  /** Something is to be drawn. The view sets it back. */
  @observable accessor playing = false
  #lastSentAt = 0

  override readonly items: ItemTakers = { like: ({ id }) => this.onLike(id) }

  /** The viewer's own like is seen at once; the room sends it to the others only. */
  sendLike(): void {
    const colour = below(heartPictures.length)
    const now = Date.now()
    if (now - this.#lastSentAt >= SEND_EVERY) {
      const sys = this.room.hasLiked ? 0 : 1
      this.#lastSentAt = now
      this.room.hasLiked = true
      void this.room.say('c.lk', { liveid: this.room.liveId, id: colour, sys })
    }
    this.onLike(colour)
  }

  onLike(colour: number | null): void {
    if (colour === null || !heartPictures[colour] || this.hearts.length >= MOST) return
    this.hearts.push({ startMs: Date.now(), imageKey: colour, controlPoints: this.#path(), size: SIZE })
    this.playing = true
  }

  /** Up from the middle of the lower edge, swinging to one side. */
  #path(): HeartParticle['controlPoints'] {
    const centre = (this.width - SIZE) / 2
    const swing = below(Math.max(this.width, 2) / 2)
    const height = below(62)
    const drift = below(60)
    const toRight = below(2) !== 0
    const x = toRight ? swing : centre - swing
    return [
      { x: centre, y: HEARTS_HEIGHT },
      { x, y: HEARTS_HEIGHT / 3 + height },
      { x, y: HEARTS_HEIGHT / 6 + height },
      { x: toRight ? centre / 2 + drift : centre / 2 - drift, y: height },
    ]
  }
}
