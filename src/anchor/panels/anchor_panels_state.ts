import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { PanelsState } from '../../live/doors'
import type { GiftMessage, ItemTakers } from '../../live/room_messages'
import { nameOf } from '../../models/user_info_model'
import type { LiveEndStat } from '../../net/live/live_end_stat'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { PagedList } from '../../ui/lists/paged_list'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'

/** The place of each panel in the tab bar. */
export const PANELS = ['gift', 'chat', 'tools'] as const
type PanelName = (typeof PANELS)[number]

const EVENTS = {
  gift: 'live_gift_contribution',
  chat: 'live_chatting_pannel',
  tools: 'live_tools_pannel',
}

/** A long show brings more than anybody reads, and a phone has no room for all of it. */
const KEPT_GIFTS = 10_000

/** A gift counts when the platform has booked it. */
const BOOKED = 1000
/** From one question for the income to the next, whatever comes in. */
const RELOAD = 5000

export interface GiftRecord {
  id: number
  sender: string
  picture: string | null
  name: string
  count: number
}

/** What lies at the lower end of the own room: what the show has brought, the chat, or the tools. */
export class AnchorPanelsState extends PanelsState<BroadcasterLivePageState> {
  @observable accessor panel: PanelName = 'chat'
  /** Who has given how much so far. The answer also holds the totals. */
  readonly contributors = new PagedList(this, {
    ask: () => LiveNetManager.loadLiveFigures(this.room.liveId, 'board_list', this.context),
    read: ({ list }: LiveEndStat) => ({ rows: list }),
    changesInPlace: true,
  })
  /** The gifts of this show, in the order in which they came. */
  @observableRef accessor gifts: readonly GiftRecord[] = []
  #nextGift = 1
  #arrived: GiftRecord[] = []
  #askedAt = 0
  #isDue = false

  override readonly items: ItemTakers = { gift: message => this.#keep(message) }

  get coversChat(): boolean {
    return this.panel !== 'chat'
  }

  switchPanel(panel: PanelName): void {
    if (panel === this.panel) return
    this.panel = panel
    AnalyticsTracker.trackAction({ eid: EVENTS[panel], live_id: this.room.liveId })
    if (panel === 'gift') this.reloadIncome({ isAwaited: true })
  }

  readonly shareLive = (): void => {
    const { liveId, ownUid: uid } = this.room
    this.switchPanel('chat')
    const room = { live_id: liveId, live_uid: uid }
    AnalyticsTracker.trackClick({ eid: 'share_click', type: 'live', stage: 'pub', ...room })
    AppRouter.openPage(this.context, 'share', { uid, liveId })
  }

  /** A failed answer changes nothing that is shown. */
  readonly reloadIncome = ({ isAwaited = false } = {}): void => {
    this.#askedAt = Date.now()
    void this.contributors.load({ isAwaited })
  }

  /** After gifts, while somebody looks. */
  #reloadSoon(): void {
    if (this.#isDue) return
    this.#isDue = true
    this.after(Math.max(BOOKED, this.#askedAt + RELOAD - Date.now()), () => {
      this.#isDue = false
      // A new question would drop an answer that takes longer than this.
      if (this.contributors.firstPage) this.#reloadSoon()
      else if (this.panel === 'gift') this.reloadIncome()
    })
  }

  /** Gifts come in bursts: the list is made anew once for all of a moment. */
  #keep({ gift, sender, gift_num }: GiftMessage): void {
    if (!gift?.gift_id) return
    if (this.#arrived.length === 0) this.after(300, () => this.#showArrived())
    this.#arrived.push({
      id: this.#nextGift++,
      sender: nameOf(sender),
      picture: gift.gift_img,
      name: gift.gift_name ?? '',
      count: gift_num ?? 0,
    })
  }

  #showArrived(): void {
    this.gifts = [...this.gifts, ...this.#arrived].slice(-KEPT_GIFTS)
    this.#arrived = []
    if (this.panel === 'gift') this.#reloadSoon()
  }
}
