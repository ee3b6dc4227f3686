import { computed, observable, observableRef, reaction } from 'mobx'
import { EnvironmentSwitcher } from '../app/session/environment_switcher'
import { OneKeyLoginManager } from '../app/session/one_key_login_manager'
import { LoginBridge } from '../channels/login_bridge'
import type { JsonObject } from '../models/record'
import { hostPort } from '../platform/host_port'
import { PageState } from '../platform/page_state'
import { shared } from '../platform/shared'

/** The number of the phone's own SIM card, with which one tap logs in. */
export interface OwnNumber {
  /** Masked. */
  phone: string
  operator: string
  agreementTitle: string
}

export interface OtherWays {
  wechat: boolean
  qq: boolean
  apple: boolean
}

/** What the login page offers, and whether the user has agreed to the terms. */
export class LoginPageController extends PageState {
  @observable accessor agreed = hostPort.facts.platform === 'ios'
  /** Comes when the carrier has told it, and stays: a later failure there is told at the next tap. */
  @observableRef accessor ownNumber: OwnNumber | null = null
  /** Null until the host has told them all. */
  @observableRef accessor otherWays: OtherWays | null = null
  @observable accessor offersEnvironments = false

  protected override start(): void {
    const manager = shared(OneKeyLoginManager)
    const takeNumber = (available: boolean) => {
      const { phone, operator, agreementTitle } = manager
      if (available) this.ownNumber = { phone, operator, agreementTitle }
    }
    this.own(reaction(() => manager.available, takeNumber, { fireImmediately: true }))
    void this.loadThirdPartyOptions()
    void this.loadEnvSwitchEntry()
  }

  @computed get hasOtherWays(): boolean {
    return Object.values(this.otherWays ?? {}).includes(true)
  }

  /** A way that the host does not answer for is not offered. */
  async loadThirdPartyOptions(): Promise<void> {
    const [apple, qq, wechat] = await Promise.all([
      this.isAppleLoginShown(),
      isInstalled(LoginBridge.isQQInstalled()),
      isInstalled(LoginBridge.isWechatInstalled()),
    ])
    this.otherWays = { apple, qq, wechat }
  }

  async isAppleLoginShown(): Promise<boolean> {
    return hostPort.facts.platform === 'ios' && LoginBridge.isAppleLoginShown().catch(() => false)
  }

  /** Only builds for load tests offer other servers. */
  async loadEnvSwitchEntry(): Promise<void> {
    this.offersEnvironments = await shared(EnvironmentSwitcher)
      .loadEnvironment()
      .catch(() => false)
  }
}

async function isInstalled(answer: Promise<JsonObject | null>): Promise<boolean> {
  return (await answer.catch(() => null))?.installed === true
}
