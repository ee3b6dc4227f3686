import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent } from '../../base/events'
import { PhoneAccountNetManager } from '../../net/account/phone_account_net_manager'
import type { PhoneRequiredActions } from '../../net/account/phone_bind_status_reply'
import { pause } from '../../platform/deferred'
import { logInfo } from '../../platform/log'
import { PageState } from '../../platform/page_state'
import { usersOwn } from '../../platform/shared'
import type { LiveRoom } from '../live_room'
import { BarrageType, kindOf } from './barrage_type'
import { ChatInputMemory } from './chat_input_memory'
import { showPhoneAuthPrompt } from './phone_auth_prompt'

/** The chat input closes first. */
const PROMPT_DELAY = 100
/** How long the room may take to answer a paid line that the host seems not to have taken. */
const ANSWER_TIME = 2000

/** A line that the user has written. */
export interface ChatDraft {
  text: string
  type: BarrageType
  /** The user whom it mentions; 0 for none. */
  atUid: number
}

/** Sends what the user writes in a room. Some kinds need a phone that is bound to the account. */
export class ChatSender extends PageState {
  /** Null until the service has told. */
  #phoneVerified: boolean | null = null
  #chatTypeRules: PhoneRequiredActions | null = null
  #loading: Promise<void> | null = null
  /** The room answers each line, in their order. */
  #sent = 0
  #answered = 0

  constructor(
    parent: PageState,
    readonly room: LiveRoom,
  ) {
    super(parent)
  }

  protected override start(): void {
    this.on(AppEventBus, PhoneBoundEvent, () => {
      this.#phoneVerified = true
    })
  }

  /** False when the host has not taken the line. */
  async sendChat({ text, type, atUid }: ChatDraft): Promise<boolean> {
    const { liveId } = this.room
    // In their own live, broadcasters need a phone only to answer somebody.
    const isFree = this.room.isOwn && atUid === 0
    const allowed = isFree || (await this.checkChatAllowed(type))
    // The viewer may have gone on to another room.
    if (!this.alive) return true
    const memory = usersOwn(ChatInputMemory)
    Object.assign(memory, { lastText: text, lastType: type })
    if (!allowed) {
      memory.takeBackLastText()
      this.after(PROMPT_DELAY, () => this.closeAtEnd(showPhoneAuthPrompt(this.context)))
      return true
    }
    logInfo(`RoomPage Chat onSendMsg c:${text} type:${type} artUid:${atUid} typeMsg:${atUid > 0}`)
    const mention = atUid > 0 ? { to: atUid } : {}
    const number = ++this.#sent
    if (await this.room.say('c.ch', { liveid: liveId, c: text, gift_barrage_type: type, ...mention }))
      return true
    // Nobody pays twice because the host's word got lost.
    if (type !== BarrageType.publicChat && this.#answered < number) await pause(ANSWER_TIME)
    if (this.#answered >= number) return true
    this.#sent--
    return false
  }

  /** The room has answered a line. */
  handleAnswer(): void {
    this.#answered = Math.min(this.#answered + 1, this.#sent)
  }

  /** When the service doesn't tell its rules, everything may be sent. */
  async checkChatAllowed(type: BarrageType): Promise<boolean> {
    if (this.#phoneVerified === null) {
      this.#loading ??= this.#loadPhoneRules()
      await this.#loading
    }
    return this.#phoneVerified !== false || this.#chatTypeRules?.[kindOf(type).phoneRule] !== 0
  }

  async #loadPhoneRules(): Promise<void> {
    const reply = await PhoneAccountNetManager.loadPhoneBindStatus()
    this.#loading = null
    if (!reply.accepted) return
    this.#phoneVerified = reply.record.bind
    this.#chatTypeRules = reply.record.verify_phone_bind
  }
}
