import { observable, observableRef } from 'mobx'
import { AppEventBus } from '../../../base/app_event_bus'
import { RealNameVerifiedEvent } from '../../../base/events'
import { charactersOf } from '../../../base/utils/common_util'
import type { CertificationDetail } from '../../../net/account/certification_detail'
import { CertificationNetManager, isCertified } from '../../../net/account/certification_net_manager'
import { onNetworkBack } from '../../../platform/host/connectivity'
import { PageState } from '../../../platform/pages/page_state'

/** Knows who the user is for as long as its page is open. As the way to a verified name it has done its work with that. */
export class RealNamePageState extends PageState {
  /** Null for a user whose name is not verified. */
  @observableRef accessor detail: CertificationDetail | null = null
  @observable accessor progress: 'loading' | 'failed' | 'loaded' = 'loading'

  protected override start(): void {
    this.on(AppEventBus, RealNameVerifiedEvent, () => !this.detail && this.context.route.close())
    this.own(onNetworkBack(() => this.progress === 'failed' && this.load()))
    void this.load()
  }

  readonly load = this.latest(async wait => {
    this.progress = 'loading'
    const reply = await wait(CertificationNetManager.loadCertificationDetail(this.context))
    // A service that refuses to tell keeps nobody from being verified.
    this.progress = reply.accepted || reply.answered ? 'loaded' : 'failed'
    if (reply.accepted) this.detail = isCertified(reply.record.data) ? reply.record.data : null
  })
}

/** Only the last character can be read. */
export function maskRealName(name: string): string {
  const letters = charactersOf(name)
  return letters.map((letter, place) => (place < letters.length - 1 ? '*' : letter)).join('')
}

/** The first and the last two can be read; of fewer than three, all. */
export function maskIdNumber(idNumber: string): string {
  const hidden = Math.max(0, idNumber.length - 3)
  return idNumber.slice(0, 1) + '*'.repeat(hidden) + idNumber.slice(1 + hidden)
}
