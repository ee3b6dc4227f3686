/*
 * Holds the rows of a fans or followings list and carries out what is tapped in them. The paged
 * list gets its parts from RelationPages, which has to begin before the first load. Following
 * changes the relation without touching the rows, while a visit to a profile is followed by a
 * fresh load.
 */
import { AppRouter } from '../../app/router/app_router'
import { forgetEndedLives } from '../../app/session/ended_lives'
import { setFollow } from '../../app/session/follow'
import {
  type RelatedUser,
  type RelationKind,
  RelationPages,
  type RelationPart,
} from '../../app/session/relation_pages'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { PagedList } from '../../ui/lists/paged_list'

/** The user's fans, or those whom the user follows. Whoever is unfollowed stays until the list is loaded again. */
export class RelationListState extends PageState {
  readonly #pages: RelationPages
  readonly list = new PagedList<RelatedUser, RelationPart>(this, {
    // Runs only when the list loads. By then the constructor has set #pages, which it does after
    // this field has been initialised.
    ask: start => this.#pages.load(start),
    read: part => ({ rows: part.users, next: part.next }),
    keyOf: ({ user }) => user.id,
  })

  constructor(
    parent: PageState | PageContext,
    readonly kind: RelationKind,
  ) {
    super(parent)
    this.#pages = new RelationPages(this, { kind, aggs: 'live' })
  }

  protected override start(): void {
    this.#pages.begin()
    // A row whose live has ended is replaced by a copy without live_info, so its avatar leads to
    // the profile again. It must be a new object: RelationRow is memoised and would not notice a
    // change inside the old one.
    forgetEndedLives(
      this.list,
      ({ live_info }) => live_info?.live_id,
      row => ({ ...row, live_info: null }),
    )
    void this.list.load()
  }

  readonly follow = (follow: boolean, { user }: RelatedUser): Promise<boolean> => {
    // Tracked before the request is answered, so a refused one is counted too.
    AnalyticsTracker.trackAction({
      eid: 'follow_user_action',
      follow_uid: user.id,
      action: follow ? 1 : 2,
      obj_type: 'fan_list',
    })
    return setFollow(follow, user.id, this.context, { toastType: 1 })
  }

  /**
   * visitPage resolves when the profile is closed. The list is loaded again then, because the user
   * may have followed or unfollowed somebody there.
   */
  readonly openProfile = async ({ user }: RelatedUser): Promise<void> => {
    await AppRouter.visitPage(this.context, 'userProfile', { uid: user.id, known: user })
    void this.list.load()
  }

  /** The live of somebody who is live, else the profile. */
  readonly openAvatar = (row: RelatedUser): void => {
    const { user, live_info } = row
    // An empty live_id counts as not being live, just like a missing live_info.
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
