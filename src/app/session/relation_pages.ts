import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { present } from '../../models/record'
import type { UserInfoModel } from '../../models/user_info_model'
import { UserNetManager } from '../../net/people/user_net_manager'
import type { UserPageItem, UserPageReply } from '../../net/people/user_page_reply'
import type { ServiceReply } from '../../net/service_reply'
import { PageState } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { UserManager } from './user_manager'

export type RelationKind = 'fans' | 'followings'

export type RelatedUser = UserPageItem & { user: UserInfoModel }

const hasUser = (item: UserPageItem): item is RelatedUser => item.user !== null

export interface RelationPart {
  users: RelatedUser[]
  /** Where the next part starts: a place in the list as it was when it was opened. */
  next?: number
  /** The whole answer, for what else it tells. */
  reply: UserPageReply
}

interface RelationPagesOptions {
  kind: RelationKind
  /** "live" adds the lives of those whom the user follows. */
  aggs?: '' | 'live'
}

/** Pages overlap: who is unfollowed while one is on its way moves the others up, past its beginning. */
const OVERLAP = 5

/** The user's fans, or those whom the user follows, page by page, however the list moves meanwhile. */
export class RelationPages extends PageState {
  /** By how many places follows have moved the list at the service since it was opened. */
  #moved = 0

  constructor(
    parent: PageState,
    readonly options: RelationPagesOptions,
  ) {
    super(parent)
  }

  protected override start(): void {
    if (this.options.kind === 'followings')
      this.on(AppEventBus, FollowChangeEvent, ({ followed }) => {
        this.#moved += followed ? 1 : -1
      })
  }

  readonly load = async (start?: number): Promise<ServiceReply<RelationPart>> => {
    const { kind, aggs } = this.options
    const from = start === undefined ? 0 : Math.max(0, start + this.#moved - OVERLAP)
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await (kind === 'fans'
      ? UserNetManager.loadFans(from, uid, this.context)
      : UserNetManager.loadFollowings(from, uid, this.context, { aggs }))
    if (!reply.accepted) return reply
    const items = reply.record.users ?? []
    const end = from + items.length - this.#moved
    const isLast = items.length === 0 || (start !== undefined && end <= start)
    const users = present(items).filter(hasUser)
    return { accepted: true, record: { users, next: isLast ? undefined : end, reply: reply.record } }
  }
}
