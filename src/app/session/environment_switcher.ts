import { observable } from 'mobx'
import { getEnvironment, isStressTest, makeToast, switchEnvironment } from '../../channels/base_channel'
import { pause } from '../../platform/deferred'
import { shared } from '../../platform/shared'
import { UserManager } from './user_manager'

const RESTART_DELAY = 1000

/** Lets testers change the servers behind the host, in builds made for load tests. */
export class EnvironmentSwitcher {
  /** Whether the host uses the test servers; null while it has not said so. */
  @observable accessor isTest: boolean | null = null
  /** Whether this is a build for load tests; null until the host has been asked. */
  @observable accessor stressTest: boolean | null = null

  /** Completes with `stressTest`. */
  async loadEnvironment(): Promise<boolean> {
    if (this.stressTest && this.isTest !== null) return true
    const environment = await getEnvironment()
    this.stressTest = await isStressTest()
    this.isTest = typeof environment === 'string' ? environment === 'test' : null
    return this.stressTest
  }

  /** Logs the user out and starts the app again, against the other servers. */
  async switchEnvironment(): Promise<void> {
    if (this.isTest === null) await this.loadEnvironment()
    if (this.isTest === null) throw new Error('Nobody knows which servers are used')
    await switchEnvironment(!this.isTest)
    this.isTest = !this.isTest
    shared(UserManager).logout()
    makeToast('切换成功,请重启')
    await pause(RESTART_DELAY)
    location.reload()
  }
}
