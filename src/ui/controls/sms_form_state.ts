import { computed, observable, observableRef, reaction } from 'mobx'
import { digitsIn } from '../../base/utils/common_util'
import { type Change, Changes } from '../../net/changes'
import { askPatiently, ONCE_MORE, type ServiceReply } from '../../net/service_reply'
import { isNetworkConnected } from '../../platform/host/connectivity'
import type { Action } from '../../platform/lifetime'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { UsersOwn, usersOwn } from '../../platform/shared'
import { alternateToastPosition, showToast, type ToastPosition } from '../dialogs/toast'

/** In which the forms that ask for an SMS code differ. */
export interface SmsFormSettings {
  /** The number to prove, where the form does not ask for one. */
  boundPhone?: string
  /** Whether a code may be sent to this number. */
  fitsPhone: (phone: string) => boolean
  /** What a tap on the code button says of one that does not fit; nothing without it. */
  misfitText?: string
  /** Whether the form is complete. It only lights the submit button where the service is to judge. */
  fitsForm: (phone: string, code: string) => boolean
  /** The code button's label: at rest, and while it counts. */
  idleLabel: string
  countingLabel: (seconds: number) => string
  /** The number that the countdown shows first. */
  seconds: number
  /** Whether it begins at the tap, not with the answer. A code that was not sent can be asked for again at once. */
  countsFromTap: boolean
  /** Whether it goes on when the code has passed. */
  countsOn?: boolean
  /** Where the form's outcomes are told, if not near the lower edge. */
  toastPosition?: ToastPosition
}

export const PHONE_LENGTH = 11
export const CODE_LENGTH = 6

interface SentCode {
  phone: string
  /** Under which the service checks it. */
  id: string | null
  /** When the next one may be asked for, by the phone's clock. */
  nextAt: number
}

/** What the user hands in. */
export interface TypedCode {
  phone: string
  code: string
  /** Under which the service checks it; null before one was sent. */
  id: string | null
}

/** The last code of each form: whoever comes back to one finds its countdown, and can use the code that came. */
class SentCodes extends UsersOwn {
  @observableRef accessor ofForms: ReadonlyMap<unknown, SentCode> = new Map()
  /** The numbers to which a code is on its way, with the service's answer. */
  @observableRef accessor asked: ReadonlyMap<unknown, { phone: string; answer: Promise<unknown> }> = new Map()
}

/** The services name the id of a code differently. */
type SentCodeReply = { sms_id: string | null } | { request_id: string | null }

