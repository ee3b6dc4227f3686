import { UserManager } from '../app/session/user_manager'
import {
  PhoneAccountNetManager,
  SmsCodePurpose,
  type SmsSendReply,
} from '../net/account/phone_account_net_manager'
import type { ServiceReply } from '../net/service_reply'
import { shared } from '../platform/shared'
import { openMain } from './open_main'
import { PhoneLoginController } from './phone_login_controller'

/** Binds a phone number to the account that has just logged in. */
export class LoginBindPhoneController extends PhoneLoginController {
  protected sendCode(): Promise<ServiceReply<SmsSendReply>> {
    return PhoneAccountNetManager.sendSmsCode(SmsCodePurpose.bindPhone, this.phone)
  }

  bind = this.once(async wait => {
    const { code, phone } = this
    const codeId = await wait(this.loadCodeId())
    const reply = await wait(PhoneAccountNetManager.checkSmsCode(code, phone, codeId))
    if (!reply.accepted) {
      this.say(reply.text)
      return
    }
    void shared(UserManager).saveBindState()
    openMain(this.context, '===== 绑定成功 跳转主页 =====')
  })

  readonly submit = this.bind
}
