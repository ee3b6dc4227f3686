import { autorun, compareShallow, compareStructural, observable, reaction, when } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { preloadPage } from '../app/router/pages'
import { forgetEndedLives } from '../app/session/ended_lives'
import { UserManager } from '../app/session/user_manager'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { AppEventBus } from '../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../base/events'
import { present } from '../models/record'
import { roomInfoForRoomId } from '../models/room_info'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import type { DiscoveryListResponse } from '../net/hall/live_item_model'
import { onNetworkBack } from '../platform/host/connectivity'
import { nativeLogInfo } from '../platform/log'
import { SvgaPlayer } from '../platform/movies/svga_player'
import { PageState } from '../platform/pages/page_state'
import { bottomPopupRoute } from '../platform/pages/route'
import { shared } from '../platform/shared'
import { LVRefreshIndicatorState } from '../ui/lists/lv_refresh_indicator_state'
import { nextOffset, PagedList } from '../ui/lists/paged_list'
import { ScrollHelper } from '../ui/lists/scroll_helper'
import { PagerController } from '../ui/pagers/pager_controller'
import { scaledImageUrl } from '../ui/pictures/image_url'
import { awaitPictures, PicturesAhead } from '../ui/pictures/pictures_ahead'
import { coverOf, type DiscoveryPerson, isUsableUserCard } from './discovery_person'
import { FilterSettings } from './filter_settings'
import { FilterSheet } from './filter_sheet'

/** How wide a card's pictures are asked for. */
export const CARD_PICTURE = 300
export const PORTRAIT = 50
/** So many cards ahead the pictures are fetched, and the next page is asked for. */
const PICTURES_AHEAD = 4
const CARDS_AHEAD = 8
const FIRST_REPORT = 1000
/** The movie of a heart. */
export const LIKE = '/assets/svga/like.svga'
/** For the picture of the first card. */
const PATIENCE = 1500

const peopleOf = ({ data }: DiscoveryListResponse): DiscoveryPerson[] =>
  present(data)
    .filter(isUsableUserCard)
    .map(({ info }) => info)

/** What is seen of a card at once. */
const picturesOf = ({ user }: DiscoveryPerson) => [
  scaledImageUrl(coverOf(user), CARD_PICTURE),
  scaledImageUrl(user.portrait, PORTRAIT, PORTRAIT),
]

/** The people whom the home page recommends, one card each. */
export class DiscoveryTabState extends PageState {
  readonly filter = new FilterSettings()
  readonly pager = new PagerController()
  readonly list = new PagedList<DiscoveryPerson, DiscoveryListResponse>(this, {
    ask: (offset = 0) => this.#ask(offset),
    // An answer without people says nothing of where they end.
    read: (page, start) => ({ rows: peopleOf(page), next: page.data ? nextOffset(page) : start }),
    keyOf: ({ user }) => user.id,
    // Whoever has turned to another card since the refresh began keeps it.
    isAtTop: () => this.pager.position === this.#refreshedAt,
    failureText: ({ answered, code, message, text }) =>
      answered && text && message ? `${code} ${message}` : '',
  })
  readonly refresh = new LVRefreshIndicatorState(
    () => this.#refresh(),
    () => this.pager.position === 0,
  )
  /** Counts the first pages: with each one the cards begin anew. */
  @observable accessor round = 0
  #wanted = this.filter.wanted
  #refreshedAt = 0
  /** The user went elsewhere before the card in view had been reported. */
  #isUnreported = false

