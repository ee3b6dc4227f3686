import { UserManager } from '../../app/session/user_manager'
import { RankingNetManager } from '../../net/hall/ranking_net_manager'
import type { RankUserItem, RankUserListResponse } from '../../net/hall/ranking_reply'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { PagedList } from '../../ui/lists/paged_list'

export interface RankPeriodListOptions {
  serviceKey: string
  /** The period, as the service calls it. */
  type: number | null
  /** Whether the user looks at it. */
  isShown: () => boolean
  onReady: () => void
}

/** Those who gave most in one period. */
export class RankPeriodListState extends PageState {
  readonly list = new PagedList<RankUserItem, RankUserListResponse>(this, {
    ask: () => RankingNetManager.loadPeriodList(this.options.serviceKey, this.options.type, this.context),
    read: ({ data }) => ({ rows: data }),
    failureText: ({ answered, text }) => (!this.options.isShown() ? '' : answered ? text : '暂无数据'),
  })

  constructor(
    parent: PageState | PageContext,
    readonly options: RankPeriodListOptions,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.list.load().then(this.options.onReady)
  }

  /** As the list has them, where it does: nobody has two levels on one page. */
  get me() {
    const me = shared(UserManager).currentUser
    return this.list.rows.find(({ user }) => user?.id === me?.id)?.user ?? me
  }

  /** From 1; 0 for a user who is not on the list, null while nobody knows. */
  get ownPlace(): number | null {
    const { rows, standIn } = this.list
    if (standIn !== null && standIn !== 'empty') return null
    return rows.findIndex(({ user }) => user?.id === this.me?.id) + 1
  }
}
