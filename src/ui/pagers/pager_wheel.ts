import { type RefObject, useEffect } from 'react'
import type { PagerController } from './pager_controller'
import type { PagerAxis } from './pager_gesture'

/** A wheel or a touch pad turns one page for each push; its events come without a gap until the push is over. */
const GAP = 150
const WEAK = 4
const REVERSED = { x: 'row-reverse', y: 'column-reverse' }

/** Whether something inside the pager scrolls that way itself. */
function scrollsInside(from: Element, pager: Element, axis: PagerAxis, direction: number): boolean {
  for (let element: Element | null = from; element && element !== pager; element = element.parentElement) {
    const style = getComputedStyle(element)
    if (!/auto|scroll/.test(axis === 'x' ? style.overflowX : style.overflowY)) continue
    const [place, size, all] =
      axis === 'x'
        ? [element.scrollLeft, element.clientWidth, element.scrollWidth]
        : [element.scrollTop, element.clientHeight, element.scrollHeight]
    // A list laid out from its end counts its places below zero.
    const before = style.flexDirection === REVERSED[axis] ? place + all - size : place
    if (direction > 0 ? before + size < all - 1 : before > 1) return true
  }
  return false
}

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
      if (scrollsInside(event.target as Element, element, axis, direction)) {
        last = event.timeStamp
        return
      }
      event.preventDefault()
      event.stopPropagation()
      const fresh = event.timeStamp - last > GAP
      last = event.timeStamp
      if (fresh && Math.abs(along) >= WEAK) controller.animateTo(controller.page + direction)
    }
    element.addEventListener('wheel', wheel, { passive: false })
    return () => element.removeEventListener('wheel', wheel)
  }, [pager, controller, axis, enabled])
}
