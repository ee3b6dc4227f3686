import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import type { UserInfoModel } from '../../models/user_info_model'
import type { BoardRankEntry, BoardRankResponse, BoardSelfRank } from '../../net/live/board_rank_response'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { PagedList } from '../../ui/lists/paged_list'
import { type BoardPeriod, boardPeriodParams } from './board_period'

export interface RankListOptions {
  /** The broadcaster. */
  anchorUid: number
  /** None outside a live room. */
  liveId?: string
  period: BoardPeriod
  /** The period before the one that runs. */
  isHistory: boolean
  /** Called once the list has something to show. */
  onReady: () => void
}

/** Those who gave most to a broadcaster in one period. */
export class RankListState extends PageState {
  readonly list = new PagedList<BoardRankEntry, BoardRankResponse>(this, {
    ask: (start = 0) => {
      const { anchorUid, liveId, period, isHistory } = this.options
      const request = {
        id: anchorUid,
        start,
        liveid: liveId ?? null,
        ...boardPeriodParams(period, isHistory),
      }
      return RoomManageNetManager.fetchBillboard(request, this.context)
    },
    // No answer says that it is the last one: an empty one ends the list.
    read: ({ data }, start = 0) => ({ rows: data, next: data?.length ? start + data.length : undefined }),
    keyOf: ({ uid, user, rank }) => user?.id || uid || `place ${rank}`,
  })

  constructor(
    parent: PageState | PageContext,
    readonly options: RankListOptions,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.list.load().then(this.options.onReady)
  }

  /** Broadcasters look at their own board. */
  get isOwn(): boolean {
    return this.options.anchorUid === shared(UserManager).currentUser?.id
  }

  /** The viewer's place in the period that runs; null where it is not shown. */
  get selfRank(): BoardSelfRank | null {
    if (this.options.isHistory || this.isOwn) return null
    return this.list.answers.findLast(({ data }) => data?.length)?.self ?? null
  }

  /** What a tap on somebody does: it leads to them, but not from the own board. */
  readonly tapOn = (user: UserInfoModel | null | undefined): (() => void) | undefined =>
    user && !this.isOwn
      ? () => AppRouter.openUserProfile(this.context, user.id, { source: 'live_board' })
      : undefined
}
