import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/page_views'
import { ListEmptyView, ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { LongList } from '../../ui/lists/long_list'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { SearchBar } from './search_bar'
import { SearchHistoryView } from './search_history_view'
import styles from './search_result_page.module.css'
import { SearchResultPageState } from './search_result_page_state'
import { SearchUserRow } from './search_user_row'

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
  const { keyword, found, failure, search } = state
  if (state.isWaiting) return <ListLoadingView onRetry={search} />
  if (found.length === 0) {
    if (!failure) return <ListEmptyView picture="live_empty" text="没有搜到您要找的内容哦" />
    if (!failure.answered) return <NoNetworkEmptyView onRetry={search} />
    return <ListEmptyView picture="live_empty" text={failure.text} onRetry={search} />
  }
  return (
    <ScrollArea
      key={keyword}
      controller={state.scroll}
      onLoadMore={state.loadMore}
      hasMore={state.hasMore}
      className={styles.results}
    >
      <h2 className={styles.heading}>搜索“{keyword}”</h2>
      <LongList rows={found} rowKey={({ info }) => info.id} rowHeight={ROW_HEIGHT}>
        {user => <SearchUserRow user={user} onOpen={state.openResult} onFollow={state.follow} />}
      </LongList>
    </ScrollArea>
  )
})
