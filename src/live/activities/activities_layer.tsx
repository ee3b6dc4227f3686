import { observableRef } from 'mobx'
import { createElement, type ReactNode } from 'react'
import { tellUnopened } from '../../app/router/launch_web_page'
import { AuditSwitch } from '../../app/session/audit_switch'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { present } from '../../models/record'
import { LiveNetManager } from '../../net/live/live_net_manager'
import type { PlayActivity } from '../../net/live/play_activity'
import type { PopupEntry } from '../../net/live/popup_entry_reply'
import { askUntilHeard } from '../../net/service_reply'
import { UrlBuilder, withQuery } from '../../net/url_builder'
import { pause } from '../../platform/deferred'
import { lazyView } from '../../platform/pages/lazy_view'
import { shared } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { loadForSheet, type SheetOptions, showSheet } from '../../ui/dialogs/sheet'
import { webOriginOf } from '../../ui/web/js_bridge_messenger'
import { PlayState } from '../doors'
import { layer } from '../layer'
import { RoomActivityBanner } from './room_activity_banner'

const PlayActivitySheet = lazyView(async () => (await import('./play_activity_sheet')).PlayActivitySheet)
const H5Popup = lazyView(async () => (await import('./h5_popup')).H5Popup)

/** Not for rooms that a finger only passes. */
const LOAD = 500
/** A moment after the room has begun, so that the first tap finds the code there. */
const PRELOAD = 3000
/** A host that has not said what all web pages get by then will not. */
const PATIENCE = 8000

/** What goes on beside the live: pictures that float over it, and games and events that open as popups. */
export class ActivitiesState extends PlayState {
  @observableRef accessor #entries: readonly PopupEntry[] = []
  @observableRef accessor #plays: readonly PlayActivity[] = []
  /** Those that the user has not opened on this phone. */
  @observableRef accessor #unopened: readonly PlayActivity[] = []

  protected override start(): void {
    this.after(LOAD, () => {
      void this.#loadEntries()
      void this.#loadPlays()
    })
    this.after(PRELOAD, () => {
      for (const view of [PlayActivitySheet, H5Popup]) view.preload().catch(() => {})
    })
  }

  /** The app store sees neither these nor those below. */
  get entries(): readonly PopupEntry[] {
    return shared(AuditSwitch).reviewing ? [] : this.#entries
  }

  get plays(): readonly PlayActivity[] {
    return shared(AuditSwitch).reviewing ? [] : this.#plays
  }

  get hasNew(): boolean {
    return this.plays.some(play => this.isNew(play))
  }

  isNew(play: PlayActivity): boolean {
    return this.#unopened.includes(play)
  }

  readonly #loadEntries = this.once(async wait => {
    const reply = await askUntilHeard(wait, () => LiveNetManager.fetchLiveWidgetList(this.context))
    if (reply.accepted) this.#entries = present(reply.record.data).filter(({ show }) => show)
  })

  readonly #loadPlays = this.once(async wait => {
    const reply = await askUntilHeard(wait, () => LiveNetManager.loadActivityInfo(this.context))
    if (!reply.accepted) return
    this.#plays = present(reply.record.data?.list).filter(({ play_switch }) => play_switch === 1)
    await this.#refreshRedDot()
  })

  readonly openPlaySheet = this.once(async wait => {
    const { liveId: live_id, hostUid: live_uid } = this.room
    AnalyticsTracker.trackClick({ eid: 'share_click', type: 'live', stage: 'pub', live_id, live_uid })
    if (await wait(loadForSheet(PlayActivitySheet, this.context)))
      this.#show(() => createElement(PlayActivitySheet, { activities: this }))
  })

  /** Opens its page in the place of the sheet on which it was tapped. Of several taps the last one counts. */
  readonly openActivity = this.latest(async (wait, play: PlayActivity) => {
    const { room, context } = this
    const { top } = context.navigator
    const isStillHere = context.markPlace()
    const { play_id, play_url } = play
    void this.#markOpened(play)
    const place = { live_id: room.liveId, live_uid: room.hostUid }
    AnalyticsTracker.trackClick({ eid: 'live_play_click', play_id: play_id ?? 0, ...place })
    if (!play_url) return
    const address = withQuery(play_url, `liveid=${room.liveId}&live_ownerid=${room.hostUid}`)
    const asked = UrlBuilder.withCommonParams(address).catch(() => '')
    const url = await wait(Promise.race([asked, pause(PATIENCE).then(() => '')]))
    if (!(await wait(isStillHere()))) return
    if (!webOriginOf(url)) return tellUnopened(context)
    if (!(await wait(loadForSheet(H5Popup, context)))) return
    if (top !== context.route) top?.close()
    // The live goes on in full light.
    const look = { barrierColor: 'transparent' }
    this.#show(() => createElement(H5Popup, { room, url, playId: play_id ?? 0 }), look)
  })

  async #markOpened(play: PlayActivity): Promise<void> {
    await settingsStore.set(this.#keyOf(play), true)
    await this.#refreshRedDot()
  }

  async #refreshRedDot(): Promise<void> {
    const opened = await Promise.all(this.#plays.map(play => settingsStore.getBool(this.#keyOf(play))))
    this.#unopened = this.#plays.filter((_, place) => !opened[place])
  }

  #keyOf({ play_id }: PlayActivity): string {
    return `has_click_play_${play_id}_${this.room.ownUid}`
  }

  /** Whatever opens over the room goes with it. */
  #show(build: () => ReactNode, options?: SheetOptions<unknown>): void {
    this.closeAtEnd(showSheet(this.context, build, options))
  }
}

export const activitiesLayer = layer(ActivitiesState, {
  overlay: ({ state }) =>
    state.entries.length > 0 && <RoomActivityBanner room={state.room} entries={state.entries} />,
})
