import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { setFollow } from '../../app/session/follow'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { present } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import { relationAfter } from '../../models/user_relation'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { UserPageItem } from '../../net/people/user_page_reply'
import type { ServiceReply } from '../../net/service_reply'
import { type PageContext, PageState } from '../../platform/page_state'
import { shared } from '../../platform/shared'
import { PagedList } from '../../ui/lists/paged_list'

export type RelationKind = PageValues['relations']['kind']

export type RelatedUser = UserPageItem & { user: UserInfoModel }

const hasUser = (item: UserPageItem): item is RelatedUser => item.user !== null

interface RelationPart {
  users: RelatedUser[]
  next?: number
}

/** Pages overlap: who is unfollowed while one is on its way moves the others up, past its beginning. */
const OVERLAP = 10

/** The user's fans, or those whom the user follows. Whoever is unfollowed stays until the list is loaded again. */
export class RelationListState extends PageState {
  readonly list = new PagedList<RelatedUser, RelationPart>(this, {
    ask: start => this.#loadPart(start),
    read: part => ({ rows: part.users, next: part.next }),
    keyOf: ({ user }) => user.id,
  })
  /** By how many places follows have moved the list at the service since it was opened. */
  #moved = 0

  constructor(
    parent: PageState | PageContext,
    readonly kind: RelationKind,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.list.load()
    this.on(AppEventBus, FollowChangeEvent, ({ uid, followed }) => {
      if (this.kind === 'followings') this.#moved += followed ? 1 : -1
      this.list.change(uid, row => ({ ...row, relation: relationAfter(row.relation, followed) }))
    })
  }

  /** `start` is a place in the list as it was when it was opened. */
  async #loadPart(start?: number): Promise<ServiceReply<RelationPart>> {
    const from = start === undefined ? 0 : Math.max(0, start + this.#moved - OVERLAP)
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await (this.kind === 'fans'
      ? UserNetManager.loadFans(from, uid, this.context)
      : UserNetManager.loadFollowings(from, uid, this.context, { aggs: 'live' }))
    if (!reply.accepted) return reply
    const items = reply.record.users ?? []
    const end = from + items.length - this.#moved
    const isLast = items.length === 0 || (start !== undefined && end <= start)
    return {
      accepted: true,
      record: { users: present(items).filter(hasUser), next: isLast ? undefined : end },
    }
  }

  readonly follow = (follow: boolean, { user }: RelatedUser): Promise<boolean> => {
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: user.id,
      action: follow ? 1 : 2,
      obj_type: 'fan_list',
    })
    return setFollow(follow, user.id, this.context)
  }

  readonly openProfile = async ({ user }: RelatedUser): Promise<void> => {
    await AppRouter.visitPage(this.context, 'userProfile', { uid: user.id, known: user })
    void this.list.load()
  }

  /** The live of somebody who is live, else the profile. */
  readonly openAvatar = (row: RelatedUser): void => {
    const { user, live_info } = row
    if (!live_info?.live_id) return void this.openProfile(row)
    AppRouter.openLiveRoom(this.context, live_info.live_id, 'live_follow', {
      hostUid: user.id,
      host: user,
      leadsHome: false,
    })
  }

  readonly openChat = ({ user }: RelatedUser): void => {
    AnalyticsTracker.trackClick({ eid: 'msg_enter', obj_uid: user.id, enter: 'msg_tab_fan' })
    AppRouter.openPage(this.context, 'privateChat', { peer: user })
  }
}
