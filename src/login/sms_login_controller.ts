import { UserManager } from '../app/session/user_manager'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { LoginNetManager, type PhoneCodeReply } from '../net/account/login_net_manager'
import type { ServiceReply } from '../net/service_reply'
import { shared } from '../platform/shared'
import { openMain } from './open_main'
import { PhoneLoginController } from './phone_login_controller'

/** Logs in with a phone number and the code sent to it. */
export class SmsLoginController extends PhoneLoginController {
  protected async sendCode(): Promise<ServiceReply<PhoneCodeReply>> {
    const reply = await LoginNetManager.sendPhoneCode(`86${this.phone}`)
    if (!reply.accepted && !reply.answered) return { ...reply, text: '获取验证码失败' }
    AnalyticsTracker.trackAction({ eid: 'login_auth_phone', errcode: reply.accepted ? 0 : reply.code })
    return reply
  }

  login = this.once(async wait => {
    const { context, phone, code } = this
    const enter = () => openMain(context, '===== 登录成功 跳转主页 =====')
    const codeId = await wait(this.loadCodeId())
    const result = await wait(shared(UserManager).loginByPhone(context, `86${phone}`, codeId, code, enter))
    if (!result.success) this.say(result.message)
  })

  readonly submit = this.login
}
