import { type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { PhoneBindStatusReply } from './phone_bind_status_reply'

const PURPOSES: string = import.meta.env.VITE_SMS_PURPOSES
const [bindPhone = 1, verifyCurrentPhone = 2, bindNewPhone = 3] = PURPOSES.split(',').map(Number)

/** What a code is wanted for. The service tells the purposes apart. */
export const SmsCodePurpose = { bindPhone, verifyCurrentPhone, bindNewPhone, securityVerify: 4 }

/** `sms_id` goes with the check of the code. */
export const SmsSendReply = record({ ...replyStatus, sms_id: text })
export type SmsSendReply = RecordOf<typeof SmsSendReply>

/** `token` allows a bound number to be changed. */
export const SmsCheckReply = record({ ...replyStatus, token: text })
export type SmsCheckReply = RecordOf<typeof SmsCheckReply>

/** No phone is bound: an answer, not a failure. */
const NOT_BOUND = 2013

/**
 * Codes by SMS and the bound phone. All numbers are national ones, of 11 digits. Only with a context can a request tell
 * that the session has expired.
 */
export class PhoneAccountNetManager {
  /** `token` from the check of the number that is bound now, where a new one takes its place. */
  static sendSmsCode(
    purpose: number,
    phone: string,
    { token = '', context }: { token?: string; context?: PageContext } = {},
  ): Promise<ServiceReply<SmsSendReply>> {
    const params = { phone: `86${phone}`, region: 'cn', action: purpose, token }
    return askService('post', 'USER_ACCOUNT_SMS_SEND', SmsSendReply, { params, context })
  }

  /** For the purposes that bind a phone, a passed check binds it. */
  static checkSmsCode(
    code: string,
    phone: string,
    smsId: string | null,
    context?: PageContext,
  ): Promise<ServiceReply<SmsCheckReply>> {
    const params = { phone: `86${phone}`, sms_id: smsId, code }
    return askService('post', 'USER_ACCOUNT_SMS_CHECK', SmsCheckReply, { params, context })
  }

  /** `action` is 1 on the account pages. */
  static async loadPhoneBindStatus({
    action = 0,
    context,
  }: {
    action?: number
    context?: PageContext
  } = {}): Promise<ServiceReply<PhoneBindStatusReply>> {
    const request = { params: { action }, accepts: [0, NOT_BOUND], context }
    const reply = await askService('get', 'USER_PHONE_IS_BIND', PhoneBindStatusReply, request)
    const isTold = reply.accepted || reply.message || !reply.text
    return isTold ? reply : { ...reply, text: '网络似乎开小差了~' }
  }
}
