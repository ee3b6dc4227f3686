import { SvgaPlayer } from '../../platform/movies/svga_player'
import { SvgaView } from '../../platform/movies/svga_view'
import { Effect, type EffectQueue } from './effect_queue'
import styles from './gift_effects.module.css'
import { openPicture } from './slot_picture'

/** The slot takes pictures of any size; larger than this they only cost time, being drawn dozens of times a frame. */
const PICTURE = 100

/** A great number of a gift: its pictures fly together to the figures 188, 520 or 1314. */
export class RoomSvgaEffect extends Effect {
  readonly View = RoomSvgaEffectWidget
  readonly player = new SvgaPlayer()

  constructor(
    queue: EffectQueue,
    readonly count: number,
    private readonly giftPicture: string | null | undefined,
  ) {
    super(queue)
  }

  override async fetch(): Promise<void> {
    this.own(() => this.player.clear())
    const [loaded, picture] = await Promise.all([
      this.player.load(`/assets/svga/${this.count}.svga`),
      openPicture(this.giftPicture, { resizeWidth: PICTURE }),
    ])
    if (picture) {
      this.own(() => picture.close())
      this.player.fillSlot('gift1', { picture })
    }
    if (!loaded) throw new Error(`Cannot load the figures of ${this.count}`)
  }

  play(): Promise<unknown> {
    return this.player.playOnce()
  }
}

function RoomSvgaEffectWidget({ effect }: { effect: RoomSvgaEffect }) {
  return <SvgaView player={effect.player} className={styles.figures} label={`礼物 ${effect.count}`} />
}
