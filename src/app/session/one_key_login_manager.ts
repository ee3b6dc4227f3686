import { observable } from 'mobx'
import { OneKeyLoginBridge } from '../../channels/one_key_login_bridge'
import { logInfo, nativeLogError } from '../../platform/log'

export enum PreLoginStatus {
  preInit = 0,
  initSuccess = 1,
  verifyDisable = 2,
  preLoginSuccess = 4,
  preLoginfailed = 5,
}

const SET_UP = 8000
const NUMBER_FETCHED = 7000

/** The name of each carrier's agreement, as the carriers write it: the fourth sign of "CU" is a radical. */
const AGREEMENTS: Record<string, string> = {
  CM: '中国移动认证服务条款',
  CU: '联通统⼀认证服务条款',
  CT: '天翼账号服务与隐私协议',
}

/** Whether the phone's own number can log in with one tap, and which number that is. */
export class OneKeyLoginManager {
  @observable accessor status = PreLoginStatus.preInit
  /** The masked number to show. */
  @observable accessor phone = ''
  /** "CM", "CU" or "CT". */
  @observable accessor operator = ''

  /** What the kit needs to be set up; null when it is, or nobody has asked for it. */
  #setUp: { appKey: string; channel: string } | null = null
  #started = false
  #prefetch: Promise<boolean> | null = null

  get available(): boolean {
    return this.status === PreLoginStatus.preLoginSuccess
  }

  get agreementTitle(): string {
    return AGREEMENTS[this.operator] ?? ''
  }

  /** Sets the carrier's kit up, once in a run of the app, and fetches the number. */
  async init(appKey: string, channel: string): Promise<void> {
    if (this.#started) return
    this.#started = true
    this.#setUp = { appKey, channel }
    OneKeyLoginBridge.setDebugMode()
    await this.preLogin()
  }

  /** Fetches the masked number; true when there is one. Calls while it runs join it. */
  preLogin(): Promise<boolean> {
    this.#prefetch ??= this.#fetchNumber()
      .catch(error => {
        nativeLogError(`lorvan == preLogin ${error}`)
        this.status = PreLoginStatus.preLoginfailed
        return false
      })
      .finally(() => {
        this.#prefetch = null
      })
    return this.#prefetch
  }

  async #fetchNumber(): Promise<boolean> {
    logInfo('lorvan == start preLogin.')
    // The kit is set up over the network, which may have been away at the start.
    if (this.#setUp && !(await this.#isReady(this.#setUp))) {
      this.status = PreLoginStatus.preLoginfailed
      return false
    }
    this.#setUp = null
    if (!(await OneKeyLoginBridge.checkVerifyEnable())) {
      logInfo('lorvan == cannot Verify!')
      this.status = PreLoginStatus.verifyDisable
      return false
    }
    const { code, phone, operator } = await OneKeyLoginBridge.preLogin()
    this.phone = phone
    const fetched = code === NUMBER_FETCHED && phone !== ''
    if (fetched) this.operator = operator
    this.status = fetched ? PreLoginStatus.preLoginSuccess : PreLoginStatus.preLoginfailed
    return fetched
  }

  async #isReady({ appKey, channel }: { appKey: string; channel: string }): Promise<boolean> {
    if (await OneKeyLoginBridge.isInitSuccess()) {
      this.status = PreLoginStatus.initSuccess
      return true
    }
    return (await OneKeyLoginBridge.setup(appKey, channel)).code === SET_UP
  }
}
