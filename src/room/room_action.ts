import { observableRef, when } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { AppEventBus } from '../base/app_event_bus'
import { RoomSwitchEvent } from '../base/events'
import { type RoomInfo, roomInfoForRoomId } from '../models/room_info'
import { nativeLogInfo } from '../platform/log'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'
import { PagerController } from '../ui/pagers/pager_controller'
import type { RoomPageState } from './room_page_state'

export interface RoomActionOptions {
  /** The rooms to page through; none for a single room. */
  rooms: readonly RoomInfo[] | null
  room: RoomInfo
  /** Where the viewer came from. */
  source: string
}

/** Enough that nobody comes to the end. */
const PAGES = 10_000

/** Visits lie above one another when a room opens other rooms; only the latest one is in its room. */
class RoomVisits {
  latest: RoomAction | null = null
}

/**
 * One visit to the live rooms: which room each page of the pager shows, and which of them is entered. A visit that
 * opens above another one takes its place until it ends.
 */
export class RoomAction extends PageState {
  readonly pager: PagerController
  /** The room page that has entered its room. */
  currentPage: RoomPageState | null = null
  readonly source: string
  /** On iOS a visit that was interrupted, in whichever room, ends on a fresh home page. */
  resumeToMain = false
  @observableRef accessor #rooms: RoomInfo[]
  /** The place of page 0 in the list of rooms. */
  #offset = 0
  #pages = new Set<RoomPageState>()
  /** The pager's pages of the latest jump, and what led to it. */
  #jump: { from: number; to: number; source: string } | null = null

  constructor(parent: PageState | PageContext, { rooms, room, source }: RoomActionOptions) {
    super(parent)
    this.source = source
    this.#rooms = rooms?.includes(room) ? [...rooms] : [room, ...(rooms ?? [])]
    this.pager = new PagerController({ initialPage: this.#rooms.indexOf(room) })
  }

  protected override start(): void {
    nativeLogInfo('lorvan == RoomPage root initState.')
    const visits = shared(RoomVisits)
    const below = visits.latest
    below?.currentPage?.suspend()
    visits.latest = this
    this.own(() => {
      if (!this.isLatest) return
      visits.latest = below?.alive ? below : null
      visits.latest?.activatePage()
    })
    // A back key leaves the room as its own button does.
    this.context.route.onBack = () => {
      this.currentPage?.leavePage()
      return this.currentPage === null
    }
    this.on(AppEventBus, RoomSwitchEvent, ({ roomId, hostUid }) => {
      if (!this.isLatest) return
      if (roomId) this.insertAndJumpRoom(roomId, { hostUid, fromLink: true })
      else if (hostUid > 0) AppRouter.openUserProfile(this.context, hostUid)
    })
  }

  protected override release(): void {
    nativeLogInfo('lorvan == RoomPage root dispose.')
  }

  /** Several rooms go round, and nobody comes to the end of them; a single one has no neighbour. */
  get pageCount(): number {
    return this.#rooms.length > 1 ? PAGES : 1
  }

  /** No other visit lies above this one. */
  get isLatest(): boolean {
    return shared(RoomVisits).latest === this
  }

  /** Enters the room on screen, if there is one to enter. */
  activatePage(): void {
    for (const page of this.#pages) page.activate()
  }

  get currentIndex(): number {
    return this.pager.page
  }

  /** The rooms go round: after the last one comes the first. */
  roomAt(page: number): RoomInfo {
    const count = this.#rooms.length
    const place = (((page + this.#offset) % count) + count) % count
    return this.#rooms[place] as RoomInfo
  }

  /** Where the viewer came from to the room that is being entered. What led to a jump counts for that jump alone. */
  takeEntrySource(page: number): string {
    const jumped = this.#jump?.to === page ? this.#jump.source : ''
    if (this.#jump) this.#jump.source = ''
    return jumped || this.source
  }

  /**
   * A room is entered when the one before it has been left: the first page at once, a later one when it is the last
   * that is left.
   */
  registerPage(page: RoomPageState): void {
    this.#pages.add(page)
    if (this.#pages.size === 1) page.onPageSelected(true)
  }

  unregisterPage(page: RoomPageState): void {
    this.#pages.delete(page)
    if (this.currentPage === page) this.currentPage = null
    const [last] = this.#pages
    if (last && this.#pages.size === 1) last.onPageSelected(false)
  }

  /**
   * Puts a room beside the present one and turns to it: before it when it was there already, else after it. So the
   * viewer finds the way back with one swipe, however long the list is.
   */
  insertAndJumpRoom(
    roomId: string,
    {
      source = '',
      hostUid = 0,
      fromLink = false,
    }: { source?: string; hostUid?: number; fromLink?: boolean } = {},
  ): void {
    const page = this.currentIndex
    const present = this.roomAt(page)
    if (!roomId || roomId === present.room_id) return
    const found = this.#rooms.findIndex(room => room.room_id === roomId)
    const goesBack = page > 0 && found >= 0 && found < this.#rooms.indexOf(present)
    const room = { ...roomInfoForRoomId(roomId), hostUid, fromLink }
    const others = this.#rooms.filter(other => other.room_id !== roomId)
    this.#rooms = others.toSpliced(others.indexOf(present) + (goesBack ? 0 : 1), 0, room)
    this.#offset = this.#rooms.indexOf(present) - page
    this.pager.setCount(this.pageCount)
    this.#jump = { from: page, to: goesBack ? page - 1 : page + 1, source }
    this.pager.animateTo(this.#jump.to)
  }

  /** Keeps what was loaded of a room, for the way back to it. */
  keepRoom(room: RoomInfo): void {
    this.#rooms = this.#rooms.map(other => (other.room_id === room.room_id ? room : other))
  }

  /** Turns back from a room that a jump led to and that is not there. False when the page has another past. */
  returnFromJump(page: number): boolean {
    if (this.#jump?.to !== page) return false
    const { from } = this.#jump
    const [missing, before] = [this.roomAt(page), this.roomAt(from)]
    this.#jump = null
    this.pager.animateTo(from)
    this.own(
      when(
        () => this.pager.page === from && this.pager.position === from,
        () => {
          this.#rooms = this.#rooms.filter(room => room !== missing)
          this.#offset = this.#rooms.indexOf(before) - from
        },
      ),
    )
    return true
  }
}
