import { observer } from 'mobx-react-lite'
import { useEffect, useRef, useState } from 'react'
import { LottieView } from '../../platform/movies/lottie_view'
import styles from './lv_refresh_indicator.module.css'
import { LVRefreshIndicatorState } from './lv_refresh_indicator_state'
import { ScrollArea, type ScrollAreaProps } from './scroll_area'

interface LVRefreshIndicatorProps extends Omit<ScrollAreaProps, 'pull'> {
  /** Loads the list anew; the header closes when it ends, whatever the outcome. */
  onRefresh?: () => Promise<unknown>
  /** In place of `onRefresh`, for a page that also starts refreshes itself. */
  refresh?: LVRefreshIndicatorState
}

/** How much of the finger's way opens the header: it keeps up with the finger at first, then holds against it. */
const FOLLOW = 0.8

/** A scrolling list that loads anew when it is pulled down. */
export const LVRefreshIndicator = observer(function LVRefreshIndicator(props: LVRefreshIndicatorProps) {
  const { onRefresh, refresh: given, className = '', ...list } = props
  const latest = useRef(onRefresh)
  latest.current = onRefresh
  const [own] = useState(() => new LVRefreshIndicatorState(async () => latest.current?.()))
  const refresh = given ?? own
  const [pull] = useState(() => ({
    startDrag: () => refresh.startDrag(),
    drag: (distance: number) => refresh.drag(distance * FOLLOW),
    release: () => refresh.release(),
  }))
  useEffect(() => () => refresh.reset(), [refresh])
  const { mode, headerHeight } = refresh
  return (
    <div
      className={`${styles.frame} ${className}`}
      data-settling={(mode !== null && mode !== 'drag' && mode !== 'armed') || undefined}
      aria-busy={mode === 'refresh' || undefined}
    >
      <button type="button" className={styles.reload} onClick={() => refresh.show()}>
        重新加载
      </button>
      {mode !== null && (
        <div className={styles.header} style={{ height: headerHeight }}>
          <LottieView className={styles.animation} src="/assets/lottie/refresh/data.json" />
        </div>
      )}
      <ScrollArea
        {...list}
        className={styles.list}
        pull={pull}
        style={{ ...list.style, transform: mode === null ? undefined : `translateY(${headerHeight}px)` }}
      />
    </div>
  )
})
