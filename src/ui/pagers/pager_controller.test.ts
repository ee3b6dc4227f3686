// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { PagerController, restingPage } from './pager_controller'

/**
 * The count has to follow at once: it begins at 0, and `restingPage` would then bring every
 * settling page to 0.
 */
const pager = (initialPage: number, count = 5) => {
  const controller = new PagerController({ initialPage })
  controller.setCount(count)
  return controller
}

// Rows without `fling` pass undefined, so the default of 0.25 holds. At 2.3 with speed 9 the aim
// is page 3, but coming from 1 the limit is 2. With `fling: 2` a speed of 1.5 counts as none, and
// 1.05 is rounded to 1.
it.each([
  { name: 'the nearest page without speed', position: 1.4, speed: 0, from: 1, page: 1 },
  { name: 'the nearest page without speed, past the middle', position: 1.6, speed: 0, from: 1, page: 2 },
  { name: 'the next page after a short flick', position: 1.05, speed: 1.5, from: 1, page: 2 },
  {
    name: 'the same page after one that is too slow',
    position: 1.05,
    speed: 1.5,
    from: 1,
    fling: 2,
    page: 1,
  },
  { name: 'back where it came from after a flick back', position: 1.8, speed: -1, from: 1, page: 1 },
  { name: 'one page further at most', position: 2.3, speed: 9, from: 1, page: 2 },
  { name: 'no page before the first', position: 0, speed: -3, from: 0, page: 0 },
  { name: 'no page after the last', position: 4, speed: 3, from: 4, page: 4 },
])('comes to rest at $name', ({ position, speed, from, fling, page }) => {
  expect(restingPage(position, speed, from, 5, fling)).toBe(page)
})

describe('a moving pager', () => {
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'cancelAnimationFrame', 'performance'] })
  })
  afterEach(() => {
    vi.useRealTimers()
  })

  it('goes on at the speed of the finger and never past its page', () => {
    const controller = pager(1)
    controller.drag(1.3)
    // The way left is 1.3 - 2 = -0.7, so the push is 4 + 16 * -0.7 = -7.2. That makes the movement
    // begin at exactly the 4 pages a second of the finger.
    controller.settle(4, 1)
    const places: number[] = []
    for (let frame = 0; frame < 60; frame++) {
      vi.advanceTimersByTime(16)
      places.push(controller.position)
    }
    const [first = 0, second = 0, third = 0] = places
    // The first frame only sets the start of the time, so the page has not moved yet.
    expect(first).toBe(1.3)
    expect((third - second) / 0.016).toBeGreaterThan(3)
    expect(Math.max(...places)).toBe(2)
    expect(controller).toMatchObject({ page: 2, resting: true, touched: [2, 2] })
  })

  it('makes the new page current before the old one goes', () => {
    const controller = pager(0)
    controller.animateTo(1)
    // A set keeps the order in which states first came and drops repeats, so '1 of 0,1' is found
    // although it lasts a single frame.
    const steps = new Set<string>()
    for (let frame = 0; frame < 30; frame++) {
      vi.advanceTimersByTime(16)
      steps.add(`${controller.page} of ${controller.touched}`)
    }
    expect([...steps]).toEqual(['0 of 0,0', '0 of 0,1', '1 of 0,1', '1 of 1,1'])
  })

  it('lets go of the pages that a finger has flicked past, also when it never lets them rest', () => {
    const controller = pager(0, 50)
    for (let flick = 0; flick < 20; flick++) {
      const from = controller.catch()
      controller.drag(from + 0.4)
      controller.settle(5, from)
      // Too short to arrive: the page is still about 0.13 short of its target, near enough for the
      // next `catch` to round to it.
      vi.advanceTimersByTime(160)
    }
    expect(controller.resting).toBe(false)
    // Before this the range still holds three pages, 18 to 20. Catching narrows it to the two
    // around the position.
    controller.catch()
    expect(controller).toMatchObject({ page: 20, touched: [19, 20] })
  })

  it('rests at its last page when pages are taken out', () => {
    const controller = pager(4)
    controller.setCount(2)
    expect(controller).toMatchObject({ page: 1, position: 1 })
  })
})
