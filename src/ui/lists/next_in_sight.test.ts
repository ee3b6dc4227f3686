import { expect, it } from 'vitest'
import { gapThatLeadsOn } from './next_in_sight'

/** How much of the first item that does not fit is seen, from 0 to 1; null when all fit. */
function seenOfNext(count: number, width: number, gap: number, rowWidth: number): number | null {
  const items = (by: number) =>
    Array.from({ length: count }, (_, place) => ({ start: place * (width + by), width }))
  const placed = items(gapThatLeadsOn(items(gap), rowWidth, gap))
  const next = placed.find(({ start }) => start + width > rowWidth + 1)
  return next ? (rowWidth - next.start) / width : null
}

it.each([
  ['it is hidden', 5, 100, 12, 340],
  ['there is no gap to make smaller', 8, 80, 0, 402],
  ['nearly all of it is seen', 5, 100, 12, 430],
  ['it is cut already', 5, 100, 12, 390],
])('a part of the next item is seen where %s', (_, count, width, gap, rowWidth) => {
  const seen = seenOfNext(count, width, gap, rowWidth)
  expect(seen).toBeGreaterThan(0.15)
  expect(seen).toBeLessThan(0.8)
})

it('a row that fits keeps its gap', () => {
  expect(seenOfNext(3, 100, 12, 340)).toBeNull()
})
