import { LayerState, layer } from '../../live/layer'
import type { ItemTakers, RoomSpecialEffectMessage } from '../../live/room_messages'
import { EffectQueue } from './effect_queue'
import { PlayingEffect } from './playing_effect'

/** People who enter with a flourish, one after another. */
export class EntryEffectState extends LayerState {
  readonly queue = new EffectQueue(this)

  override readonly items: ItemTakers = { pub_spe_effects: message => this.add(message) }

  protected override start(): void {
    this.queue.begin()
  }

  add(message: RoomSpecialEffectMessage): void {
    if (!message.car_effcet && !message.go_effcet) return
    this.queue.add(async () => new (await import('./entry_effect')).EntryEffect(this.queue, message))
  }
}

export const entryEffectLayer = layer(EntryEffectState, {
  overlay: ({ state }) => <PlayingEffect queue={state.queue} place="overlay" />,
})
