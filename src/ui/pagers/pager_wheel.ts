/*
 * Turns pages by wheel. A listener on the pager's element passes over events that run mainly
 * across the pages, come with the control key or point where no page is left. Those that an inner
 * list can use stay with it; the rest are kept from the browser, and the first after a pause
 * starts the controller's animation.
 */
import { type RefObject, useEffect } from 'react'
import { type PagerAxis, scrollsInside } from './inner_scroll'
import type { PagerController } from './pager_controller'

/** A wheel or a touch pad turns one page for each push; its events come without a gap until the push is over. */
const GAP = 150
const WEAK = 4

export function usePagerWheel(
  pager: RefObject<HTMLElement | null>,
  controller: PagerController,
  axis: PagerAxis,
  enabled: boolean,
): void {
  useEffect(() => {
    const element = pager.current
    if (!element || !enabled) return
    let last = 0
    const wheel = (event: WheelEvent) => {
      const [along, across] = axis === 'x' ? [event.deltaX, event.deltaY] : [event.deltaY, event.deltaX]
      if (Math.abs(along) <= Math.abs(across) || event.ctrlKey) return
      const direction = Math.sign(along)
      if (!controller.canMove(direction)) return
      if (scrollsInside(event.target as Element, element, axis)) {
        // Counts as part of the push, so that its remainder turns no page once the list has
        // reached its end.
        last = event.timeStamp
        return
      }
      event.preventDefault()
      event.stopPropagation()
      // After an event at 1000 ms, one at 1100 belongs to the same push, and one at 1300 begins
      // another.
      const fresh = event.timeStamp - last > GAP
      last = event.timeStamp
      if (fresh && Math.abs(along) >= WEAK) controller.animateTo(controller.page + direction)
    }
    // Only a listener that is not passive may call `preventDefault`.
    element.addEventListener('wheel', wheel, { passive: false })
    return () => element.removeEventListener('wheel', wheel)
  }, [pager, controller, axis, enabled])
}