  protected override start(): void {
    this.own(
      reaction(
        () => this.#isSeen,
        isSeen => isSeen && this.#isUnreported && this.after(FIRST_REPORT, this.#reportSeen),
      ),
    )
    this.own(reaction(() => this.list.answers[0], this.#beginAnew))
    this.own(reaction(() => this.#place, this.#loadAhead, { equals: compareShallow }))
    this.own(onNetworkBack(() => this.#loadAhead(this.#place)))
    const ahead = new PicturesAhead()
    this.own(
      autorun(() => {
        const { page } = this.pager
        const { rows } = this.list
        const next = rows.slice(page + 1, page + 1 + PICTURES_AHEAD)
        ahead.hold([...next, ...rows.slice(Math.max(0, page - 1), page)].flatMap(picturesOf))
      }),
    )
    this.own(new ScrollHelper(this.pager, null, { onScrollStop: this.#reportSeen }).release)
    forgetEndedLives(
      this.list,
      ({ live_id }) => live_id,
      person => ({ ...person, live_id: null }),
    )
    void this.list.load()
    // Decoded once for all cards, and there before the first heart is tapped.
    const like = new SvgaPlayer()
    void like.load(LIKE)
    this.own(() => like.clear())
    for (const page of ['userProfile', 'privateChat'] as const) void preloadPage(page)
  }

  /** Whether it is the page that the home page shows. */
  get isInFront(): boolean {
    return this.context.route.part === 'discovery'
  }

  get #isSeen(): boolean {
    return this.isInFront && !this.context.isCovered
  }

  readonly scrollToFirstCard = (): void => {
    // All cards on the way would be mounted.
    if (this.pager.page > 1) this.pager.jumpTo(1)
    this.pager.animateTo(0)
  }

  readonly openFilterSheet = (): void => {
    const route = this.context.openOver(
      bottomPopupRoute({
        build: () => <FilterSheet filter={this.filter} />,
        barrierColor: 'rgb(0 0 0 / 50%)',
        style: 1,
      }),
    )
    void route?.closed.then(this.#applyFilter)
    AnalyticsTracker.trackClick({ eid: 'discovery_filter' })
  }

  /** Asks for other people, if the filter is not as it was. */
  readonly #applyFilter = (): void => {
    if (!this.alive || !this.#isFilterNew) return
    // A refresh under way ends with the new list.
    if (this.refresh.mode === 'refresh') this.#restart()
    else this.refresh.show()
  }

  get #isFilterNew(): boolean {
    return !compareStructural(this.filter.wanted, this.#wanted)
  }

  #restart(): void {
    this.#wanted = this.filter.wanted
    this.list.restart()
  }

  readonly openProfile = ({ user }: DiscoveryPerson): void =>
    AppRouter.openUserProfile(this.context, user.id, { known: user })

  readonly openLiveRoom = ({ live_id, user }: DiscoveryPerson): void => {
    // The room says when the films may go on.
    AppEventBus.fire(new DiscoveryVisibleEvent(false))
    AppRouter.openRooms(this.context, { room: roomInfoForRoomId(live_id ?? '', user), source: 'discovery' })
  }

  async #ask(offset: number) {
    const gender = shared(UserManager).currentUser?.gender ?? null
    const reply = await HomeHallNetManager.loadDiscoveries(offset, this.#wanted, gender, this.context)
    if (!reply.accepted) return reply
    const people = peopleOf(reply.record)
    const page = `reset:${offset === 0} offset:${reply.record.offset} hasmore:${reply.record.has_more === 1}`
    nativeLogInfo(`lorvan == load discovery list success size:${people.length} ${page}`)
    // The cards before stay until there is something to see.
    if (offset === 0 && people[0]) await awaitPictures(picturesOf(people[0]), PATIENCE)
    return reply
  }

  async #refresh(): Promise<void> {
    AnalyticsTracker.trackAction({ eid: 'hall_tab_refresh' })
    this.#refreshedAt = this.pager.page
    if (!this.#isFilterNew) return this.list.refresh()
    this.#restart()
    await when(() => this.list.firstPage === null)
  }

  readonly #beginAnew = (): void => {
    if (this.list.answers.length === 0) return
    this.pager.jumpTo(0)
    this.round++
    this.after(FIRST_REPORT, this.#reportSeen)
  }

  get #place() {
    const { rows, answers } = this.list
    return { left: rows.length - this.pager.page, answer: answers[0] }
  }

  readonly #loadAhead = ({ left }: { left: number }): void => {
    if (left <= CARDS_AHEAD) void this.list.loadMore()
  }

  readonly #reportSeen = (): void => {
    const position = this.pager.page
    const uid = this.list.rows[position]?.user.id
    this.#isUnreported = !this.#isSeen
    if (uid === undefined || this.#isUnreported) return
    // As the statistics read it: no JSON.
    const infos = `[{"card_type": user, "card_id": ${uid}, "card_uid": ${uid}, "pos": ${position}}]`
    AnalyticsTracker.trackAction({ eid: 'hall_card_show', infos, tab_key: 'discovery' })
  }
}
