import { LayerState, layer } from '../../live/layer'
import { type GiftMessage, type ItemTakers, isBubbleGift } from '../../live/room_messages'
import { EffectQueue } from './effect_queue'
import { PlayingEffect } from './playing_effect'

/** So many of one gift are a figure that its pictures make. */
const GREAT_NUMBERS = [188, 520, 1314]

/** Gifts that come in great numbers, one after another. They hold up no film, and no film holds them up. */
class GreatNumbersState extends LayerState {
  readonly queue = new EffectQueue(this)

  override readonly items: ItemTakers = { gift: message => this.add(message) }

  protected override start(): void {
    this.queue.begin()
  }

  add(message: GiftMessage): void {
    const { gift, gift_num, sender } = message
    if (!isBubbleGift(message) || !GREAT_NUMBERS.includes(gift_num ?? 0)) return
    const make = async () =>
      new (await import('./room_svga_effect')).RoomSvgaEffect(this.queue, gift_num ?? 0, gift?.gift_img)
    this.queue.add(make, { matters: sender?.id === this.room.ownUid })
  }
}

export const greatNumbersLayer = layer(GreatNumbersState, {
  overlay: ({ state }) => <PlayingEffect queue={state.queue} />,
})
