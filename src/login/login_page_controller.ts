import { autorun, computed, observable, observableRef } from 'mobx'
import { EnvironmentSwitcher } from '../app/session/environment_switcher'
import { OneKeyLoginManager, PreLoginStatus } from '../app/session/one_key_login_manager'
import { makeToast } from '../channels/base_channel'
import { LoginBridge } from '../channels/login_bridge'
import type { JsonObject } from '../models/record'
import { onNetworkBack } from '../platform/host/connectivity'
import { hostPort } from '../platform/host/host_port'
import { PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'

/** The number of the phone's own SIM card, with which one tap logs in. */
interface OwnNumber {
  /** Masked. */
  phone: string
  operator: string
  agreementTitle: string
}

type OtherWay = 'wechat' | 'qq' | 'apple'

/** How often, and after what pause, a host that failed is asked whether it offers a way to log in. */
const TRIES = 3
const RETRY_DELAY = 2000

/** Without a network the kit may say that it can verify nobody. */
const NO_NUMBER = [PreLoginStatus.preLoginfailed, PreLoginStatus.verifyDisable]

/** What the login page offers, and whether the user has agreed to the terms. */
export class LoginPageController extends PageState {
  @observable accessor agreed = hostPort.facts.platform === 'ios'
  /** Comes when the carrier has told it, and stays: a later failure there is told at the next tap. */
  @observableRef accessor ownNumber: OwnNumber | null = null
  /** Null where the host has not answered yet. */
  @observableRef accessor otherWays: Record<OtherWay, boolean | null> = {
    wechat: null,
    qq: null,
    apple: null,
  }
  @observable accessor offersEnvironments = false
  #isTold = false

  protected override start(): void {
    const manager = shared(OneKeyLoginManager)
    // Another SIM card has another number.
    this.own(
      autorun(() => {
        const { available, phone, operator, agreementTitle } = manager
        if (available && phone) this.ownNumber = { phone, operator, agreementTitle }
      }),
    )
    this.#fetchNumberAgain()
    this.own(onNetworkBack(() => this.#fetchNumberAgain()))
    void this.loadThirdPartyOptions()
    void this.loadEnvSwitchEntry()
  }

  /** The carrier tells the number over the network, which may have been away at the start. */
  #fetchNumberAgain(): void {
    const manager = shared(OneKeyLoginManager)
    if (NO_NUMBER.includes(manager.status)) void manager.preLogin()
  }

  /** Whether there are any, or may be. */
  @computed get hasOtherWays(): boolean {
    return Object.values(this.otherWays).some(offered => offered !== false)
  }

  async loadThirdPartyOptions(): Promise<void> {
    await Promise.all([
      this.#loadWay('apple', this.isAppleLoginShown),
      this.#loadWay('qq', async () => isInstalled(await LoginBridge.isQQInstalled(this.#tellOnce))),
      this.#loadWay('wechat', async () => isInstalled(await LoginBridge.isWechatInstalled(this.#tellOnce))),
    ])
  }

  /** The host is asked for several apps, several times: one thing that it says of them is enough. */
  readonly #tellOnce = (message: string): void => {
    if (!this.#isTold) makeToast(message)
    this.#isTold = true
  }

  /** One hiccup of the host must not hide a way to log in. */
  async #loadWay(way: OtherWay, ask: () => Promise<boolean | null>, triesLeft = TRIES - 1): Promise<void> {
    const offered = (await ask()) ?? (triesLeft > 0 ? null : false)
    this.otherWays = { ...this.otherWays, [way]: offered }
    if (offered === null) this.after(RETRY_DELAY, () => void this.#loadWay(way, ask, triesLeft - 1))
  }

  /** Null, here and below, when the host does not answer. */
  readonly isAppleLoginShown = async (): Promise<boolean | null> =>
    hostPort.facts.platform === 'ios' && LoginBridge.isAppleLoginShown()

  /** Only builds for load tests offer other servers. */
  async loadEnvSwitchEntry(): Promise<void> {
    this.offersEnvironments = await shared(EnvironmentSwitcher)
      .loadEnvironment()
      .catch(() => false)
  }
}

function isInstalled(answer: JsonObject | null): boolean | null {
  return answer && answer.installed === true
}
