import { AnalyticsTracker } from '../../base/analytics_tracker'
import { PageState } from '../../platform/pages/page_state'
import { PagerController } from '../../ui/pagers/pager_controller'

/** Whoever turns back sooner has not seen the board. */
const SEEN_AFTER = 300

/** The two tabs of a broadcaster's board: 0 the periods that run, 1 those before. */
export class LiveBoardPageState extends PageState {
  readonly tabs = new PagerController()
  #tracked = 0

  protected override start(): void {
    // Whatever tab is shown by then, a board begins with its first.
    this.after(SEEN_AFTER, () => this.#tell(0))
  }

  /** Also for a tab that is shown already. */
  selectTab(tab: number): void {
    this.#track(tab)
    this.tabs.animateTo(tab)
  }

  /** By a tap, or by a swipe of which nobody knows yet. */
  readonly onTabShown = (tab: number): void => {
    if (tab !== this.#tracked) this.#track(tab)
  }

  #track(tab: number): void {
    this.#tracked = tab
    this.#tell(tab)
  }

  #tell(tab: number): void {
    AnalyticsTracker.trackClick({ eid: 'live_board_show', tab_key: String(tab + 1) })
  }
}
