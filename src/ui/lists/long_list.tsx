import {
  type Key,
  type MouseEvent,
  type ReactNode,
  type Ref,
  use,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { Virtualizer, type VirtualizerHandle } from 'virtua'
import { UNSEEN } from '../../platform/pages/tap_guard'
import { ScrollerContext } from './scroll_area'

interface LongListProps<Row> {
  rows: readonly Row[]
  /** What tells a row from the others, whatever its place. Without it, its place does. */
  rowKey?: (row: Row) => Key
  children: (row: Row, place: number) => ReactNode
  /** The height of most rows. */
  rowHeight?: number
  /** Set while rows are added at the top, so that those on the screen stay where they are. */
  growsUpwards?: boolean
  /** Scrolls to a row. */
  ref?: Ref<VirtualizerHandle>
}

/** The rows of a list inside a `ScrollArea` or `LVRefreshIndicator`. Only those near the screen are mounted. */
export function LongList<Row>(props: LongListProps<Row>) {
  const { rows, rowKey, children, rowHeight, growsUpwards, ref } = props
  const scroller = use(ScrollerContext)
  if (!scroller) throw new Error('A LongList belongs inside a ScrollArea')
  const place = useRef<HTMLDivElement>(null)
  const [top, setTop] = useState(0)
  const latest = useRef(rows)
  const change = useMemo(() => {
    const before = latest.current
    latest.current = rows
    return { before, at: performance.now() }
  }, [rows])
  /** When it took the place of another row, if that was the last change. */
  const replacedAt = (row: Row, place: number) => {
    const placeBefore = growsUpwards ? place + change.before.length - rows.length : place
    const before = change.before[placeBefore]
    const isOther = before !== undefined && rowKey?.(before) !== rowKey?.(row)
    return isOther ? change.at : Number.NEGATIVE_INFINITY
  }
  useLayoutEffect(() => {
    const list = place.current
    const area = scroller.current
    if (!list || !area) return
    // What lies above the rows may change its height without them.
    const topOf = (part: HTMLElement) => part.getBoundingClientRect().top
    const measure = () => setTop(Math.round(topOf(list) - topOf(area) + area.scrollTop))
    const sizes = new ResizeObserver(measure)
    if (area.firstElementChild) sizes.observe(area.firstElementChild)
    measure()
    return () => sizes.disconnect()
  }, [scroller])
  return (
    <div ref={place}>
      <Virtualizer
        ref={ref}
        data={rows}
        scrollRef={scroller}
        startMargin={top}
        itemSize={rowHeight}
        shift={growsUpwards}
        as="ul"
        item="li"
      >
        {(row, at) => (
          <Row key={rowKey?.(row) ?? at} since={replacedAt(row, at)}>
            {children(row, at)}
          </Row>
        )}
      </Virtualizer>
    </div>
  )
}

/** `since`: when it came under a finger that may have meant another row. */
function Row({ since, children }: { since: number; children: ReactNode }) {
  const keepStrayTap = (event: MouseEvent) => {
    // Keys and screen readers know their target.
    if (event.detail === 0 || event.timeStamp - since > UNSEEN) return
    event.preventDefault()
    event.stopPropagation()
  }
  return (
    <div style={{ display: 'contents' }} onClickCapture={keepStrayTap}>
      {children}
    </div>
  )
}
