// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { DragScroll } from './drag_scroll'

/**
 * `startDrag` agrees to every pull; clearing the mocks before each test forgets the calls but
 * keeps that answer.
 */
const pull = { startDrag: vi.fn(() => true), drag: vi.fn(), release: vi.fn() }
let list: HTMLElement
let row: HTMLElement

beforeEach(() => {
  vi.clearAllMocks()
  document.body.innerHTML = '<div data-scroller><p></p><div data-scroller><i></i></div></div>'
  list = document.body.firstElementChild as HTMLElement
  row = list.firstElementChild as HTMLElement
  new DragScroll(list, () => pull).listen()
})

/** True when the list took the touch from the browser. */
function touch(type: string, x = 0, y = 0, target: Element = row): boolean {
  const event = new Event(type, { bubbles: true, cancelable: true })
  Object.assign(event, { touches: type === 'touchend' ? [] : [{ clientX: x, clientY: y }] })
  // `dispatchEvent` gives false once a listener has prevented the default, hence the negation.
  return !target.dispatchEvent(event)
}

test('A pull from the top follows the finger, also when its row has left the list', () => {
  touch('touchstart', 100, 100)
  // 2 pixels stay under the slop of 4. At 110 the gesture is taken, and distances count from
  // there, so 150 pulls by 40.
  expect([touch('touchmove', 100, 102), touch('touchmove', 100, 110), touch('touchmove', 100, 150)]).toEqual([
    false,
    true,
    true,
  ])
  expect(pull.drag).toHaveBeenLastCalledWith(40)
  row.remove()
  // Going back 50 uses up the 40 pulled, and the remaining 10 scroll the list. The move is still
  // heard because the listeners sit on the row itself.
  touch('touchmove', 100, 100)
  expect(pull.drag).toHaveBeenLastCalledWith(0)
  expect(list.scrollTop).toBe(10)
  touch('touchend')
  expect(pull.release).toHaveBeenCalledTimes(1)
})

test.each([
  ['upwards', 0, 0, 60],
  ['sideways', 0, 180, 120],
  ['below the list’s top', 300, 100, 180],
])('A finger that moves %s is the browser’s', (_, scrollTop, x, y) => {
  list.scrollTop = scrollTop
  touch('touchstart', 100, 100)
  // The first move gives the gesture up for good, so even the straight way down to 300 is not
  // taken.
  expect([touch('touchmove', x, y), touch('touchmove', 100, 300)]).toEqual([false, false])
  touch('touchend')
  expect(pull.startDrag).not.toHaveBeenCalled()
})

test('A list inside another does not pull the outer one', () => {
  const inner = list.querySelector('i') as Element
  // The nearest `data-scroller` above this target is the inner list, so the outer one never starts
  // to follow the finger.
  touch('touchstart', 100, 100, inner)
  expect(touch('touchmove', 100, 200, inner)).toBe(false)
})
