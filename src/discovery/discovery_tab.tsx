import { observer } from 'mobx-react-lite'
import { usePageState } from '../platform/pages/page_views'
import { ListEmptyView, ListLoadingView, NoNetworkEmptyView } from '../ui/lists/empty_views'
import { LVRefreshIndicator } from '../ui/lists/lv_refresh_indicator'
import { StandIn } from '../ui/lists/paged_list_view'
import { Pager } from '../ui/pagers/pager'
import { DiscoveryCard } from './discovery_card'
import styles from './discovery_tab.module.css'
import { DiscoveryTabState } from './discovery_tab_state'

/** The home page's second tab: one person a card, as high as the page. */
export const DiscoveryTab = observer(function DiscoveryTab() {
  const state = usePageState(parent => new DiscoveryTabState(parent))
  return (
    <div className={styles.tab}>
      <header className={styles.bar}>
        <h1 className={styles.title}>发现</h1>
        <button
          type="button"
          className={styles.toFirst}
          aria-label="回到第一张"
          onClick={state.scrollToFirstCard}
        />
        <button type="button" className={styles.filter} onClick={state.openFilterSheet}>
          筛选
        </button>
      </header>
      <div className={styles.cards}>
        <LVRefreshIndicator refresh={state.refresh}>
          <Cards state={state} />
        </LVRefreshIndicator>
      </div>
    </div>
  )
})

const Cards = observer(function Cards({ state }: { state: DiscoveryTabState }) {
  const { list, pager, round } = state
  if (list.standIn)
    return (
      <div className={styles.standIn}>
        <StandIn list={list} picture="live_empty" emptyText="好看的皮囊千篇一律，有趣的灵魂就在星澜" />
      </div>
    )
  return (
    <Pager
      key={round}
      className={styles.pager}
      axis="y"
      controller={pager}
      // After the last card, the one that is still on its way.
      count={list.rows.length + (list.hasMore ? 1 : 0)}
      label="推荐的人"
      pageKey={index => list.rows[index]?.user.id ?? 'next'}
      renderPage={index => {
        const person = list.rows[index]
        return person ? <DiscoveryCard person={person} state={state} /> : <NextCard list={list} />
      }}
    />
  )
})

/** Whoever is faster than the network sees this until the card is there. */
const NextCard = observer(function NextCard({ list }: Pick<DiscoveryTabState, 'list'>) {
  const retry = () => void list.loadMore({ again: true })
  return (
    <div className={styles.standIn}>
      {list.isLoadingMore ? (
        <ListLoadingView onRetry={retry} />
      ) : list.nextFailure && !list.nextFailure.answered ? (
        <NoNetworkEmptyView onRetry={retry} />
      ) : (
        <ListEmptyView
          picture="live_empty"
          text={list.nextFailure?.text || '暂时没有新的推荐'}
          onRetry={retry}
        />
      )}
    </div>
  )
})
