import { computed, observable, reaction } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { forgetEndedLives } from '../app/session/ended_lives'
import { AppEventBus } from '../base/app_event_bus'
import { HomeTabChangedEvent } from '../base/events'
import { present } from '../models/record'
import type { RoomInfo } from '../models/room_info'
import type { ServiceReply } from '../net/service_reply'
import { appLifecycle } from '../platform/host/app_lifecycle'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { nextOffset, PagedList } from '../ui/lists/paged_list'
import type { PagerController } from '../ui/pagers/pager_controller'
import { isShowableHallItem, type LiveEntry, type LivesPage } from './live_feed'

/** Whoever looks at another tab for less than this finds everything as it was. */
const GLANCE = 10_000
/** Whoever comes back after this long begins at the top again. */
const LONG_AWAY = 180_000

/** A list of live rooms on one page of the hall. */
export abstract class LiveListState extends PageState {
  readonly list = new PagedList<LiveEntry, LivesPage>(this, {
    ask: (offset = 0) => this.ask(offset),
    read: page => ({ rows: present(page.data).filter(isShowableHallItem), next: nextOffset(page) }),
    keyOf: live => live.info.userInfo.id,
    onAdded: lives => this.added(lives),
    failureText: ({ answered, code, message, text }) =>
      answered && text && message ? `${code} ${message}` : '',
  })
  @observable accessor #homeTab = 'live'
  #leftAt = Date.now()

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
    forgetEndedLives(
      this.list,
      ({ info }) => info.room_id,
      // Whoever only says that somebody is not live may not have heard of it yet.
      (row, liveId) => (liveId === null ? row : null),
    )
    this.on(AppEventBus, HomeTabChangedEvent, event => {
      this.#homeTab = event.tabKey
    })
    this.own(
      reaction(
        () => this.isInFront,
        isInFront => (isInFront ? this.#comeBack() : this.#leave()),
      ),
    )
  }

  /** Whether it is the page that the home page shows, to somebody who is there. */
  @computed get isInFront(): boolean {
    return appLifecycle.state !== 'paused' && this.#homeTab === 'live' && this.pager.page === this.place
  }

  readonly openRoom = (room: RoomInfo): void => {
    const rooms = this.list.rows.map(live => live.info)
    AppRouter.openRooms(this.context, { rooms, room, source: this.source })
  }

  #leave(): void {
    this.#leftAt = Date.now()
  }

  #comeBack(): void {
    const away = Date.now() - this.#leftAt
    if (away > LONG_AWAY) void this.list.load({ toTop: true })
    else if (away > GLANCE) void this.list.load()
  }
}
