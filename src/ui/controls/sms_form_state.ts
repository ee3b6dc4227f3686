import { computed, observable } from 'mobx'
import { digitsIn } from '../../base/utils/common_util'
import type { ServiceReply } from '../../net/service_reply'
import { isNetworkConnected } from '../../platform/connectivity'
import type { Action } from '../../platform/lifetime'
import { type PageContext, PageState } from '../../platform/page_state'
import { showToast } from '../dialogs/toast'

/** In which the forms that ask for an SMS code differ. */
export interface SmsFormSettings {
  /** The number to prove, where the form does not ask for one. */
  boundPhone?: string
  /** Whether a code may be sent to this number. */
  fitsPhone: (phone: string) => boolean
  /** Whether the form is complete. It only lights the submit button where the service is to judge. */
  fitsForm: (phone: string, code: string) => boolean
  /** The code button's label: at rest, and while it counts. */
  idleLabel: string
  countingLabel: (seconds: number) => string
  /** The number that the countdown shows first. */
  seconds: number
  /** Whether it begins at the tap, not with the answer. A code that was not sent can be asked for again at once. */
  countsFromTap: boolean
}

export const PHONE_LENGTH = 11
export const CODE_LENGTH = 6

/** A phone number, the code that is sent to it, and the button that sends it and then counts down. */
export abstract class SmsFormState extends PageState {
  @observable accessor phone: string
  @observable accessor code = ''
  /** Until the next code may be asked for; 0 while no countdown runs. */
  @observable accessor secondsLeft = 0
  #stopTimer = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly settings: SmsFormSettings,
  ) {
    super(parent)
    this.phone = settings.boundPhone ?? ''
  }

  /** Asks the service for a code and tells the user the outcome. */
  protected abstract sendCode(): Promise<ServiceReply<unknown>>

  /** Hands the code in. */
  abstract readonly submit: Action<[]>

  @computed get canRequestCode(): boolean {
    return this.secondsLeft === 0 && !this.requestCode.busy && this.settings.fitsPhone(this.phone)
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
    if (this.secondsLeft > 0 || !this.settings.fitsPhone(this.phone)) return
    if (!(await wait(isNetworkConnected()))) {
      showToast('请检查网络设置', this.context)
      return
    }
    const { countsFromTap } = this.settings
    if (countsFromTap) this.#startCountdown()
    const { accepted } = await wait(this.sendCode())
    if (!accepted) this.stopCountdown()
    else if (!countsFromTap) this.#startCountdown()
  })

  protected stopCountdown(): void {
    this.#stopTimer()
    this.secondsLeft = 0
  }

  #startCountdown(): void {
    this.stopCountdown()
    const end = Date.now() + this.settings.seconds * 1000
    this.secondsLeft = this.settings.seconds
    this.#stopTimer = this.every(1000, () => {
      // By the clock as well: timers stop while the user reads the SMS in another app.
      const left = Math.min(this.secondsLeft - 1, Math.ceil((end - Date.now()) / 1000))
      if (left > 0) this.secondsLeft = left
      else this.stopCountdown()
    })
  }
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
