import { observer } from 'mobx-react-lite'
import { type ReactNode, use, useEffect, useRef, useState } from 'react'
import { onNetworkBack } from '../../platform/host/connectivity'
import { ProgressRing } from '../controls/progress_ring'
import { type EmptyPicture, ListEmptyView, ListLoadingView, NoNetworkEmptyView } from './empty_views'
import { LVRefreshIndicator } from './lv_refresh_indicator'
import type { PagedList } from './paged_list'
import styles from './paged_list_view.module.css'
import { ScrollerContext } from './scroll_area'
import type { ScrollController } from './scroll_controller'

export interface PagedListViewProps {
  list: Pick<
    PagedList<unknown>,
    | 'scroll'
    | 'rows'
    | 'answers'
    | 'standIn'
    | 'failure'
    | 'refresh'
    | 'restart'
    | 'hasMore'
    | 'isLoadingMore'
    | 'loadMore'
  >
  /** The rows, usually in a `LongList`. */
  children: ReactNode
  /** Lies above the rows and scrolls with them. With it, a list without rows is not empty. */
  head?: ReactNode
  /** What the list says when there is nothing in it. */
  emptyText: ReactNode
  picture?: EmptyPicture
  /** Below the last row, for those who have scrolled down to it. */
  endText?: string
  className?: string
}

/** A list that can be pulled and goes on at its end, or what is shown while it has no rows. */
export const PagedListView = observer(function PagedListView(props: PagedListViewProps) {
  const { list, children, head, endText, className } = props
  return (
    <LVRefreshIndicator className={className} controller={list.scroll} onRefresh={list.refresh}>
      {head}
      {list.standIn ? <StandIn {...props} /> : children}
      {list.hasMore && <NextPage list={list} />}
      {endText && !list.hasMore && !list.standIn && <EndOfList scroll={list.scroll} text={endText} />}
    </LVRefreshIndicator>
  )
})

type StandInProps = Pick<PagedListViewProps, 'list' | 'head' | 'emptyText' | 'picture'>

/** In place of the rows of a list that has none: says why. */
export const StandIn = observer(function StandIn({ list, head, emptyText, picture }: StandInProps) {
  const { standIn, failure, restart } = list
  useEffect(() => (standIn === 'offline' ? onNetworkBack(restart) : undefined), [standIn, restart])
  if (standIn === 'empty' && head) return null
  return (
    <div className={styles.standIn}>
      {standIn === 'loading' ? (
        <ListLoadingView onRetry={restart} />
      ) : standIn === 'offline' ? (
        <NoNetworkEmptyView onRetry={restart} />
      ) : standIn === 'refused' ? (
        <ListEmptyView picture={picture} text={failure?.text ?? ''} onRetry={restart} />
      ) : (
        <ListEmptyView picture={picture} text={emptyText} />
      )}
    </div>
  )
})

/** A list that fits on the screen needs none. */
function EndOfList({ scroll, text }: { scroll: ScrollController; text: string }) {
  const [scrolled, setScrolled] = useState(scroll.offset > 0)
  useEffect(() => scroll.listen(() => setScrolled(true)), [scroll])
  return scrolled && <p className={styles.end}>{text}</p>
}

/** Loads the next page before the end comes in sight. One that failed or brought nothing waits for the finger. */
const NextPage = observer(function NextPage({ list }: Pick<PagedListViewProps, 'list'>) {
  const place = useRef<HTMLButtonElement>(null)
  const scroller = use(ScrollerContext)
  const { rows, answers, isLoadingMore, loadMore } = list
  // Looks anew when rows have come: a page that leaves the end in sight is followed by the next one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above
  useEffect(() => {
    const look = (seen: IntersectionObserverEntry[]) => {
      if (seen.some(end => end.isIntersecting)) void loadMore()
    }
    const sight = new IntersectionObserver(look, { root: scroller?.current, rootMargin: '50% 0px' })
    if (place.current) sight.observe(place.current)
    return () => sight.disconnect()
  }, [scroller, loadMore, rows.length, answers[0]])
  return (
    <button
      ref={place}
      type="button"
      className={styles.more}
      aria-busy={isLoadingMore}
      onClick={() => loadMore({ again: true })}
    >
      {isLoadingMore && <ProgressRing size={20} stroke={2} />}
      <span key={String(isLoadingMore)}>点击加载更多</span>
    </button>
  )
})
