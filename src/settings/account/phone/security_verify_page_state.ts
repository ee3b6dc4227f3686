/*
 * Sends a code to a typed Chinese mobile number and has the live room service check it for the
 * current user. The submit leaves its outcome in verifyFailed, says it to the user, and closes the
 * page only when the code is accepted.
 */
import { observable } from 'mobx'
import { UserManager } from '../../../app/session/user_manager'
import { RoomManageNetManager, type SecurityCodeReply } from '../../../net/live/room_manage_net_manager'
import type { ServiceReply } from '../../../net/service_reply'
import type { PageContext, PageState } from '../../../platform/pages/page_state'
import { shared } from '../../../platform/shared'
import { proof, SmsFormState, type TypedCode } from '../../../ui/controls/sms_form_state'

/**
 * Eleven digits that begin with 1: 10000000000 fits, 8610000000000 does not, as the country code
 * is put in front only when a request is made.
 */
const MOBILE_NUMBER = /^1\d{10}$/

/** Shows a live room's service that somebody is at the phone. It binds nothing. */
export class SecurityVerifyPageState extends SmsFormState {
  @observable accessor verifyFailed = false

  constructor(parent: PageState | PageContext) {
    super(parent, {
      fitsPhone: phone => MOBILE_NUMBER.test(phone),
      misfitText: '请输入有效的手机号码',
      fitsForm: (phone, code) => phone !== '' && code !== '',
      idleLabel: '获取验证码',
      countingLabel: seconds => `(${seconds} s)`,
      seconds: 60,
      countsFromTap: false,
      // The sheet lies at the lower edge.
      toastPosition: 2,
    })
  }

  protected async sendCode(): Promise<ServiceReply<SecurityCodeReply>> {
    // The same 86 goes in front of the number when the code is checked; both requests must name
    // the same phone.
    const reply = await RoomManageNetManager.sendSmsCode(`86${this.phone}`)
    // A refusal without a message keeps its text. With code 12 and message "busy" the text becomes
    // "12 busy".
    if (reply.accepted || !reply.message) return reply
    return { ...reply, text: `${reply.code} ${reply.message}` }
  }

  readonly submit = this.once(async wait => {
    if (!this.isComplete) return
    // Without a logged-in user the check goes out with 0.
    const uid = shared(UserManager).currentUser?.id ?? 0
    const check = ({ phone, code, id }: TypedCode) =>
      proof(() => RoomManageNetManager.checkSmsCode(uid, id, `86${phone}`, code))
    const reply = await wait(this.spendCode(check))
    this.verifyFailed = !reply.accepted
    this.say(reply.accepted ? reply.record.error_msg : reply.text)
    if (reply.accepted) this.context.route.close()
  })
}
