import { computed, observable, observableRef } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { charactersOf } from '../../base/utils/common_util'
import { present } from '../../models/record'
import { ChatNetManager } from '../../net/live/chat_net_manager'
import type { ChatTypeEntry } from '../../net/live/room_config'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { nativeLogInfo } from '../../platform/log'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import type { LiveRoom } from '../live_room'
import { BarrageType, barrageKinds, kindOf } from './barrage_type'
import { type ChatDraft, ChatInputMemory, type Mention } from './chat_input_memory'
import type { SentLine } from './chat_sender'

export interface ChatInputOptions {
  room: LiveRoom
  /** Whom the text answers. */
  mention?: Mention
  onSend: (line: SentLine) => void
  /** The viewer wants to speak as close friends do, and is none. */
  onFriendsOnly: () => void
}

const PUBLIC_LIMIT = 400
const BARRAGE_LIMIT = 15

/** How a text begins that mentions somebody. */
const mentionOf = ({ nick }: Mention) => `@${nick} `

/** The chat input over a live room. It closes with each line that it sends. */
export class ChatInputState extends PageState {
  @observable accessor text: string
  @observable accessor selected: BarrageType = BarrageType.publicChat
  /** Null until the service has said it. */
  @observable accessor isHoneyFriend: boolean | null = null
  @observableRef accessor phrases: readonly string[]
  @observableRef accessor chatTypes: readonly ChatTypeEntry[]
  readonly #memory = usersOwn(ChatInputMemory)
  #draft: ChatDraft

  constructor(
    parent: PageState | PageContext,
    readonly options: ChatInputOptions,
  ) {
    super(parent)
    const { mention, room } = options
    const { liveId } = room
    const memory = this.#memory
    this.phrases = memory.phrases
    this.chatTypes = memory.chatTypes
    if (memory.lastLiveId === liveId) this.selected = memory.lastBarrageType
    else Object.assign(memory, { lastLiveId: liveId, lastBarrageType: this.selected })
    this.#draft = mention ? { text: mentionOf(mention), mention, liveId } : memory.unsentIn(liveId)
    this.text = this.#draft.text
  }

  protected override start(): void {
    nativeLogInfo('RoomPage Chat BottomInputDialogWidget initState')
    void this.#loadPhrases()
    void this.#loadChatTypes()
    void this.#loadRelation()
  }

  protected override release(): void {
    nativeLogInfo('RoomPage Chat BottomInputDialogWidget dispose')
  }

  #loadPhrases = this.once(async wait => {
    if (this.phrases.length > 0) return
    const reply = await wait(ChatNetManager.loadChatConfig(this.context))
    if (!reply.accepted) return
    this.phrases = [...new Set(present(reply.record.data?.quick_chat_phrase))].filter(Boolean)
    this.#memory.phrases = this.phrases
  })

  #loadChatTypes = this.once(async wait => {
    if (this.chatTypes.length > 0) return
    const reply = await wait(ChatNetManager.loadChatTypes(this.context))
    if (!reply.accepted) return
    this.chatTypes = present(reply.record.chatTypeList)
    this.#memory.chatTypes = this.chatTypes
  })

  #loadRelation = this.once(async wait => {
    const { hostUid, ownUid, isHost } = this.options.room
    if (isHost || !hostUid) return
    this.isHoneyFriend = await wait(HoneyFriendManager.queryIsHoneyFriend(hostUid, ownUid, this.context))
  })

  /** Nobody is their own close friend. */
  get types(): readonly BarrageType[] {
    const all = barrageKinds.map((_, type) => type as BarrageType)
    return this.options.room.isHost ? all.filter(type => type !== BarrageType.honeyBarrage) : all
  }

  @computed get placeholder(): string {
    return this.chatTypes.find(({ id }) => id === this.selected)?.comment || '和大家说点什么'
  }

  /** Holds for what is typed from now on: a longer text stays when the kind changes. */
  get maxLength(): number {
    return this.selected === BarrageType.publicChat ? PUBLIC_LIMIT : BARRAGE_LIMIT
  }

  /** How much of a paid message is written; empty for the public chat. */
  get counter(): string {
    if (this.selected === BarrageType.publicChat) return ''
    const { length } = charactersOf(this.text)
    return `${length}/${Math.max(length, BARRAGE_LIMIT)}`
  }

  /** One alone is no choice. */
  get quickPhrases(): readonly string[] {
    return this.selected === BarrageType.publicChat && this.phrases.length > 1 ? this.phrases : []
  }

  /** One backspace takes a mention away whole. */
  changeText(text: string): void {
    const before = this.#draft
    const mention = before.mention ? mentionOf(before.mention) : ''
    const erased = text !== '' && text.length === mention.length - 1 && mention.includes(text)
    this.#draft = erased ? { text: '', liveId: before.liveId } : { ...before, text }
    this.text = this.#draft.text
    this.#memory.replace(before, this.#draft)
  }

  select(type: BarrageType): void {
    const { liveId, hostUid } = this.options.room
    const { clickEvent } = kindOf(type)
    if (clickEvent) AnalyticsTracker.trackClick({ eid: clickEvent, live_id: liveId, live_uid: hostUid })
    if (type === this.selected || !this.#mayUse(type)) return
    this.selected = type
    this.#memory.lastBarrageType = type
  }

  #mayUse(type: BarrageType): boolean {
    if (type !== BarrageType.honeyBarrage || this.isHoneyFriend !== false) return true
    this.close()
    this.options.onFriendsOnly()
    return false
  }

  /** The keyboard's send key. On an empty text it closes the input. */
  submit(): void {
    if (this.text) this.send()
    else this.close()
  }

  /** Nothing trims the text: blanks can be meant. */
  send(): void {
    if (!this.context.mounted || !this.text || !this.#mayUse(this.selected)) return
    AnalyticsTracker.trackClick({
      eid: 'live_msg_send',
      msg_type: kindOf(this.selected).msgType,
      content: this.text,
      live_uid: this.options.room.hostUid,
    })
    this.#memory.replace(this.#draft, null)
    this.#finish(this.text)
  }

  /** What is half written waits in the input. */
  sendPhrase(phrase: string): void {
    if (!this.context.mounted) return
    const { liveId, hostUid } = this.options.room
    AnalyticsTracker.trackClick({ eid: 'live_quickchat_click', live_id: liveId, live_uid: hostUid })
    const { mention } = this.#draft
    this.#finish(mention ? `${mentionOf(mention)} ${phrase}` : phrase)
  }

  #finish(text: string): void {
    this.close()
    this.options.onSend({ ...this.#draft, text, type: this.selected })
  }

  close(): void {
    this.context.route.close()
  }
}
