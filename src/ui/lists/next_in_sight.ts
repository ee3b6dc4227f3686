import { useLayoutEffect, useRef } from 'react'

/** So much of the next item leads on. With less nobody sees it, and with more the row seems to end with it. */
const PART = 0.4
const [LEAST, MOST] = [0.3, 0.8]

interface Item {
  /** From the start of the row. */
  start: number
  width: number
}

/** The gap with which the edge of a row cuts an item, and does not fall between two of them. */
export function gapThatLeadsOn(items: readonly Item[], rowWidth: number, gap: number): number {
  const next = items.findIndex(({ start, width }) => start + width > rowWidth + 1)
  const gapFor = (place: number) => {
    const { start = 0, width = 0 } = items[place] ?? {}
    return gap + (rowWidth - start - PART * width) / place
  }
  const { start = 0, width = 1 } = items[next] ?? {}
  const seen = (rowWidth - start) / width
  if (next < 1 || (seen > LEAST && seen < MOST)) return gap
  return gapFor(next) >= 0 || next === 1 ? Math.max(0, gapFor(next)) : gapFor(next - 1)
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
