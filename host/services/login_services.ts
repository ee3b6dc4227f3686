/*
 * Logs users in by SMS code, by phone credential or through another platform. Every way ends in
 * the same answer, a user id with a session token for it. A login by code needs the request id
 * that sending the code returned. Refused credentials throw before any account is looked up.
 */
import { Refusal } from '../refusal'
import { sessionToken } from '../session'
import { smsCode } from '../world/codes'
import { post, type ServiceRequest, type Services } from './service'

/** Sends a code to a phone; the message comes a moment later, as messages do. */
export function sendSms({ world, host }: ServiceRequest, phone: string): string {
  // The code is registered before the message is shown, so the id is valid as soon as the caller
  // has it.
  const id = world.codes.send(phone)
  // The answer does not wait for this: the notice appears after 0.6 seconds, or after 20 when the
  // 'late' trouble is set.
  setTimeout(
    () => host.screens.notice('短信', `【星澜直播】验证码 ${smsCode}，5 分钟内有效，请勿告诉他人。`),
    world.codes.troubles.has('late') ? 20_000 : 600,
  )
  return id
}

const loggedIn = (uid: number) => ({ uid, session: sessionToken(uid) })

/** Credentials are what the host's own login screens gave out. */
const credential = (text: string, start: string) => {
  // Checks the start and returns the rest: 'sim-123' with the start 'sim-' gives '123', which the
  // phone login uses as the number.
  if (!text.startsWith(start)) throw new Refusal('授权已失效，请重新登录')
  return text.slice(start.length)
}

export const loginServices: Services = {
  USER_ACCOUNT_PHONECODE: post(request => ({ request_id: sendSms(request, request.params.text('phone')) })),

  USER_ACCOUNT_PHONELOGIN: post(({ world, params }) => {
    // The account is looked up by what the check returns, not by the phone field of the request.
    const number = world.codes.check(params.text('request_id'), params.text('code'), params.text('phone'))
    return loggedIn(world.accounts.userOfPhone(number))
  }),

  USER_ACCOUNT_PHONEOAUTH: post(({ world, params }) =>
    loggedIn(world.accounts.userOfPhone(credential(params.text('access_token'), 'sim-'))),
  ),

  USER_ACCOUNT_CODELOGIN: post(({ world, params }) => {
    const platform = params.text('platform')
    // Called only for its refusal; the rest of the code is not used. The start depends on the
    // platform named in the same request.
    credential(params.text('code'), `${platform}-`)
    return loggedIn(world.accounts.userOfPlatform(platform))
  }),

  USER_ACCOUNT_LOGINS: post(({ world, params }) => {
    credential(params.text('access_token'), `qq-`)
    return loggedIn(world.accounts.userOfPlatform(params.text('platform')))
  }),
}
