import { LayerState, layer } from '../../live/layer'
import { type GiftMessage, type ItemTakers, isBubbleGift } from '../../live/room_messages'
import { nativeLogInfo } from '../../platform/log'
import { EffectQueue } from './effect_queue'
import { PlayingEffect } from './playing_effect'

/** So many of one gift fill the screen with its picture. */
const GREAT_NUMBERS = [188, 520, 1314]

/** Whether a gift fills the screen; null for a kind that this app does not know. */
function fillsScreen(message: GiftMessage): boolean | null {
  const { gift, gift_num } = message
  if (isBubbleGift(message)) return GREAT_NUMBERS.includes(gift_num ?? 0)
  return gift?.res_type === 3 || gift?.res_type === 4 ? !!gift.res_url : null
}

/** Gifts that fill the screen, one at a time. Other layers may put effects of their own into the queue. */
export class GiftEffectQueue extends LayerState {
  readonly queue = new EffectQueue(this)
  /** How many 3D films this room has had. */
  films3d = 0

  override readonly items: ItemTakers = { gift: message => this.add(message) }

  protected override start(): void {
    this.queue.begin()
  }

  add(message: GiftMessage): void {
    const fills = fillsScreen(message)
    if (fills === null) nativeLogInfo(`lorvan == receive unspported gift! ${message}`)
    if (!fills) return
    // Whoever gives something sees it, however many wait.
    const matters = message.sender?.id === this.room.ownUid
    this.queue.add(async () => (await import('./gift_effect')).giftEffect(this, message), { matters })
  }
}

export const giftEffectsLayer = layer(GiftEffectQueue, {
  overlay: ({ state }) => <PlayingEffect queue={state.queue} place="overlay" />,
  front: ({ state }) => <PlayingEffect queue={state.queue} place="front" />,
})
