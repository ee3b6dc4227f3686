import { observable, observableRef } from 'mobx'
import { openServicePage } from '../../app/router/web_page'
import { UserManager } from '../../app/session/user_manager'
import { newRecord, present } from '../../models/record'
import { NobleLevelProgress, type NoblePrivilegeTab } from '../../net/money/noble_records'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'

/** The user's own rank, and all ranks with what they bring. */
export class NoblePageState extends PageState {
  /** Null until anybody knows. */
  @observableRef accessor status: NobleLevelProgress | null = null
  /** Why the latest load of it brought nothing. */
  @observableRef accessor statusFailure: ServiceFailure | null = null
  /** Null until they are there. */
  @observableRef accessor tabs: readonly NoblePrivilegeTab[] | null = null
  @observable accessor failed = false

  protected override start(): void {
    const load = () => {
      void this.loadStatus()
      if (!this.tabs) void this.loadDesc()
    }
    load()
    this.own(onNetworkBack(load))
  }

  readonly loadStatus = this.latest(async wait => {
    this.statusFailure = null
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await wait(UserNetManager.loadNobleLevelInfo(uid, this.context))
    if (reply.accepted) this.status = reply.record.data ?? newRecord(NobleLevelProgress)
    else this.statusFailure = reply
  })

  readonly loadDesc = this.latest(async wait => {
    this.failed = false
    const reply = await wait(UserNetManager.loadNobleDesc(this.context))
    this.failed = !reply.accepted
    if (reply.accepted) this.tabs = present(reply.record.tabs)
  })

  readonly openRule = (): Promise<void> => openServicePage(this.context, 'H5_NOBLE_RULE')
}
