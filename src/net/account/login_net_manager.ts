import { type JsonObject, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'
import { UserInfoResponse } from '../../models/user_info_model'
import { loggable, logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply, tells } from '../service_reply'
import { isValidLogin, LoginReply } from './login_reply'

/** The answer to the request for a login code. */
export const PhoneCodeReply = record({ ...replyStatus, request_id: text })
export type PhoneCodeReply = RecordOf<typeof PhoneCodeReply>

/** The requests with which a user logs in. A login is accepted when it brings a user id and a session. */
export class LoginNetManager {
  /** Sends a code by SMS. `phone` with its prefix "86". The answer's "request_id" goes with the login. */
  static sendPhoneCode(phone: string): Promise<ServiceReply<PhoneCodeReply>> {
    const params = { region: 'cn', phone }
    return askService('post', 'USER_ACCOUNT_PHONECODE', PhoneCodeReply, {
      params,
      accepts: tells('request_id'),
    })
  }

  static phoneLogin(
    requestId: string | null,
    phone: string,
    code: string,
  ): Promise<ServiceReply<LoginReply>> {
    return logIn('USER_ACCOUNT_PHONELOGIN', { request_id: requestId, phone, code })
  }

  /** `token` from the carrier's authorisation. */
  static oneKeyLogin(token: string): Promise<ServiceReply<LoginReply>> {
    return logIn('USER_ACCOUNT_PHONEOAUTH', { platform: 'jiguang', access_token: token })
  }

  static wechatLogin(code: string): Promise<ServiceReply<LoginReply>> {
    return logIn('USER_ACCOUNT_CODELOGIN', { platform: 'weixin', code })
  }

  static appleLogin(code: string): Promise<ServiceReply<LoginReply>> {
    return logIn('USER_ACCOUNT_CODELOGIN', { platform: 'apple', code })
  }

  static qqLogin(openId: string, token: string): Promise<ServiceReply<LoginReply>> {
    return logIn('USER_ACCOUNT_LOGINS', { platform: 'qq', openid: openId, access_token: token })
  }

  /** The profile of the user who has just logged in. */
  static fetchUserInfo(uid: number, context: PageContext): Promise<ServiceReply<UserInfoResponse>> {
    return askService('get', 'USER_INFO', UserInfoResponse, { params: { id: uid }, context })
  }
}

async function logIn(key: string, params: JsonObject): Promise<ServiceReply<LoginReply>> {
  const reply = await askService('post', key, LoginReply, { params, accepts: isValidLogin })
  const answer = reply.accepted ? reply.record : { dm_error: reply.code, error_msg: reply.message }
  logInfo(`lorvan == ${key} ${loggable(answer)}`)
  return reply
}
