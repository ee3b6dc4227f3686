import { observableRef } from 'mobx'
import { OwnProfile } from '../../app/session/own_profile'
import { present } from '../../models/record'
import { RankingNetManager } from '../../net/hall/ranking_net_manager'
import type { RankingTab } from '../../net/hall/ranking_reply'
import { askPatiently, askUntilHeard, type ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { PagerController } from '../../ui/pagers/pager_controller'

/** The ranking of those who give, with the periods that the platform has for it. */
export class RichListPageState extends PageState {
  readonly pager = new PagerController()
  /** Null as well when the platform has no such ranking. */
  @observableRef accessor tab: RankingTab | null = null
  @observableRef accessor failure: ServiceFailure | null = null

  protected override start(): void {
    void this.load()
    void this.#loadOwnLevel()
    this.own(
      onNetworkBack(() => {
        if (this.failure) void this.load()
      }),
    )
  }

  /** Gifts have raised it. */
  readonly #loadOwnLevel = this.latest(async wait => {
    await askUntilHeard(wait, () => usersOwn(OwnProfile).load(this.context))
  })

  readonly load = this.latest(async wait => {
    this.failure = null
    const reply = await wait(
      askPatiently(
        () => RankingNetManager.loadTabs(this.context),
        () => this.alive,
      ),
    )
    if (reply.accepted) {
      this.tab = present(reply.record.data).findLast(({ tab_type }) => tab_type === 'user') ?? null
      return
    }
    this.failure = reply
    showToast(reply.answered ? reply.text : '暂无数据', this.context)
  })
}
