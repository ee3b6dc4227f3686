import { observable, observableRef } from 'mobx'
import { openServicePage } from '../../app/router/web_page'
import { UserManager } from '../../app/session/user_manager'
import { present } from '../../models/record'
import type { NobleLevelProgress, NoblePrivilegeTab } from '../../net/money/noble_records'
import { UserNetManager } from '../../net/people/user_net_manager'
import { onNetworkBack } from '../../platform/connectivity'
import { PageState } from '../../platform/page_state'
import { shared } from '../../platform/shared'

/** The user's own rank, and all ranks with what they bring. */
export class NoblePageState extends PageState {
  @observableRef accessor status: NobleLevelProgress | null = null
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
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await wait(UserNetManager.loadNobleLevelInfo(uid, this.context))
    if (reply.accepted) this.status = reply.record.data
  })

  readonly loadDesc = this.latest(async wait => {
    this.failed = false
    const reply = await wait(UserNetManager.loadNobleDesc(this.context))
    this.failed = !reply.accepted
    if (reply.accepted) this.tabs = present(reply.record.tabs)
  })

  readonly openRule = (): Promise<void> => openServicePage(this.context, 'H5_NOBLE_RULE')
}
