import {
  type CSSProperties,
  createContext,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { reportUncaught } from '../../platform/guarded_zone'
import { ProgressRing } from '../controls/progress_ring'
import { DragScroll, type PullTarget } from './drag_scroll'
import styles from './scroll_area.module.css'
import type { ScrollController } from './scroll_controller'

/** The element that scrolls the lists inside it. */
export const ScrollerContext = createContext<RefObject<HTMLElement | null> | null>(null)

export interface ScrollAreaProps {
  children: ReactNode
  /** Loads the next page. Called before the end comes in sight, once at a time. */
  onLoadMore?: () => Promise<unknown>
  /** Whether there is a next page. */
  hasMore?: boolean
  /** What opens when the list is pulled down from its top. */
  pull?: PullTarget
  /** For whoever watches or moves the place of the list. */
  controller?: ScrollController
  className?: string
  style?: CSSProperties
}

/** Scrolls its content up and down, by finger, wheel and mouse. It fills its place. */
export function ScrollArea(props: ScrollAreaProps) {
  const { children, onLoadMore, hasMore = false, pull, className = '', style } = props
  const scroller = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    props.controller?.attach(scroller.current)
    return () => props.controller?.attach(null)
  }, [props.controller])
  const pullTarget = useRef(pull)
  pullTarget.current = pull
  useEffect(() => {
    if (scroller.current) return new DragScroll(scroller.current, () => pullTarget.current ?? null).listen()
  }, [])
  const { isLoading, loadNow } = useLoadMore(scroller, hasMore ? onLoadMore : undefined)
  return (
    <div ref={scroller} className={`${styles.scroller} ${className}`} style={style} data-scroller="">
      <ScrollerContext value={scroller}>{children}</ScrollerContext>
      {hasMore && (
        <div className={styles.more}>
          {isLoading ? (
            <ProgressRing size={20} stroke={2} />
          ) : (
            // Comes in sight only when a page has failed or brought nothing.
            <button type="button" onClick={loadNow}>
              点击加载更多
            </button>
          )}
        </div>
      )}
    </div>
  )
}

function useLoadMore(scroller: RefObject<HTMLElement | null>, load: (() => Promise<unknown>) | undefined) {
  const [isLoading, setLoading] = useState(false)
  const latest = useRef({ load, isLoading: false, heightBefore: -1 })
  latest.current.load = load
  const [loadNow] = useState(() => () => {
    const now = latest.current
    if (!now.load || now.isLoading) return
    now.isLoading = true
    now.heightBefore = scroller.current?.scrollHeight ?? -1
    setLoading(true)
    now
      .load()
      .catch(reportUncaught)
      .finally(() => {
        now.isLoading = false
        setLoading(false)
      })
  })
  useEffect(() => {
    const list = scroller.current
    if (!list) return
    const check = () => {
      const left = list.scrollHeight - list.scrollTop - list.clientHeight
      // A hidden list has no height, and is not at its end.
      if (list.clientHeight > 0 && left <= list.clientHeight / 2) loadNow()
    }
    list.addEventListener('scroll', check, { passive: true })
    // Pages too short to scroll are followed by the next one; a page that brought nothing waits for the finger.
    const sizes = new ResizeObserver(() => list.scrollHeight !== latest.current.heightBefore && check())
    for (const part of [list, ...list.children]) sizes.observe(part)
    return () => {
      list.removeEventListener('scroll', check)
      sizes.disconnect()
    }
  }, [scroller, loadNow])
  return { isLoading, loadNow }
}
