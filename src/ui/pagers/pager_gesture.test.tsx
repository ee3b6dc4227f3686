// @vitest-environment jsdom
import type { PointerEvent } from 'react'
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { PagerController } from './pager_controller'
import { usePagerGesture } from './pager_gesture'

type Handlers = Partial<
  Record<'onPointerDown' | 'onPointerMove' | 'onPointerUp', (event: PointerEvent<HTMLElement>) => void>
>

/**
 * Copies the handlers out at each render, so that a test can call them without real DOM events.
 */
function Probe({ controller, handlers }: { controller: PagerController; handlers: Handlers }) {
  Object.assign(handlers, usePagerGesture(controller, 'x', true))
  return null
}

async function openPager() {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const controller = new PagerController({ initialPage: 1 })
  controller.setCount(3)
  const handlers: Handlers = {}
  // The handlers are filled in by the render, so it has to be over before a test puts a finger
  // down.
  await act(async () =>
    createRoot(document.createElement('div')).render(<Probe controller={controller} handlers={handlers} />),
  )
  /** The list around the pages, once it is pulled down. */
  let pulled: object | null = null
  // Being 100 wide, it makes 10 pixels a tenth of a page. `closest` answers the search for a
  // pulled list.
  const box = { clientWidth: 100, dataset: {}, setPointerCapture() {}, closest: () => pulled }
  let timeStamp = 0
  const finger = (x: number, isPrimary = true) =>
    ({
      pointerId: isPrimary ? 1 : 2,
      isPrimary,
      button: 0,
      clientX: x,
      clientY: 0,
      timeStamp: timeStamp++,
      target: document.body,
      currentTarget: box,
    }) as unknown as PointerEvent<HTMLElement>
  return {
    controller,
    pullList: () => {
      pulled = {}
    },
    down: (x: number, isPrimary?: boolean) => handlers.onPointerDown?.(finger(x, isPrimary)),
    move: (x: number, isPrimary?: boolean) => handlers.onPointerMove?.(finger(x, isPrimary)),
    up: (x: number) => handlers.onPointerUp?.(finger(x)),
  }
}

// The first pager never hears its finger leave and so still owns pointer 1; a new primary finger
// has to clear that. The drag begins at 80, after 10 pixels, so moving to 30 gives 1 + 50 / 100 =
// 1.5. The second finger changes nothing. The next one catches the pages at 1.5, begins at 80
// again and adds 0.1.
it('follows the first finger, and the next one when nobody has heard the last one leave', async () => {
  const gone = await openPager()
  gone.down(90)
  gone.move(80)
  const pager = await openPager()
  pager.down(90)
  pager.move(80)
  pager.down(10, false)
  pager.move(60, false)
  pager.move(30)
  expect(pager.controller.position).toBeCloseTo(1.5)
  pager.down(90)
  pager.move(80)
  pager.move(70)
  expect(pager.controller.position).toBeCloseTo(1.6)
})

it('leaves a finger to the list that it has pulled down, until it comes again', async () => {
  const { controller, down, move, pullList } = await openPager()
  down(50)
  pullList()
  // These 10 pixels are enough for a drag, but the pulled list makes the gesture drop the finger,
  // so the move to 10 finds no drag.
  move(40)
  move(10)
  expect(controller.position).toBe(1)
})

// The two ways lie on either side of the 25 pixels that a tap may slip; below that the speed given
// is 0.
it.each([
  ['no page for a tap that slips', 24, 0],
  ['one for a short flick', 26, 1],
])('turns %s', async (_, way, direction) => {
  const { controller, down, move, up } = await openPager()
  const settle = vi.spyOn(controller, 'settle')
  down(90)
  move(80)
  move(90 - way)
  up(90 - way)
  // NaN stands for a `settle` that was never called, and fails both rows.
  expect(Math.sign(settle.mock.lastCall?.[0] ?? Number.NaN)).toBe(direction)
})
