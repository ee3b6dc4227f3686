/*
 * Lays out the search page, with the field and a cancel button above and either the history or the
 * results below. One SearchResultPageState is made here and handed to the parts. Its keyword, not
 * the typed text, picks the lower half, so the view changes when the search timer fires and not at
 * the first letter.
 */
import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { SearchBar } from './search_bar'
import { SearchHistoryView } from './search_history_view'
import styles from './search_result_page.module.css'
import { SearchResultPageState } from './search_result_page_state'
import { SearchUserRow } from './search_user_row'

/**
 * LongList gets this one height for all rows, so a change to the layout of SearchUserRow may need
 * a change here.
 */
const ROW_HEIGHT = 64

/** Finds users by name or number. */
export const SearchResultPage = observer(function SearchResultPage() {
  const state = usePageState(parent => new SearchResultPageState(parent))
  return (
    <div className={styles.page}>
      <header className={styles.top}>
        <SearchBar state={state} />
        <button type="button" className={styles.cancel} onClick={state.close}>
          取消
        </button>
      </header>
      <div className={styles.body}>
        {state.keyword ? <Results state={state} /> : <SearchHistoryView onOpen={state.openResult} />}
      </div>
    </div>
  )
})

const Results = observer(function Results({ state }: { state: SearchResultPageState }) {
  // openResult and follow are arrow functions held in fields: they keep their this when taken off
  // the state, and stay the same between renders, so the memoized rows can skip redrawing.
  const { list, keyword, openResult, follow } = state
  return (
    <PagedListView
      className={styles.results}
      list={list}
      picture="live_empty"
      emptyText="没有搜到您要找的内容哦"
    >
      <h2 className={styles.heading}>搜索“{keyword}”</h2>
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={ROW_HEIGHT}>
        {user => <SearchUserRow user={user} onOpen={openResult} onFollow={follow} />}
      </LongList>
    </PagedListView>
  )
})
