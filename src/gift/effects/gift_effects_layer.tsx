import { LayerState, layer } from '../../live/layer'
import { type GiftMessage, type ItemTakers, isBubbleGift } from '../../live/room_messages'
import { loggable, nativeLogInfo } from '../../platform/log'
import { EffectQueue } from './effect_queue'
import { PlayingEffect } from './playing_effect'

/** Spine animations and 3D films. */
const FILMS = [3, 4]

/** Gifts with a film that fills the screen, one at a time. Other layers may put effects of their own into the queue. */
export class GiftEffectQueue extends LayerState {
  readonly queue = new EffectQueue(this)
  /** How many 3D films this room has had. */
  films3d = 0

  override readonly items: ItemTakers = { gift: message => this.add(message) }

  protected override start(): void {
    this.queue.begin()
  }

  add(message: GiftMessage): void {
    const { res_type, res_url } = message.gift ?? {}
    if (!FILMS.includes(res_type ?? 0)) {
      if (!isBubbleGift(message)) nativeLogInfo(`lorvan == receive unspported gift! ${loggable(message)}`)
      return
    }
    if (!res_url) return
    // Whoever gives something sees it, however many wait.
    const matters = message.sender?.id === this.room.ownUid
    this.queue.add(async () => (await import('./gift_effect')).giftEffect(this, message), { matters })
  }
}

export const giftEffectsLayer = layer(GiftEffectQueue, {
  front: ({ state }) => <PlayingEffect queue={state.queue} />,
})
