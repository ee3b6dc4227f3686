import { type KeyboardEvent, useEffect, useLayoutEffect, useRef } from 'react'
import { DragScroll } from '../lists/drag_scroll'
import styles from './wheel.module.css'

/** As in the style sheet. */
const ROW_HEIGHT = 40
/** More characters than this take two lines. */
const LONG = 6

export interface WheelProps {
  /** What is chosen by it, for a screen reader. */
  label: string
  rows: readonly string[]
  /** The row in the middle. */
  index: number
  /** Told of each row that comes into the middle, and of a tap on the one that lies there. */
  onChanged: (index: number) => void
}

/** Rows that turn under a finger until one lies in the middle. It fills its place; several beside each other make a date. */
export function Wheel({ label, rows, index, onChanged }: WheelProps) {
  const wheel = useRef<HTMLDivElement>(null)
  const middle = useRef(-1)
  useLayoutEffect(() => {
    // Not while it turns by itself: that would stop it.
    if (!wheel.current || middle.current === index) return
    middle.current = index
    wheel.current.scrollTop = index * ROW_HEIGHT
  }, [index])
  useEffect(() => {
    if (wheel.current) return new DragScroll(wheel.current, () => null).listen()
  }, [])

  const follow = (scrollTop: number) => {
    const row = Math.max(0, Math.min(Math.round(scrollTop / ROW_HEIGHT), rows.length - 1))
    if (row === middle.current) return
    middle.current = row
    onChanged(row)
  }
  const turnTo = (row: number) => wheel.current?.scrollTo({ top: row * ROW_HEIGHT, behavior: 'smooth' })
  const turnByKey = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key]
    if (!step) return
    event.preventDefault()
    turnTo(index + step)
  }
  return (
    <div className={styles.frame}>
      <div
        ref={wheel}
        className={styles.wheel}
        role="listbox"
        aria-label={label}
        tabIndex={0}
        data-scroller
        onScroll={event => follow(event.currentTarget.scrollTop)}
        onKeyDown={turnByKey}
      >
        {rows.map((row, place) => (
          <button
            key={row}
            type="button"
            role="option"
            className={styles.row}
            data-long={row.length > LONG || undefined}
            aria-selected={place === index}
            tabIndex={-1}
            onClick={() => (place === index ? onChanged(place) : turnTo(place))}
          >
            {row}
          </button>
        ))}
      </div>
    </div>
  )
}
