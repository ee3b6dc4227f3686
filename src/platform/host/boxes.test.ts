import { expect, it } from 'vitest'
import { type Box, cornersOf, fitted, type Hole, pathAround } from './boxes'

const box = (left: number, top: number, width: number, height: number): Box => ({ left, top, width, height })

it('shows a wide picture whole, in the middle', () => {
  expect(fitted(box(0, 0, 375, 812), 0.5)).toEqual(box(0, 312.25, 375, 187.5))
  expect(fitted(box(10, 0, 400, 100), 0.5)).toEqual(box(110, 0, 200, 100))
})

it('keeps round what is left of a card at the edge of its list', () => {
  const card = box(10, -50, 100, 200)
  expect(cornersOf(card, card, 8)).toEqual([8, 8, 8, 8])
  expect(cornersOf(box(10, 0, 100, 150), card, 8)).toEqual([0, 0, 8, 8])
})

it('opens a ground where pictures are, also where one lies over another', () => {
  const hole = (...sides: [number, number, number, number]): Hole => ({
    box: box(...sides),
    corners: [0, 0, 0, 0],
  })
  const holesIn = (holes: Hole[]) => pathAround(holes, { left: 10, top: 0 }).match(/M-?\d+ \d+/g)
  expect(holesIn([])).toBeNull()
  expect(holesIn([hole(10, 0, 50, 50), hole(60, 0, 50, 50)])).toEqual(['M0 0', 'M50 0'])
  expect(holesIn([hole(20, 10, 30, 30), hole(10, 0, 100, 50), hole(10, 0, 100, 50)])).toEqual(['M0 0'])
})
