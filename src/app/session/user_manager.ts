import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { UserLoginEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { LoginBridge } from '../../channels/login_bridge'
import { readRecord, textOf } from '../../models/record'
import { UserInfoModel } from '../../models/user_info_model'
import { LoginNetManager } from '../../net/account/login_net_manager'
import type { LoginReply } from '../../net/account/login_reply'
import { BaseBridge } from '../../net/base_bridge'
import { askPatiently, ONCE_MORE, type ServiceFailure, type ServiceReply } from '../../net/service_reply'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { UserSession } from './user_session'

/** The word by which tracking knows a way to log in; "shanyan" is the carrier's one-key login. */
type LoginPlatform = 'phone' | 'shanyan' | 'weixin' | 'qq' | 'apple'

export interface PhoneLoginResult {
  success: boolean
  /** Why it failed, for the user to read. */
  message: string
}

type OnSuccess = () => void

const QQ_TAP_GUARD = 2000

/**
 * The session and the ways to begin one. Each way completes when its whole run has ended: with true when the server
 * accepted the login. `onSuccess` runs before that, once the user's profile is there and the user is the current one.
 * A login that was given up may still complete; once another one has left the login page, its late answer is dropped.
 */
export class UserManager extends UserSession {
  lastQqLoginMs = 0
  #acceptedLogins = 0

  /** `phone` with its prefix "86"; `requestId` from the answer that sent the code. */
  async loginByPhone(
    context: PageContext,
    phone: string,
    requestId: string | null,
    code: string,
    onSuccess?: OnSuccess,
  ): Promise<PhoneLoginResult> {
    const logIn = () => LoginNetManager.phoneLogin(requestId, phone, code)
    const reply = await askPatiently(logIn, () => context.mounted, ONCE_MORE)
    if (!context.mounted) return { success: false, message: '' }
    if (reply.accepted) {
      await this.onLogin(context, 'phone', reply.record, onSuccess)
      return { success: true, message: '' }
    }
    this.#trackRefusal('phone', reply)
    return { success: false, message: reply.message || (reply.answered ? '验证失败' : reply.text) }
  }

  /** `token` from the carrier's authorisation. */
  async loginWithJiGuang(context: PageContext, token: string, onSuccess?: OnSuccess): Promise<boolean> {
    this.#trackClick('shanyan')
    this.#trackAuthorisation('shanyan', token ? 0 : null)
    const reply = await LoginNetManager.oneKeyLogin(token)
    if (!context.mounted) return false
    if (!reply.accepted) {
      makeToast(reply.text)
      return false
    }
    if (reply.record.dm_error) makeToast(reply.record.error_msg)
    await this.onLogin(context, 'shanyan', reply.record, onSuccess)
    return true
  }

  async loginByWX(context: PageContext, onSuccess?: OnSuccess): Promise<boolean> {
    this.#trackClick('weixin')
    const answer = await LoginBridge.wechatLogin()
    if (!answer) return false
    const code = textOf(answer.code)
    this.#trackAuthorisation('weixin', code ? 0 : null)
    return !!code && this.#exchange(context, 'weixin', LoginNetManager.wechatLogin(code), onSuccess)
  }

  /** A second tap within two seconds does nothing. */
  async loginWithQQ(context: PageContext, onSuccess?: OnSuccess): Promise<boolean> {
    const now = Date.now()
    if (now - this.lastQqLoginMs < QQ_TAP_GUARD) return false
    this.lastQqLoginMs = now
    this.#trackClick('qq')
    const answer = await LoginBridge.qqLogin()
    if (!answer) return false
    const openId = textOf(answer.openId)
    const token = textOf(answer.token)
    this.#trackAuthorisation('qq', openId && token ? 0 : 1)
    return (
      !!openId && !!token && this.#exchange(context, 'qq', LoginNetManager.qqLogin(openId, token), onSuccess)
    )
  }

  /** `onAuthorised` runs when Apple's own screen has gone with a code, which then needs an answer. */
  async loginByApple(
    context: PageContext,
    onSuccess?: OnSuccess,
    onAuthorised?: () => void,
  ): Promise<boolean> {
    this.#trackClick('apple')
    const answer = await LoginBridge.appleLogin()
    if (!answer) return false
    const code = textOf(answer.authorizationCode)
    this.#trackAuthorisation('apple', code ? 0 : 1)
    if (!code) return false
    onAuthorised?.()
    shared(LoadingOverlay).show(context, '')
    const request = LoginNetManager.appleLogin(code).finally(() => shared(LoadingOverlay).hide())
    return this.#exchange(context, 'apple', request, onSuccess)
  }

  /** Hands the session to the host and loads the profile of the user who has just logged in. */
  async onLogin(
    context: PageContext,
    platform: LoginPlatform,
    { uid, session, dm_error, error_msg }: LoginReply,
    onSuccess?: OnSuccess,
  ): Promise<void> {
    logInfo(`lorvan == onLogin uid=${uid}`)
    // The host keeps one session: of two accepted logins the later one goes on.
    const login = ++this.#acceptedLogins
    const isOver = () => !context.mounted || login !== this.#acceptedLogins
    BaseBridge.loginExpiredDialogArmed = true
    try {
      await LoginBridge.updateSession(session ?? '', uid ?? 0)
    } catch {
      // Without its session the host can ask no service.
      makeToast('登录失败,请重试~')
      return
    }
    if (isOver()) return
    this.trackLoginResult(platform, dm_error, error_msg)
    const loadProfile = () => LoginNetManager.fetchUserInfo(uid ?? 0, context)
    const reply = await askPatiently(loadProfile, () => !isOver())
    if (isOver()) return
    if (!reply.accepted && reply.answered) {
      logInfo('lorvan == get userInfo 失败')
      makeToast(reply.text)
      return
    }
    // Who is logged in stays so without a profile: the home page asks for it until it comes.
    this.currentUser = reply.accepted ? reply.record.user : readRecord(UserInfoModel, { id: uid })
    if (!this.currentUser) {
      makeToast('登录失败,请重试~')
      return
    }
    void this.saveUser()
    AppEventBus.fire(new UserLoginEvent())
    // Another login may still be waiting behind it.
    shared(LoadingOverlay).hide()
    onSuccess?.()
  }

  trackLoginResult(platform: LoginPlatform, errcode: number | null, errmsg: string | null): void {
    AnalyticsTracker.trackAction({ platform, eid: 'login_result', errcode, errmsg })
  }

  #trackRefusal(platform: LoginPlatform, { answered, code, message }: ServiceFailure): void {
    if (answered) this.trackLoginResult(platform, code === -1 ? null : code, message || null)
  }

  async #exchange(
    context: PageContext,
    platform: LoginPlatform,
    request: Promise<ServiceReply<LoginReply>>,
    onSuccess?: OnSuccess,
  ): Promise<boolean> {
    const reply = await request
    if (!context.mounted) return false
    if (reply.accepted) {
      await this.onLogin(context, platform, reply.record, onSuccess)
      return true
    }
    makeToast(reply.message || '网络错误')
    this.#trackRefusal(platform, reply)
    return false
  }

  #trackClick(platform: LoginPlatform): void {
    AnalyticsTracker.trackAction({ platform, eid: 'login_click' })
  }

  #trackAuthorisation(platform: LoginPlatform, errcode: number | null): void {
    AnalyticsTracker.trackAction({ eid: 'login_auth_third', errcode, platform })
  }
}
