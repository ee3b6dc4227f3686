import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import type { JsonObject } from '../../models/record'
import { logInfo } from '../../platform/log'
import { RoomLayerState, roomLayer } from '../room_layer'
import { RoomBottomChatBar } from './chat_bar'
import { showChatInput } from './chat_input'
import type { ChatInputOptions } from './chat_input_state'
import styles from './chat_layers.module.css'
import { RoomChatList } from './chat_list'
import { RoomChatListState } from './chat_list_state'
import { ChatSender } from './chat_sender'

class ChatLayerState extends RoomLayerState {
  readonly list = new RoomChatListState(this, this.room)

  protected override start(): void {
    this.list.begin()
  }

  override readonly events = { 'c.ch': (answer: JsonObject) => this.list.handleAnswer(answer) }

  override others(item: JsonObject): void {
    this.list.addItem(item)
  }
}

/** What is said in the room. */
export const chatLayer = roomLayer({
  State: ChatLayerState,
  View: ({ state }) => <RoomChatList state={state.list} />,
})

class ChatEntryLayerState extends RoomLayerState {
  readonly sender = new ChatSender(this, this.room)

  protected override start(): void {
    this.sender.begin()
    this.on(AppEventBus, SelectItemChatEvent, mention => {
      logInfo('RoomPage Chat SelectItemChatEvent.')
      this.openInput(mention)
    })
  }

  openInput(mention?: ChatInputOptions['mention']): void {
    const { room, sender } = this
    const input = showChatInput(this.context, { room, mention, onSend: draft => void sender.sendChat(draft) })
    // What is written for a room that ends stays for the next one.
    const letGo = this.own(() => input?.close())
    void input?.closed.then(letGo)
  }
}

/** Where the viewer joins in. */
export const chatEntryLayer = roomLayer({
  State: ChatEntryLayerState,
  View: ({ state }) => (
    <div className={styles.entry}>
      <RoomBottomChatBar
        isOwnRoom={state.room.hostUid === state.room.ownUid}
        onTap={() => state.openInput()}
      />
    </div>
  ),
})
