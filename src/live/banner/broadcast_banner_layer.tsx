import { observable, observableRef } from 'mobx'
import { STAYS_LIVE } from '../../app/router/app_router'
import { openWebPage } from '../../app/router/web_page'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { showToast } from '../../ui/dialogs/toast'
import { CrossingsState } from '../crossings'
import { LayerState, layer } from '../layer'
import type { ItemTakers, RoomBroadcastMessage } from '../room_messages'
import { BroadcastBanner } from './broadcast_banner'

/** From its coming to its way out, and that way. The style sheet has the second one, too. */
const STAY = 9000
const LEAVE = 1000

const TAPPABLE = 2
/** What `urlt` says that `url` is. */
const [WEB_ADDRESS, LIVE_ID] = [1, 2]

/** News that all rooms are told, one banner after the other. */
export class BroadcastBannerController extends LayerState {
  @observableRef accessor current: RoomBroadcastMessage | null = null
  /** How many have come. */
  @observable accessor count = 0
  @observable accessor leaving = false

  override readonly items: ItemTakers = { bcst: message => this.enqueue(message) }

  enqueue(message: RoomBroadcastMessage): void {
    if (appLifecycle.isUnseen) return
    this.room.layer(CrossingsState)?.ask(STAY + LEAVE, () => this.#show(message))
  }

  #show(message: RoomBroadcastMessage): void {
    this.leaving = false
    this.current = message
    this.count++
    this.after(STAY, () => {
      this.leaving = true
    })
    this.after(STAY + LEAVE, () => {
      if (this.current === message) this.current = null
    })
    if (message.sty === TAPPABLE) AnalyticsTracker.trackVisit({ eid: 'live_broad_show', ...this.#place })
  }

  get #place() {
    return { live_id: this.room.liveId, live_uid: String(this.room.hostUid) }
  }

  isTappable({ sty, tip, url }: RoomBroadcastMessage): boolean {
    return sty === TAPPABLE && !!tip && !!url
  }

  /** The way to where the viewer is already needs no button. */
  hasButton(message: RoomBroadcastMessage): boolean {
    return this.isTappable(message) && message.url !== this.room.liveId
  }

  onBannerTap({ url, urlt }: RoomBroadcastMessage): void {
    if (urlt === WEB_ADDRESS) void openWebPage(this.context, url)
    else if (urlt === LIVE_ID) this.#goTo(url ?? '')
    AnalyticsTracker.trackClick({ eid: 'live_broad_click', ...this.#place, type: 1 })
  }

  #goTo(liveId: string): void {
    const { room } = this
    if (!room.goToRoom) showToast(STAYS_LIVE, this.context)
    else if (liveId !== room.liveId) room.goToRoom(liveId, 'broadcast')
  }
}

export const broadcastBannerLayer = layer(BroadcastBannerController, {
  overlay: ({ state }) => {
    const { current, leaving } = state
    return (
      current && (
        <BroadcastBanner
          key={state.count}
          message={current}
          leaving={leaving}
          button={state.hasButton(current) ? current.tip : null}
          onTap={state.isTappable(current) ? () => state.onBannerTap(current) : undefined}
        />
      )
    )
  },
})
