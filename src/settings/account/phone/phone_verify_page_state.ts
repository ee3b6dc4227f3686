/*
 * Runs the form that checks a code sent to the phone already bound and, with the token that the
 * check returns, opens the page that binds another one. The phone is given from outside, so only
 * the code is judged here. This page closes its own route when PhoneBoundEvent comes, since there
 * is then nothing left to prove.
 */
import { when } from 'mobx'
import { AppRouter } from '../../../app/router/app_router'
import { AppEventBus } from '../../../base/app_event_bus'
import { PhoneBoundEvent } from '../../../base/events'
import {
  PhoneAccountNetManager,
  SmsCodePurpose,
  type SmsSendReply,
} from '../../../net/account/phone_account_net_manager'
import type { ServiceReply } from '../../../net/service_reply'
import type { PageContext, PageState } from '../../../platform/pages/page_state'
import { proof, SmsFormState } from '../../../ui/controls/sms_form_state'

/** Proves the bound phone, which allows another one to be bound. */
export class PhoneVerifyPageState extends SmsFormState {
  constructor(parent: PageState | PageContext, boundPhone: string) {
    super(parent, {
      boundPhone,
      fitsPhone: () => true,
      fitsForm: (_, code) => code !== '',
      idleLabel: '获取验证码',
      countingLabel: seconds => `${seconds}s`,
      seconds: 59,
      countsFromTap: false,
      countsOn: true,
    })
  }

  protected override start(): void {
    super.start()
    this.on(AppEventBus, PhoneBoundEvent, () => this.context.route.close())
  }

  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    const { phone, context } = this
    return PhoneAccountNetManager.sendSmsCode(SmsCodePurpose.verifyCurrentPhone, phone, { context })
  }

  readonly submit = this.handIn(
    ({ phone, code, id }) => proof(() => PhoneAccountNetManager.checkSmsCode(code, phone, id, this.context)),
    ({ token }) => {
      // It is used up: who comes back needs another one.
      this.code = ''
      // A reply without a token still opens the next page, with an empty changeToken.
      const goOn = () => AppRouter.openPage(this.context, 'bindPhone', { changeToken: token ?? '' })
      // `when` runs goOn once: at once if this page is in front, otherwise as soon as it is.
      this.own(when(() => this.context.isInFront, goOn))
    },
  )
}
