/*
 * Sets up the shared SMS form for binding a phone, be it the first one or a replacement. A
 * changeToken in the options makes the difference when a code is requested. submit hands what was
 * typed to phoneBinding, and the page closes on PhoneBoundEvent, also when another page caused it.
 */
import type { PageValues } from '../../../app/router/pages'
import { phoneBinding } from '../../../app/session/phone_binding'
import { AppEventBus } from '../../../base/app_event_bus'
import { PhoneBoundEvent } from '../../../base/events'
import {
  PhoneAccountNetManager,
  SmsCodePurpose,
  type SmsSendReply,
} from '../../../net/account/phone_account_net_manager'
import type { ServiceReply } from '../../../net/service_reply'
import type { PageContext, PageState } from '../../../platform/pages/page_state'
import { PHONE_LENGTH, SmsFormState } from '../../../ui/controls/sms_form_state'

/** Binds a phone to the account. Every page on the way to it closes when that is done. */
export class PhoneBindPageState extends SmsFormState {
  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['bindPhone'],
  ) {
    super(parent, {
      fitsPhone: phone => phone.length === PHONE_LENGTH,
      misfitText: '请输入11位手机号码',
      // Any code that is not empty will do, while the deletion page insists on the full length.
      fitsForm: (phone, code) => phone.length === PHONE_LENGTH && code !== '',
      idleLabel: '获取验证码',
      countingLabel: seconds => `(${seconds}s)`,
      seconds: 59,
      countsFromTap: false,
    })
  }

  protected override start(): void {
    super.start()
    this.on(AppEventBus, PhoneBoundEvent, () => this.context.route.close())
  }

  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    const { changeToken: token } = this.options
    // Only undefined means a first binding; an empty token would still count as a change.
    const purpose = token === undefined ? SmsCodePurpose.bindPhone : SmsCodePurpose.bindNewPhone
    return PhoneAccountNetManager.sendSmsCode(purpose, this.phone, { token, context: this.context })
  }

  readonly submit = this.handIn(typed => phoneBinding(typed, this.context))
}
