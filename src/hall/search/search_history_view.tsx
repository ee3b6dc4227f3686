/*
 * Shows the stored search history as a row of name chips and lets the viewer open one or clear
 * them all. The view state loads the entries when it starts and again after a clear, and the view
 * draws nothing while there are none. A tapped chip is turned into a FoundUser, so that the page
 * can handle it with the same callback as a search result.
 */
import { observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { truncateText } from '../../base/utils/common_util'
import { newRecord } from '../../models/record'
import { nameOf, UserInfoModel } from '../../models/user_info_model'
import { PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Section } from '../../ui/section'
import { SearchHistory, type SearchHistoryEntry } from './search_history'
import styles from './search_history_view.module.css'
import type { FoundUser } from './search_result_page_state'

/**
 * Limit handed to truncateText for a chip's name, with … as the mark of a cut.
 */
const MAX_NAME = 8

class SearchHistoryViewState extends PageState {
  /**
   * Tracked by reference: assigning a new array redraws the view, changing this one in place would
   * not.
   */
  @observableRef accessor entries: SearchHistoryEntry[] = []

  protected override start(): void {
    void this.loadHistory()
  }

  readonly loadHistory = this.latest(async wait => {
    this.entries = await wait(SearchHistory.load())
  })

  /**
   * Nothing is deleted before the dialog is confirmed. The clear is awaited before the reload,
   * which could otherwise still read the old entries and leave them on screen.
   */
  readonly confirmClear = (): void => {
    const onConfirm = async () => {
      await SearchHistory.clear()
      await this.loadHistory()
    }
    showConfirmDialog(this.context, '确认清空全部搜索历史?', { onConfirm })
  }
}

/** The users who were opened from here before; nothing without any. */
export const SearchHistoryView = observer(function SearchHistoryView(props: {
  onOpen: (user: FoundUser) => void
}) {
  const state = usePageState(parent => new SearchHistoryViewState(parent))
  if (state.entries.length === 0) return null
  const open = ({ uid, nick }: SearchHistoryEntry) => {
    // Stored entries hold just a number and a nick, so the record starts with these two, and a
    // null uid becomes 0.
    const info = newRecord(UserInfoModel, { id: uid ?? 0, nick })
    // The history does not know whether the user is live now. With live_id null the page's
    // openResult takes its profile branch, and it also puts the user first in the history again.
    props.onOpen({ live_id: null, relation: null, info })
    AnalyticsTracker.trackClick({ eid: 'search_his_click' })
  }
  const clear = (
    <button type="button" className={styles.clear} aria-label="清空搜索历史" onClick={state.confirmClear}>
      <DeleteIcon />
    </button>
  )
  return (
    <ScrollArea>
      <Section title="搜索历史" action={clear}>
        <div className={styles.chips}>
          {state.entries.map(entry => (
            <button key={entry.uid} type="button" className={styles.chip} onClick={() => open(entry)}>
              {truncateText(nameOf({ nick: entry.nick, id: entry.uid ?? 0 }), MAX_NAME, '…')}
            </button>
          ))}
        </div>
      </Section>
    </ScrollArea>
  )
})

function DeleteIcon() {
  return (
    <svg width="19" height="19" viewBox="0 0 24 24" fill="none" aria-hidden="true">
      <path
        stroke="currentColor"
        strokeLinecap="round"
        strokeWidth="2"
        d="m5 6l.876 13.133A2 2 0 0 0 7.87 21h8.258a2 2 0 0 0 1.995-1.867L19 6M8 6l.772-2.316A1 1 0 0 1 9.721 3h4.558a1 1 0 0 1 .949.684L16 6m-6 5v5m4-5v5M4 6h16"
      />
    </svg>
  )
}
