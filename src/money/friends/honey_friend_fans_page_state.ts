import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { PagedList } from '../../ui/lists/paged_list'

export class HoneyFriendFansPageState extends PageState {
  readonly #uid = shared(UserManager).currentUser?.id ?? 0
  /** As the first page tells it. */
  #total = 0

  readonly list = new PagedList(this, {
    ask: (start = 0) => HoneyFriendManager.getHoneyFriendListInfo(this.#uid, start, this.context),
    read: ({ total, data }, start = 0) => {
      if (start === 0) this.#total = total
      const next = start + (data?.length ?? 0)
      const isMore = this.#total > 0 && next > start && next !== this.#total
      return { rows: this.#total > 0 ? data : [], next: isMore ? next : undefined }
    },
    keyOf: ({ user }) => user?.id ?? 0,
  })

  protected override start(): void {
    void this.list.load()
  }

  readonly openProfile = (uid: number): void => AppRouter.openUserProfile(this.context, uid)
}
