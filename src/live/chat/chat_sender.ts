import { AppEventBus } from '../../base/app_event_bus'
import { PhoneBoundEvent } from '../../base/events'
import { PhoneAccountNetManager } from '../../net/account/phone_account_net_manager'
import type { PhoneRequiredActions } from '../../net/account/phone_bind_status_reply'
import { pause } from '../../platform/deferred'
import { logInfo } from '../../platform/log'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import type { LiveRoom } from '../live_room'
import { BarrageType, kindOf } from './barrage_type'
import { type ChatDraft, ChatInputMemory } from './chat_input_memory'
import { PHONE_NEEDED, showPhoneAuthPrompt } from './phone_auth_prompt'

/** The chat input closes first. */
const PROMPT_DELAY = 100
/** How long the room may take to answer a paid line that the host seems not to have taken. */
const ANSWER_TIME = 2000
/** A line that has got no answer by now gets none: the next one is for another line. */
const NO_ANSWER = 10_000
/** Lines that go out closer together than this have waited for the rules: nobody writes so fast. */
const TOGETHER = 1000
/** Nobody waits longer for rules. */
const RULES_TIME = 3000

/** A line on its way. */
export interface SentLine extends ChatDraft {
  type: BarrageType
}

/** Sends what the user writes in a room. Some kinds need a phone that is bound to the account. */
export class ChatSender extends PageState {
  /** Null until the service has told. */
  #phoneVerified: boolean | null = null
  #chatTypeRules: PhoneRequiredActions | null = null
  #loading: Promise<unknown> | null = null
  /** What the room has not answered, in that order, and when each went out. */
  readonly #unanswered = new Map<SentLine, number>()
  readonly #memory = usersOwn(ChatInputMemory)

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
  async sendChat(line: SentLine): Promise<boolean> {
    const { text, type, mention, liveId } = line
    // In their own live, broadcasters need a phone only to answer somebody.
    const isFree = this.room.isOwn && !mention
    const allowed = isFree || (await this.checkChatAllowed(type))
    // The viewer may have gone on to another room.
    if (!this.alive || !allowed) {
      this.#memory.takeBack(line)
      this.after(PROMPT_DELAY, () => this.#askForPhone())
      return true
    }
    logInfo(`RoomPage Chat onSendMsg c:${text} type:${type} artUid:${mention?.uid ?? 0} typeMsg:${!!mention}`)
    const params = { liveid: liveId, c: text, gift_barrage_type: type, ...(mention && { to: mention.uid }) }
    this.#unanswered.set(line, Date.now())
    if (await this.room.say('c.ch', params)) return true
    // Nobody pays twice because the host's word got lost.
    if (type !== BarrageType.publicChat && this.#unanswered.has(line)) await pause(ANSWER_TIME)
    if (!this.#unanswered.delete(line)) return true
    this.#memory.takeBack(line)
    return false
  }

  #askForPhone(): void {
    if (this.context.isInFront) this.closeAtEnd(showPhoneAuthPrompt(this.context))
    else showToast(PHONE_NEEDED, this.context)
  }

  /** The line that the room has answered, if it is known; a refused one comes back into the input. */
  takeAnswer(error: number): SentLine | undefined {
    const waiting = [...this.#unanswered].filter(([, sentAt]) => Date.now() - sentAt < NO_ANSWER)
    const newest = waiting.at(-1)?.[1] ?? 0
    // Some rooms answer only what they refuse: the lines before the newest were accepted.
    const [line] = waiting.find(([, sentAt]) => error === 0 || newest - sentAt < TOGETHER) ?? []
    if (!line) return
    this.#unanswered.delete(line)
    if (error !== 0) this.#memory.takeBack(line)
    return line
  }

  /** When the service doesn't tell its rules, everything may be sent. */
  async checkChatAllowed(type: BarrageType): Promise<boolean> {
    if (this.#phoneVerified === null) {
      this.#loading ??= Promise.race([this.#loadPhoneRules(), pause(RULES_TIME)])
      await this.#loading
    }
    return this.#phoneVerified !== false || this.#chatTypeRules?.[kindOf(type).phoneRule] !== 0
  }

  async #loadPhoneRules(): Promise<void> {
    const reply = await PhoneAccountNetManager.loadPhoneBindStatus()
    this.#loading = null
    if (!reply.accepted) return
    // It may have been bound meanwhile.
    this.#phoneVerified ||= reply.record.bind
    this.#chatTypeRules = reply.record.verify_phone_bind
  }
}
