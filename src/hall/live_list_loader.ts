import { observable, observableRef, reaction } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { makeToast } from '../channels/base_channel'
import type { RoomInfo } from '../models/room_info'
import type { ServiceFailure, ServiceReply } from '../net/service_reply'
import { pause } from '../platform/deferred'
import type { Wait } from '../platform/lifetime'
import { type PageContext, PageState } from '../platform/page_state'
import { ScrollController } from '../ui/lists/scroll_controller'
import type { PagerController } from '../ui/pagers/pager_controller'
import { addPage, emptyFeed, type LiveEntry, type LiveFeed, type LivesPage } from './live_feed'

const TRIES = 3
const PAUSE = 500
/** Rows younger than this need no new load when their page comes to the front. */
const FRESH = 10_000

/** What a list shows while it has no rows. */
export type ListStandIn = 'loading' | 'offline' | 'refused' | 'empty'

/** Loads a list of live rooms, anew and page by page. */
export abstract class LiveListLoader extends PageState {
  readonly scroll = new ScrollController()
  @observableRef accessor feed: LiveFeed = emptyFeed
  /** Why the latest load brought nothing. The rows are still those of the load before. */
  @observableRef accessor failure: ServiceFailure | null = null
  /** While an empty list waits for its first rows, or for those that the user asked for by a button. */
  @observable accessor isWaiting = true
  #loadedAt = 0

  /** The list is the page `place` of the pager. */
  constructor(
    parent: PageState | PageContext,
    readonly pager: PagerController,
    readonly place: number,
  ) {
    super(parent)
  }

  /** The name under which statistics know who came from here. */
  protected abstract readonly source: string
  protected abstract ask(offset: number): Promise<ServiceReply<LivesPage>>
  /** Told of the rooms that a page has brought. */
  protected added(_lives: readonly LiveEntry[]): void {}

  protected override start(): void {
    this.own(
      reaction(
        () => this.pager.page === this.place,
        inFront => {
          if (inFront && Date.now() - this.#loadedAt > FRESH) this.reloadAtTop()
        },
      ),
    )
  }

  get standIn(): ListStandIn | null {
    if (this.feed.lives.length + this.feed.banners.length > 0) return null
    if (this.isWaiting) return 'loading'
    if (!this.failure) return 'empty'
    return this.failure.answered ? 'refused' : 'offline'
  }

  /** Loads the first page. What was there stays until then, and what an older load still brings is passed over. */
  readonly load = this.latest(async (wait, { scrollToTop = false, byUser = false } = {}) => {
    const reply = await this.#ask(wait, 0)
    this.isWaiting = false
    this.#loadedAt = Date.now()
    this.failure = reply.accepted ? null : reply
    if (!reply.accepted) return this.#tell(reply, byUser)
    this.#add(emptyFeed, reply.record)
    if (scrollToTop) this.scroll.scrollTo(0)
  })

  readonly loadMore = this.once(async wait => {
    const { feed } = this
    if (!feed.hasMore || this.load.busy) return
    const reply = await this.#ask(wait, feed.offset)
    // Another list may have taken the place of this one.
    if (feed !== this.feed) return
    if (reply.accepted) this.#add(feed, reply.record)
    else this.#tell(reply, false)
  })

  readonly pullToRefresh = (): Promise<void> => this.load({ byUser: true })

  /** For the button of an empty list. */
  readonly retry = (): void => {
    this.isWaiting = true
    void this.load({ byUser: true })
  }

  /** Nowhere else, as it would take the rows away from under the reader. */
  protected reloadAtTop(): void {
    if (this.scroll.offset <= 0 && !this.load.busy) void this.load()
  }

  readonly openRoom = (room: RoomInfo): void => {
    const rooms = this.feed.lives.map(live => live.info)
    AppRouter.openRooms(this.context, { rooms, room, source: this.source })
  }

  /** A request that got no answer is sent again. */
  async #ask(wait: Wait, offset: number): Promise<ServiceReply<LivesPage>> {
    for (let tries = 1; ; tries++) {
      const reply = await wait(this.ask(offset))
      if (reply.accepted || reply.answered || tries === TRIES) return reply
      await wait(pause(PAUSE))
    }
  }

  #add(feed: LiveFeed, page: LivesPage): void {
    this.feed = addPage(feed, page)
    this.added(this.feed.lives.slice(feed.lives.length))
  }

  #tell({ answered, code, message, text }: ServiceFailure, byUser: boolean): void {
    if (answered) void makeToast(text && message && `${code} ${message}`)
    else if (byUser && !this.standIn) void makeToast(text)
  }
}
