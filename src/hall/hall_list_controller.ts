import { computed } from 'mobx'
import { AppRouter } from '../app/router/app_router'
import { isOwnSchemeUrl, openSchemeLink } from '../app/router/scheme_link'
import { openWebPage } from '../app/router/web_page'
import { CurrentRoom } from '../app/session/current_room'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { AppEventBus } from '../base/app_event_bus'
import { HomeTabChangedEvent } from '../base/events'
import { probeLiveStreams } from '../channels/base_channel'
import { HomeHallNetManager } from '../net/hall/hall_net_manager'
import { nativeLogInfo } from '../platform/log'
import { shared } from '../platform/shared'
import { ScrollHelper } from '../ui/lists/scroll_helper'
import type { LiveEntry } from './live_feed'
import { LiveListLoader } from './live_list_loader'

const FIRST_LOAD = 300
const RELOAD_EVERY = 60_000
/** Whoever comes back to the tab after this long begins at the top again. */
const LONG_AWAY = 180_000
const BETWEEN_REPORTS = 500

/** A card that was seen. */
export interface LiveExposureRecord {
  type: string | null
  live_id: string | null
  uid: number
  position: number
}

/** All live rooms: when they load anew, and which of them were seen. */
export class HallListController extends LiveListLoader {
  protected readonly source = 'live_feed'
  #homeTab = 'live'
  #lastReturn = Date.now()
  #lastReport = Date.now()
  #seen = new Set<LiveExposureRecord>()

  protected ask(offset: number) {
    nativeLogInfo(`lorvan == square load list start _offset:${offset}`)
    return HomeHallNetManager.loadHallLives(offset, this.context)
  }

  protected override start(): void {
    super.start()
    this.on(AppEventBus, HomeTabChangedEvent, event => this.#changeHomeTab(event.tabKey))
    this.own(new ScrollHelper(this.scroll, null, { onScrollStop: () => this.#reportSeen() }).release)
    this.every(RELOAD_EVERY, () => {
      if (this.#homeTab === 'live' && !shared(CurrentRoom).watchedRoom) this.reloadAtTop()
    })
    this.after(FIRST_LOAD, () => void this.load())
  }

  /** Two rooms a row. */
  @computed get rows(): LiveEntry[][] {
    const { lives } = this.feed
    return Array.from({ length: Math.ceil(lives.length / 2) }, (_, row) => lives.slice(row * 2, row * 2 + 2))
  }

  /** Reports a card unless the function given back takes it off before the list comes to rest. */
  readonly expose = (record: LiveExposureRecord): (() => void) => {
    this.#seen.add(record)
    return () => this.#seen.delete(record)
  }

  readonly openBanner = (link: string): void => {
    if (isOwnSchemeUrl(link)) openSchemeLink(this.context, link)
    else void openWebPage(this.context, link, { onHostCall: this.#takeWebPageCall })
  }

  readonly #takeWebPageCall = (method: string, args: unknown): void => {
    if (method !== 'JumpPage' || typeof args !== 'string' || !this.context.mounted) return
    if (args === 'hallLive') AppRouter.resetToMain(this.context)
    else if (args === 'discovery') AppRouter.resetToDiscovery(this.context)
    else openSchemeLink(this.context, args)
  }

  protected override added(lives: readonly LiveEntry[]): void {
    probeLiveStreams(lives.map(live => live.info.stream_addr).filter(Boolean))
  }

  #changeHomeTab(key: string): void {
    this.#homeTab = key
    if (key !== 'live') return
    const wasLongAway = Date.now() - this.#lastReturn > LONG_AWAY
    this.#lastReturn = Date.now()
    if (wasLongAway) void this.load({ scrollToTop: true })
    else this.reloadAtTop()
  }

  #reportSeen(): void {
    if (this.#seen.size === 0 || Date.now() - this.#lastReport < BETWEEN_REPORTS) return
    this.#lastReport = Date.now()
    const infos = JSON.stringify([...this.#seen])
    AnalyticsTracker.trackAction({ eid: 'hall_card_show', infos, tab_key: 'live' })
    this.#seen.clear()
  }
}
