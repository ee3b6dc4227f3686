// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { currentDotColor } from './dots_page_indicator'
import { PagerController } from './pager_controller'
import { indicatorPlace, SwipeTabBar, tabScale } from './swipe_tab_bar'

// Tabs of 44 with gaps of 18 have their middles 62 apart, the first at 22. At 1.3 the middle is
// 1.3 * 62 + 22 = 102.6, and the length 62 * 0.3 * 1.5 + 10 = 37.9. At 1.7 the length is the same,
// as the nearer tab is again 0.3 away.
it.each([
  { position: 0, length: 10, middle: 22 },
  { position: 0.5, length: 56.5, middle: 53 },
  { position: 1.3, length: 37.9, middle: 102.6 },
  { position: 1.7, length: 37.9, middle: 127.4 },
])('draws the line of $length in the middle below position $position', ({ position, length, middle }) => {
  const line = indicatorPlace(position, 44, 18)
  expect(line.length).toBeCloseTo(length)
  expect(line.left + line.length / 2).toBeCloseTo(middle)
})

it('draws a tab whole on its own page and smallest one page away', () => {
  // Three pages away gives the same as one, because the closeness is never less than 0.
  expect([tabScale(1, 1, 0.9), tabScale(1, 2, 0.9), tabScale(1, 4, 0.9)]).toEqual([1, 0.9, 0.9])
  expect(tabScale(0, 0.5, 0.9)).toBe(tabScale(1, 0.5, 0.9))
})

it('tints the current dot yellow', () => {
  expect(currentDotColor('#cccccc')).toBe('rgb(244 207 89)')
})

it('turns to a tapped tab, also back to the one that the pages are leaving', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const controller = new PagerController()
  controller.setCount(2)
  // The mock does not move anything, so the position changes only by the drag below.
  const animate = vi.spyOn(controller, 'animateTo').mockReturnValue()
  const place = document.createElement('div')
  const root = createRoot(place)
  await act(async () =>
    root.render(<SwipeTabBar controller={controller} itemCount={2} itemWidth={44} itemBuilder={String} />),
  )
  const tapFirst = () => act(async () => place.querySelector('button')?.click())
  await tapFirst()
  expect(animate).not.toHaveBeenCalled()
  // Half-way, `page` is still 0 while the position is 0.5. The tab compares the position, so a tap
  // on the first one does turn back.
  await act(async () => controller.drag(0.5))
  await tapFirst()
  expect(animate).toHaveBeenCalledWith(0)
  await act(async () => root.unmount())
})
