import { observable } from 'mobx'
import { OneKeyLoginManager } from '../app/session/one_key_login_manager'
import { UserManager } from '../app/session/user_manager'
import { OneKeyLoginBridge } from '../channels/one_key_login_bridge'
import { deferred } from '../platform/deferred'
import type { Action, Wait } from '../platform/lifetime'
import { nativeLogInfo } from '../platform/log'
import { PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'
import { LoadingOverlay } from '../ui/dialogs/loading_overlay'
import { showToast } from '../ui/dialogs/toast'
import { LoginPageController } from './login_page_controller'
import { openMain } from './open_main'

/** The two `switchTo…` last while the main panel fades out. */
export type LoginPageType = 'main' | 'switchToPhone' | 'phone' | 'switchToBind' | 'bind'

/** `jverify` is the carrier's one-key login. */
export type LoginType = 'phone' | 'jverify' | 'apple' | 'wx' | 'qq'

/** What follows a panel that has faded out. */
const NEXT_PANEL: Record<LoginPageType, LoginPageType> = {
  main: 'main',
  switchToPhone: 'phone',
  phone: 'main',
  switchToBind: 'bind',
  bind: 'main',
}

const FADE = 100

/** A button waits no longer for an answer that may never come. A later one still logs in from this page. */
const PATIENCE = 10_000

const AUTHORISED = 6000
const NUMBER_EXPIRED = [6005, 6006]
const FAILURES: Record<number, { toast: string; log: string }> = {
  7002: { toast: '正在预取号，请稍后...', log: 'jveerifyAuth prelogining' },
  2005: { toast: '您的网络不稳定，请稍后再试～', log: 'jveerifyAuth network' },
  6001: { toast: '您的网络不稳定，请稍后再试～', log: 'jveerifyAuth network' },
}
const REFUSED = { toast: '一键登录授权失败', log: 'jverifyAuth' }
const NO_NUMBER = { toast: '一键登录预取号失败', log: 'jverifyAuth prelogin' }

/** The panels of the login page, and every way to log in from it. */
export class LoginBasePageState extends PageState {
  readonly controller = new LoginPageController(this)
  @observable accessor pageType: LoginPageType = 'main'
  @observable accessor panelVisible = true
  /** Counts the taps that the missing agreement refused. */
  @observable accessor refusals = 0

  protected override start(): void {
    this.controller.begin()
    // A back key leaves a phone panel, never this page.
    this.context.route.onBack = () => {
      if (this.pageType !== 'main') this.showPanel()
      return false
    }
  }

  /** Fades the panel out and the one that follows in. */
  showPanel(type?: LoginPageType): void {
    if (type) this.pageType = type
    if (!this.panelVisible) return
    this.panelVisible = false
    this.after(FADE, () => {
      this.pageType = NEXT_PANEL[this.pageType]
      this.panelVisible = true
    })
  }

  /** Every way to log in begins here: none without the user's agreement. */
  startLogin = (type: LoginType): void => {
    if (!this.controller.agreed) {
      this.refusals += 1
      showToast('请先同意隐私协议', this.context)
    } else if (type === 'phone') this.showPanel('switchToPhone')
    else void this.logins[type]()
  }

  onLoginSuccess = (): void => openMain(this.context, '登录成功 跳转主页 ')

  readonly logins = {
    jverify: this.once(wait => this.oneKeyLogin(wait)),
    wx: this.#loginElsewhere('_wxLogin', 'loginByWX'),
    qq: this.#loginElsewhere('_qqLogin', 'loginWithQQ'),
    apple: this.once(wait => this.#appleLogin(wait)),
  }

  /** Apple's screen lies over the app, which stays in use: the user takes their time there, too. */
  async #appleLogin(wait: Wait): Promise<void> {
    nativeLogInfo('login_base_page _appleLogin called.')
    const { promise: authorised, resolve } = deferred<void>()
    const login = shared(UserManager).loginByApple(this.context, this.onLoginSuccess, resolve)
    await wait(Promise.race([authorised, login]))
    return this.#patiently(wait, login)
  }

  #loginElsewhere(name: string, logIn: 'loginByWX' | 'loginWithQQ'): Action<[]> {
    return this.once(wait => {
      nativeLogInfo(`login_base_page ${name} called.`)
      return this.#patiently(wait, shared(UserManager)[logIn](this.context, this.onLoginSuccess))
    })
  }

  async #patiently(wait: Wait, login: Promise<unknown>): Promise<void> {
    const { promise: givenUp, resolve: giveUp } = deferred<false>()
    const begin = () => this.after(PATIENCE, () => giveUp(false))
    let stop = begin()
    // The time in the other app is no waiting.
    const stopListening = this.onLifecycle(state => {
      stop()
      if (state !== 'paused') stop = begin()
    })
    const answered = await wait(Promise.race([login.then(() => true), givenUp])).finally(() => {
      stop()
      stopListening()
    })
    if (answered) return
    shared(LoadingOverlay).hide()
    showToast('登录等待超时，请重试或换一种方式登录', this.context)
  }

  /**
   * The user agrees on the carrier's own page, and may take their time there; its token is exchanged for a session.
   */
  async oneKeyLogin(wait: Wait, mayRetry = true): Promise<void> {
    const { code, message } = await wait(this.#authorise())
    if (code === AUTHORISED) {
      const login = shared(UserManager).loginWithJiGuang(this.context, message, this.onLoginSuccess)
      return this.#patiently(wait, login)
    }
    let failure = FAILURES[code] ?? REFUSED
    if (NUMBER_EXPIRED.includes(code)) {
      OneKeyLoginBridge.clearPreLoginCache()
      const fetched = await wait(shared(OneKeyLoginManager).preLogin())
      // Once: a fresh number that counts as expired again would open the carrier's page for ever.
      if (fetched && mayRetry) return this.oneKeyLogin(wait, false)
      failure = NO_NUMBER
    }
    showToast(failure.toast, this.context)
    nativeLogInfo(`---Login ${failure.log} error ---:${code} :${message}`)
  }

  async #authorise(): Promise<{ code: number; message: string }> {
    shared(LoadingOverlay).show(this.context, '')
    const hide = this.own(() => shared(LoadingOverlay).hide())
    const stopWaiting = this.after(PATIENCE, hide)
    try {
      return await OneKeyLoginBridge.loginAuth()
    } catch (error) {
      return { code: 0, message: String(error) }
    } finally {
      stopWaiting()
      hide()
    }
  }
}
