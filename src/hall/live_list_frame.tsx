import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { ListEmptyView, ListLoadingView, NoNetworkEmptyView } from '../ui/lists/empty_views'
import { LVRefreshIndicator } from '../ui/lists/lv_refresh_indicator'
import styles from './live_list_frame.module.css'
import type { LiveListLoader } from './live_list_loader'

export interface LiveListFrameProps {
  loader: LiveListLoader
  /** What the list says when nobody is live. */
  emptyText: string
  children: ReactNode
}

/** A list of rooms that can be pulled, or what is there without rows. */
export const LiveListFrame = observer(function LiveListFrame(props: LiveListFrameProps) {
  const { loader, emptyText, children } = props
  const { standIn } = loader
  return (
    <LVRefreshIndicator
      controller={loader.scroll}
      onRefresh={loader.pullToRefresh}
      onLoadMore={loader.loadMore}
      hasMore={!standIn && loader.feed.hasMore}
    >
      {standIn ? <StandIn loader={loader} emptyText={emptyText} /> : children}
    </LVRefreshIndicator>
  )
})

const StandIn = observer(function StandIn({ loader, emptyText }: Omit<LiveListFrameProps, 'children'>) {
  const { standIn, failure, retry } = loader
  return (
    <div className={styles.standIn}>
      {standIn === 'loading' ? (
        <ListLoadingView onRetry={retry} />
      ) : standIn === 'offline' ? (
        <NoNetworkEmptyView onRetry={retry} />
      ) : (
        <ListEmptyView picture="live_empty2" text={failure?.text ?? emptyText} onRetry={retry} />
      )}
    </div>
  )
})
