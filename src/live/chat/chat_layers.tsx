import { observable } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { logInfo } from '../../platform/log'
import { lazyView } from '../../platform/pages/lazy_view'
import { bottomPopupRoute } from '../../platform/pages/route'
import { showToast } from '../../ui/dialogs/toast'
import { LayerState, layer } from '../layer'
import type { EventTakers, ItemTakers, RoomSpecialEffectMessage } from '../room_messages'
import { RoomBottomChatBar } from './chat_bar'
import type { ChatInputOptions } from './chat_input_state'
import styles from './chat_layers.module.css'
import { RoomChatList } from './chat_list'
import { RoomChatListState } from './chat_list_state'
import { ChatSender, type SentLine } from './chat_sender'
import { showHoneyFriendBarrageDialog } from './honey_friend_barrage_dialog'

const ChatInput = lazyView(async () => (await import('./chat_input')).BottomInputDialogWidget)

/** After the room's first picture, and before anybody writes. */
const PRELOAD = 1000

export class ChatState extends LayerState {
  readonly list = new RoomChatListState(this, this.room)

  protected override start(): void {
    this.list.begin()
  }

  override readonly events: EventTakers = {
    'c.ch': ({ b, c }) => {
      const error = b?.err ?? 0
      const line = this.room.layer(ChatEntryState)?.sender.takeAnswer(error)
      this.list.handleAnswer(error, c, line?.type)
    },
  }

  override readonly items: ItemTakers = {
    like: like => {
      if (like.sys === 1) this.list.addItem(like)
    },
  }

  override others(line: RoomSpecialEffectMessage): void {
    this.list.addItem(line)
  }

  get raised(): boolean {
    return this.room.layer(ChatEntryState)?.inputOpen ?? false
  }
}

/** What is said in the room. */
export const chatLayer = layer(ChatState, {
  overlay: ({ state }) => <RoomChatList state={state.list} raised={state.raised} />,
})

export class ChatEntryState extends LayerState {
  readonly sender = new ChatSender(this, this.room)
  @observable accessor inputOpen = false

  protected override start(): void {
    this.sender.begin()
    this.after(PRELOAD, () => ChatInput.preload().catch(() => {}))
    this.on(AppEventBus, SelectItemChatEvent, mention => {
      logInfo('RoomPage Chat SelectItemChatEvent.')
      this.openInput({ mention })
    })
  }

  openInput(options: Pick<ChatInputOptions, 'mention'> = {}): void {
    const onSend = (line: SentLine) => void this.#send(line)
    const onFriendsOnly = () => this.closeAtEnd(showHoneyFriendBarrageDialog(this.room))
    const props = { ...options, room: this.room, onSend, onFriendsOnly }
    const build = () => <ChatInput {...props} />
    const input = this.context.openOver(bottomPopupRoute({ build, duration: 200, barrierDismissible: false }))
    if (!input) return
    this.inputOpen = true
    // What is written for a room that ends stays for the next one.
    this.closeAtEnd(input)
    void input.closed.then(() => {
      this.inputOpen = false
    })
  }

  /** A line that did not get out comes back into the input. */
  async #send(line: SentLine): Promise<void> {
    if (await this.sender.sendChat(line)) return
    showToast('发送失败，请稍后再试', this.context)
    if (this.alive && this.context.isInFront) this.openInput()
  }
}

/** Where the user joins in. */
export const chatEntryLayer = layer(ChatEntryState, {
  overlay: ({ state }) => (
    <div className={styles.entry}>
      <RoomBottomChatBar isOwnRoom={state.room.isOwn} onTap={() => state.openInput()} />
    </div>
  ),
})
