import { expect, it } from 'vitest'
import { menuLimits } from './drop_down_selector'

const anchor = (top: number) => ({ left: 0, top, width: 100, height: 30 })
const items = (count: number) => Array<number>(count).fill(48)

it.each([
  {
    name: 'with its first item over the anchor',
    top: 300,
    count: 2,
    place: { top: 283, height: 112, scroll: 0 },
  },
  { name: 'below the top edge', top: 50, count: 2, place: { top: 46, height: 112, scroll: 0 } },
  {
    name: 'as high as an anchor at the very top',
    top: 20,
    count: 2,
    place: { top: 20, height: 112, scroll: 0 },
  },
  { name: 'above the bottom edge', top: 700, count: 6, place: { top: 462, height: 304, scroll: 0 } },
  {
    name: 'no higher than the screen allows',
    top: 400,
    count: 30,
    place: { top: 46, height: 720, scroll: 0 },
  },
])('opens the menu $name', ({ top, count, place }) => {
  expect(menuLimits(anchor(top), 812, items(count))).toEqual(place)
})
