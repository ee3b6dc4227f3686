import { useLayoutEffect, useRef } from 'react'

/** So much of the next item leads on best. With less than a little nobody sees it, and with more the row seems to end. */
const PART = 0.4
const [LITTLE, LEAST, MOST] = [0.15, 0.3, 0.8]
/** How much smaller than designed a gap may get. */
const TIGHTEST = 0.4

interface Item {
  /** From the start of the row. */
  start: number
  width: number
}

/** The gap with which the edge of a row cuts an item, and does not fall between two of them. */
export function gapThatLeadsOn(items: readonly Item[], rowWidth: number, gap: number): number {
  const next = items.findIndex(({ start, width }) => start + width > rowWidth + 1)
  const seenOf = (place: number, by = gap) => {
    const { start = 0, width = 1 } = items[place] ?? {}
    return (rowWidth - start - place * (by - gap)) / width
  }
  const gapFor = (place: number) => gap + ((seenOf(place) - PART) * (items[place]?.width ?? 0)) / place
  if (next < 1 || (seenOf(next) > LEAST && seenOf(next) < MOST)) return gap
  const tightest = TIGHTEST * gap
  if (gapFor(next) >= tightest) return gapFor(next)
  return next === 1 || seenOf(next, tightest) > LITTLE ? tightest : gapFor(next - 1)
}

/** For the `ref` of a row that scrolls aside: whatever the screen's width, a part of the first item beyond it is seen. */
export function useNextInSight<T extends HTMLElement>() {
  const ref = useRef<T>(null)
  const designed = useRef<number>(undefined)
  // With each drawing, as items come and go.
  useLayoutEffect(() => {
    const row = ref.current
    if (!row) return
    const gap = Number.parseFloat(getComputedStyle(row).columnGap) || 0
    designed.current ??= gap
    const moved = gap - designed.current
    const origin = row.getBoundingClientRect().left - row.scrollLeft
    const items = Array.from(row.children, (item, place) => {
      const { left, width } = item.getBoundingClientRect()
      return { start: left - origin - place * moved, width }
    })
    row.style.columnGap = `${gapThatLeadsOn(items, row.clientWidth, designed.current)}px`
  })
  return ref
}
