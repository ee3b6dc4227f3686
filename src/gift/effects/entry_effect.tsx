import type { RoomSpecialEffectMessage } from '../../live/room_messages'
import { type MsgSpan, nameOf } from '../../models/user_info_model'
import { logBrokenFile } from '../../platform/asset'
import { MOST } from '../../platform/limits'
import { SvgaPlayer } from '../../platform/movies/svga_player'
import { SvgaView } from '../../platform/movies/svga_view'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { localImageUrl, scaledImageUrl } from '../../ui/pictures/image_url'
import { Effect, type EffectQueue } from './effect_queue'
import styles from './entry_effect.module.css'
import { drawEntryLine } from './entry_line'
import { openPicture } from './slot_picture'

/** In the movie's units. */
const PORTRAIT = 60

/** Somebody's way into the room: what they ride in, and beneath it a line with portrait, badges and name. */
export class EntryEffect extends Effect {
  readonly View = EntryEffectView
  readonly car = new SvgaPlayer()
  readonly arrival = new SvgaPlayer()

  constructor(
    queue: EffectQueue,
    private readonly message: RoomSpecialEffectMessage,
  ) {
    super(queue)
  }

  /** One of the two is enough. */
  override async fetch(): Promise<void> {
    const { car_effcet, go_effcet } = this.message
    const loaded = await Promise.all([this.#load(this.car, car_effcet), this.#load(this.arrival, go_effcet)])
    if (!loaded.includes(true)) throw new Error('The entrance has no animation')
    await this.#fillSlots()
  }

  /** What they ride in goes on after the line, unless somebody else comes. */
  async play(): Promise<void> {
    const [ride, arrival] = [this.car, this.arrival].map(player =>
      player.playOnce().then(() => player.clear()),
    )
    await arrival
    this.hadItsTime = true
    await ride
  }

  /** False when there is no animation, or it is missing or broken. */
  async #load(player: SvgaPlayer, url: string | null): Promise<boolean> {
    if (!url) return false
    this.own(() => player.clear())
    const files = CachedBytesLoader.forKey('effect/svga')
    const file = await files.file(url).catch(error => logBrokenFile(url, error))
    // Nobody would let go of what is opened after the end.
    if (!file || !this.alive) return false
    const loaded = await player.load(file, { name: url })
    if (!loaded && this.alive) files.forget(url)
    return loaded
  }

  /** Who comes; null when the message does not say. */
  get person(): MsgSpan | null {
    return this.message.paragraph?.find(span => span?.typ === 5) ?? null
  }

  async #portraitOf({ user }: MsgSpan): Promise<ImageBitmap | null> {
    const portrait = await openPicture(scaledImageUrl(user?.portrait, 50))
    return portrait ?? openPicture(localImageUrl('default_head'))
  }

  async #fillSlots(): Promise<void> {
    const { person, arrival } = this
    // However large a designer has drawn their places: what follows may be as long as the movie is wide.
    const room = Math.min(arrival.roomAt('content'), MOST.side)
    if (!person) return
    const [portrait, line] = await Promise.all([
      this.#portraitOf(person),
      room > 0 ? drawEntryLine(person, room) : null,
    ])
    if (portrait) {
      this.own(() => portrait.close())
      arrival.fillSlot('avatar', { picture: portrait, width: PORTRAIT, height: PORTRAIT })
    }
    if (line) arrival.fillSlot('content', { picture: line, width: line.width, height: line.height })
  }
}

function EntryEffectView({ effect }: { effect: EntryEffect }) {
  const name = nameOf(effect.person?.user)
  return (
    <>
      <SvgaView player={effect.car} className={styles.car} />
      <SvgaView player={effect.arrival} className={styles.arrival} label={`${name}进入直播间`} />
    </>
  )
}
