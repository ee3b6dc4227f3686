import { phoneBinding } from '../app/session/phone_binding'
import {
  PhoneAccountNetManager,
  SmsCodePurpose,
  type SmsSendReply,
} from '../net/account/phone_account_net_manager'
import type { ServiceReply } from '../net/service_reply'
import { openMain } from './open_main'
import { PhoneLoginController } from './phone_login_controller'

/** Binds a phone number to the account that has just logged in. */
export class LoginBindPhoneController extends PhoneLoginController {
  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    return PhoneAccountNetManager.sendSmsCode(SmsCodePurpose.bindPhone, this.phone)
  }

  bind = this.once(async wait => {
    const reply = await wait(this.spendCode(typed => phoneBinding(typed, this.context)))
    if (!reply.accepted) return this.say(reply.text)
    openMain(this.context, '===== 绑定成功 跳转主页 =====')
  })

  readonly submit = this.bind
}
