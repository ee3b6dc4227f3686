import { observable } from 'mobx'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import {
  PhoneAccountNetManager,
  SmsCodePurpose,
  type SmsSendReply,
} from '../../net/account/phone_account_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { CODE_LENGTH, PHONE_LENGTH, proof, SmsFormState } from '../../ui/controls/sms_form_state'

/** What the service counts as done after this step. */
const PHONE_STEP = 1

/** The first step of the way to be a broadcaster: a phone that is at hand. */
export class AnchorApplyPhoneStepState extends SmsFormState {
  /** The number that needs no other code: one is good once, but the application may fail after it. */
  @observable accessor #proven = ''

  constructor(
    parent: PageState | PageContext,
    readonly onNext?: () => void,
  ) {
    super(parent, {
      fitsPhone: phone => phone.length === PHONE_LENGTH,
      fitsForm: (phone, code) => phone.length === PHONE_LENGTH && code.length === CODE_LENGTH,
      idleLabel: '获取验证码',
      countingLabel: seconds => `获取验证码 (${seconds}s)`,
      seconds: 60,
      countsFromTap: true,
    })
  }

  protected override start(): void {
    super.start()
    const { mobile, step } = usersOwn(AnchorApplyStore).record
    if (mobile) this.#lock(mobile)
    if (mobile && (step ?? 0) >= PHONE_STEP) this.#proven = mobile
    void this.loadBoundPhone()
  }

  /** The account's own phone is the one that counts. */
  readonly loadBoundPhone = this.once(async wait => {
    const reply = await wait(PhoneAccountNetManager.loadPhoneBindStatus({ context: this.context }))
    if (!reply.accepted) return this.say(reply.text)
    const { bind, phone } = reply.record
    if (bind && phone) this.#lock(phone)
    else this.phoneLocked = false
  })

  #lock(phone: string): void {
    this.phone = phone
    this.phoneLocked = true
  }

  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    const { phone, context } = this
    return PhoneAccountNetManager.sendSmsCode(SmsCodePurpose.securityVerify, phone, { context })
  }

  get isProven(): boolean {
    return this.phone !== '' && this.phone === this.#proven
  }

  override get isComplete(): boolean {
    return this.isProven || super.isComplete
  }

  readonly submit = this.once(async wait => {
    if (!this.isComplete) return
    const reply = await wait(this.#apply())
    if (reply.accepted) this.onNext?.()
    else this.say(reply.text)
  })

  /** Goes on when the page has gone: the code is used up. */
  async #apply(): Promise<ServiceReply<unknown>> {
    const { phone, context } = this
    const store = usersOwn(AnchorApplyStore)
    if (!this.isProven) {
      const check = await this.spendCode(({ code, id }) =>
        proof(() => PhoneAccountNetManager.checkSmsCode(code, phone, id, context)),
      )
      if (!check.accepted) return check
      this.#proven = phone
      this.code = ''
    }
    return store.submit(context, PHONE_STEP, { mobile: phone }, { mobile: phone })
  }
}