/** A phone number, the code that is sent to it, and the button that sends it and then counts down. */
export abstract class SmsFormState extends PageState {
  @observable accessor phone: string
  /** The form shows the number, but does not ask for it. */
  @observable accessor phoneLocked: boolean
  @observable accessor code = ''
  /** Until the next code may be asked for; 0 while no countdown runs. */
  @observable accessor secondsLeft = 0
  /** How many codes this form has had sent: with each the keyboard is for the code. */
  @observable accessor sentCount = 0
  #codeId: string | null = null
  #stopTimer = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly settings: SmsFormSettings,
  ) {
    super(parent)
    this.phone = settings.boundPhone ?? ''
    this.phoneLocked = settings.boundPhone !== undefined
  }

  protected override start(): void {
    this.stayWhile(() => this.code !== '' || (!this.phoneLocked && this.phone !== ''))
    this.own(reaction(() => this.#sentCode, this.#takeUp, { fireImmediately: true }))
  }

  /** Asks the service for a code. */
  protected abstract sendCode(): Promise<ServiceReply<SentCodeReply>>

  /** Hands the code in. */
  abstract readonly submit: Action<[]>

  /** A `submit` that waits for a whole form, and says why a code was refused. */
  protected handIn<Sent, Found = never>(
    changeBy: (code: TypedCode) => Change<Sent, Found>,
    onAccepted: (record: Sent | Found) => void = () => {},
  ): Action<[]> {
    return this.once(async wait => {
      if (!this.isComplete) return
      const reply = await wait(this.spendCode(changeBy))
      if (reply.accepted) onAccepted(reply.record)
      else this.say(reply.text)
    })
  }

  /** Sends what a code is good for. Nobody has to wait for the next one when it has passed. */
  protected async spendCode<Sent, Found = never>(
    changeBy: (code: TypedCode) => Change<Sent, Found>,
  ): Promise<ServiceReply<Sent | Found>> {
    const changes = usersOwn(Changes)
    const codes = usersOwn(SentCodes)
    const { phone, code } = this
    const reply = await changes.send(changeBy({ phone, code, id: await this.loadCodeId() }))
    if (reply.accepted && !this.settings.countsOn) {
      codes.ofForms = new Map([...codes.ofForms].filter(([form]) => form !== this.constructor))
      this.#stopCountdown()
    }
    return reply
  }

  /** The SMS may come before the answer that tells its id. */
  protected async loadCodeId(): Promise<string | null> {
    await this.#asked?.answer
    return this.#codeId
  }

  protected say(text: string | null | undefined): void {
    showToast(text, this.context, this.settings.toastPosition ?? alternateToastPosition)
  }

  @computed get canRequestCode(): boolean {
    return this.secondsLeft === 0 && !this.isSending && this.settings.fitsPhone(this.phone)
  }

  /** Also when it was asked for before the user left the form and came back. */
  get isSending(): boolean {
    return this.requestCode.busy || this.#asked !== undefined
  }

  get #asked() {
    const asked = usersOwn(SentCodes).asked.get(this.constructor)
    return asked?.phone === this.phone ? asked : undefined
  }

  @computed get isComplete(): boolean {
    return this.settings.fitsForm(this.phone, this.code)
  }

  @computed get codeButtonLabel(): string {
    const { idleLabel, countingLabel } = this.settings
    return this.secondsLeft > 0 ? countingLabel(this.secondsLeft) : idleLabel
  }

  requestCode = this.once(async wait => {
    // Not `canRequestCode`: this run is already busy.
    if (this.secondsLeft > 0 || this.#asked) return
    if (!this.settings.fitsPhone(this.phone)) {
      this.say(this.settings.misfitText)
      return
    }
    if (!(await wait(isNetworkConnected()))) {
      this.say('请检查网络设置')
      return
    }
    if (this.settings.countsFromTap) this.#countTo(this.#nextAt)
    const reply = await wait(this.#send())
    this.say(reply.accepted ? '验证码已发送' : reply.text)
    if (reply.accepted) this.sentCount += 1
    else this.#stopCountdown()
  })

  /** Keeps what came of it also when the user has left the form meanwhile. */
  async #send(): Promise<ServiceReply<SentCodeReply>> {
    const codes = usersOwn(SentCodes)
    const { phone } = this
    const tapped = this.#nextAt
    const answer = this.sendCode()
    codes.asked = new Map(codes.asked).set(this.constructor, { phone, answer })
    const reply = await answer
    codes.asked = new Map([...codes.asked].filter(([form]) => form !== this.constructor))
    if (!reply.accepted) return reply
    const id = 'sms_id' in reply.record ? (reply.record.sms_id ?? '') : reply.record.request_id
    const nextAt = this.settings.countsFromTap ? tapped : this.#nextAt
    codes.ofForms = new Map(codes.ofForms).set(this.constructor, { phone, id, nextAt })
    return reply
  }

  /** The last code, if it went to the number that is in the form. */
  get #sentCode(): SentCode | undefined {
    const sent = usersOwn(SentCodes).ofForms.get(this.constructor)
    return sent?.phone === this.phone ? sent : undefined
  }

  readonly #takeUp = (sent: SentCode | undefined): void => {
    if (!sent) return
    this.#codeId = sent.id
    if (sent.nextAt > Date.now()) this.#countTo(sent.nextAt)
  }

  get #nextAt(): number {
    return Date.now() + this.settings.seconds * 1000
  }

  #stopCountdown(): void {
    this.#stopTimer()
    this.secondsLeft = 0
  }

  #countTo(end: number): void {
    this.#stopCountdown()
    this.secondsLeft = Math.ceil((end - Date.now()) / 1000)
    this.#stopTimer = this.every(1000, () => {
      // By the clock as well: timers stop while the user reads the SMS in another app.
      const left = Math.min(this.secondsLeft - 1, Math.ceil((end - Date.now()) / 1000))
      if (left > 0) this.secondsLeft = left
      else this.#stopCountdown()
    })
  }
}

/** A code that only proves its phone. */
export function proof<T>(check: () => Promise<ServiceReply<T>>): Change<T, never> {
  return { about: 'proof', send: () => askPatiently(check, undefined, ONCE_MORE) }
}

/** The digits of what was typed, pasted or filled in; a national number without its "+86". */
export function phoneDigits(text: string): string {
  const digits = digitsIn(text)
  const national = digits.length > PHONE_LENGTH ? digits.replace(/^(?:00)?86/, '') : digits
  return national.slice(0, PHONE_LENGTH)
}

/** The code in what was typed, or in a whole pasted message. */
export function codeDigits(text: string): string {
  return (/\d{6}/.exec(text)?.[0] ?? digitsIn(text)).slice(0, CODE_LENGTH)
}
