import { computed } from 'mobx'
import { type Banner, bannersOf, openBanner } from '../app/router/banner'
import { CurrentRoom } from '../app/session/current_room'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { probeLiveStreams } from '../channels/base_channel'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import { nativeLogInfo } from '../platform/log'
import { shared } from '../platform/shared'
import { ScrollHelper } from '../ui/lists/scroll_helper'
import { belongsInHall, type LiveEntry } from './live_feed'
import { LiveListState } from './live_list_state'

const FIRST_LOAD = 300
const RELOAD_EVERY = 60_000
const BETWEEN_REPORTS = 500

/** A card that was seen. */
export interface LiveExposureRecord {
  type: string | null
  live_id: string | null
  uid: number
  position: number
}

/** All live rooms: when they load anew, and which of them were seen. */
export class HallListController extends LiveListState {
  protected readonly source = 'live_feed'
  #lastReport = Date.now()
  #seen = new Set<LiveExposureRecord>()

  protected ask(offset: number) {
    nativeLogInfo(`lorvan == square load list start _offset:${offset}`)
    return HomeHallNetManager.loadHallLives(offset, this.context)
  }

  protected override start(): void {
    super.start()
    this.own(new ScrollHelper(this.list.scroll, null, { onScrollStop: () => this.#reportSeen() }).release)
    this.every(RELOAD_EVERY, () => {
      if (this.isInFront && !shared(CurrentRoom).watchedRoom) void this.list.load()
    })
    this.after(FIRST_LOAD, () => void this.list.load())
  }

  /** Two rooms a row. */
  @computed get rows(): LiveEntry[][] {
    const lives = this.list.rows
    return Array.from({ length: Math.ceil(lives.length / 2) }, (_, row) => lives.slice(row * 2, row * 2 + 2))
  }

  /** Those of the latest page that has some. */
  @computed get banners(): readonly Banner[] {
    const pages = this.list.answers.map(({ banner }) => bannersOf(banner).filter(belongsInHall))
    return pages.filter(banners => banners.length > 0).at(-1) ?? []
  }

  /** Reports a card unless the function given back takes it off before the list comes to rest. */
  readonly expose = (record: LiveExposureRecord): (() => void) => {
    this.#seen.add(record)
    return () => this.#seen.delete(record)
  }

  readonly openBanner = (link: string): void => openBanner(this.context, link)

  protected override added(lives: readonly LiveEntry[]): void {
    probeLiveStreams(lives.map(live => live.info.stream_addr).filter(Boolean))
  }

  #reportSeen(): void {
    if (this.#seen.size === 0 || Date.now() - this.#lastReport < BETWEEN_REPORTS) return
    this.#lastReport = Date.now()
    const infos = JSON.stringify([...this.#seen])
    AnalyticsTracker.trackAction({ eid: 'hall_card_show', infos, tab_key: 'live' })
    this.#seen.clear()
  }
}
