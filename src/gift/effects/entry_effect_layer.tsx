/*
 * Takes the room's entrance messages, queues an effect for each that names an animation, and
 * places whatever plays above the chat. The state owns the queue and starts it with the layer; the
 * area reads the room's layout to find its distance from the bottom.
 */
import { ChatState } from '../../live/chat/chat_layers'
import { entrancePlace, topOfOwnPanels } from '../../live/distances'
import { PanelsState } from '../../live/doors'
import { LayerState, layer } from '../../live/layer'
import type { ItemTakers, RoomSpecialEffectMessage } from '../../live/room_messages'
import { GiftPanelState } from '../panel/gift_panel_layer'
import { giftPanelHeight } from '../panel/panel_size'
import { EffectQueue } from './effect_queue'
import styles from './entry_effect.module.css'
import { PlayingEffect } from './playing_effect'

/** People who enter with a flourish, one after another. */
class EntryEffectState extends LayerState {
  readonly queue = new EffectQueue(this)

  override readonly items: ItemTakers = { pub_spe_effects: message => this.add(message) }

  protected override start(): void {
    this.queue.begin()
  }

  /** The chat has risen above its input, or the gift panel lies there. */
  get covered(): boolean {
    const { room } = this
    return !!room.layer(ChatState)?.raised || !!room.layer(GiftPanelState)?.isOpen
  }

  add(message: RoomSpecialEffectMessage): void {
    // With neither animation the fetch would only fail, after taking a place in the queue.
    if (!message.car_effcet && !message.go_effcet) return
    // The import runs when the queue makes the effect, so messages it turns away load no code.
    this.queue.add(async () => new (await import('./entry_effect')).EntryEffect(this.queue, message))
  }
}

/** Above the chat; of two linked videos it mostly crosses the lower part. */
function EntryEffectArea({ state }: { state: EntryEffectState }) {
  const { room } = state
  const { isOwn, sharesScreen: isLinked } = room
  const coversChat = room.layer(PanelsState)?.coversChat ?? false
  const alone = isOwn ? topOfOwnPanels({ isLinked, coversChat }) - 26 : giftPanelHeight() - 60
  // With a gift panel height of 400, alone is 340 in somebody else's room. If entrancePlace gives
  // 300, linked is 340 while the chat is covered and 300 otherwise.
  const linked = Math.max(entrancePlace(room), coversChat ? alone : 0)
  const place = { left: isOwn ? 34 : 0, bottom: isLinked ? linked : alone }
  // Undefined leaves data-covered out; false would be written as the text "false" and still match
  // a selector for the bare attribute.
  return (
    <div className={styles.area} style={place} data-covered={state.covered || undefined}>
      <PlayingEffect queue={state.queue} />
    </div>
  )
}

export const entryEffectLayer = layer(EntryEffectState, { overlay: EntryEffectArea })
