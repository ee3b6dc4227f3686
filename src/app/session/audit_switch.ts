import { observable } from 'mobx'
import { getFeatureSwitch } from '../../channels/base_channel'
import { hostPort } from '../../platform/host/host_port'

/** Whether the app store is reviewing this version, which changes the login page. One instance is registered. */
export class AuditSwitch {
  /** Only iOS has a review; there it counts as running until the host says otherwise. */
  @observable accessor reviewing = hostPort.facts.platform === 'ios'

  /** Asks the host again. A failing call, or an answer without a value, changes nothing. */
  async load(): Promise<void> {
    if (hostPort.facts.platform === 'android') return
    this.reviewing = (await getFeatureSwitch('audit_switch')) ?? this.reviewing
  }
}
