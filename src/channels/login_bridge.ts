import { isObject, type JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { loggable, logInfo, nativeLogError } from '../platform/log'
import { decodeAnswer, makeToast } from './base_channel'

const channel = new MethodChannel('kadu.login.bridge')

const LOGIN_FAILED = '网络错误'

type Tell = (message: string) => void

/** The host's login channel: its own session, and the login kits of WeChat, QQ and Apple. */
export class LoginBridge {
  /** The answer holds "installed". Null, here and below, when the host call failed: `tell` has got the reason. */
  static isWechatInstalled(tell: Tell): Promise<JsonObject | null> {
    return ask('installedWeixin', '', tell)
  }

  static isQQInstalled(tell: Tell): Promise<JsonObject | null> {
    return ask('installedQQ', '', tell)
  }

  /** Opens WeChat. The answer holds "code". */
  static wechatLogin(): Promise<JsonObject | null> {
    return ask('loginByWechat', LOGIN_FAILED)
  }

  /** Opens QQ. The answer holds "openId" and "token". */
  static qqLogin(): Promise<JsonObject | null> {
    return ask('loginByQQ', LOGIN_FAILED)
  }

  /** Opens Apple's sign-in. The answer holds "authorizationCode". */
  static appleLogin(): Promise<JsonObject | null> {
    return ask('appleLoginCallMethod', LOGIN_FAILED)
  }

  /** Whether the host offers Apple's sign-in; null when it does not answer. Only an iOS host knows this call. */
  static async isAppleLoginShown(): Promise<boolean | null> {
    const answer = await channel.attempt('kShowAppleLogin', {})
    return isObject(answer) ? answer.show === '1' : null
  }

  /** The host sends this session with all later requests. */
  static async updateSession(session: string, uid: number): Promise<void> {
    await channel.invoke('updateSession', { session, uid })
  }

  /** Tells the host that the home page is open and somebody logged in. */
  static notifyLogin(): void {
    channel.send('login', {})
  }

  /** The host drops its session. */
  static logout(): void {
    channel.send('logout', {})
  }
}

/** Who turns back in the other app gives an empty map, or none. What cannot be read is a failure: `unreadable` tells it. */
async function ask(method: string, unreadable = '', tell: Tell = makeToast): Promise<JsonObject | null> {
  let answer: unknown
  try {
    answer = await channel.invoke(method, {})
  } catch (error) {
    tell(error instanceof Error ? error.message : String(error))
    return null
  }
  try {
    if (!answer) return null
    const reply = decodeAnswer(answer)
    logInfo(`lorvan == ${method} ${loggable(reply)}`)
    return reply
  } catch (error) {
    nativeLogError(`lorvan == ${method} ${error instanceof Error ? error.name : ''}`)
  }
  makeToast(unreadable)
  return null
}
