import { type DragEvent, type MouseEvent, type PointerEvent, type RefObject, useEffect, useRef } from 'react'
import { FingerTrail } from '../controls/finger_trail'
import { type PagerAxis, scrollsInside } from './inner_scroll'
import type { PagerController } from './pager_controller'

/** Pixels that a finger moves before it is a drag. */
const SLOP = 8
/** So far a finger may slip that only taps: it turns no page, however fast it was. */
const SLIP = 25

interface Drag {
  pointer: number
  /** Where the finger came down, along the pages. */
  start: number
  x: number
  y: number
  /** The page where the finger came down. */
  page: number
  /** Where the pages were when the drag began; null until then. */
  position: number | null
  /** It came down on a list that scrolls the pages' way. */
  inList: boolean
  trail: FingerTrail
}

/** The pager that has a finger: the innermost one that can move its way. */
let owner: { pointer: number; pager: PagerController } | null = null

/** What has a drag of its own. */
const OWN_DRAG = 'input, textarea, [contenteditable], [data-own-drag]'

/**
 * Keeps a finger that moves the pages from the browser. It would see a fling of its own, and take a tap soon after the
 * swipe for the wish to stop that.
 */
export function useTouchHold(pager: RefObject<HTMLElement | null>, enabled: boolean): void {
  useEffect(() => {
    const element = pager.current
    if (!element || !enabled) return
    const hold = (event: TouchEvent) => {
      if (event.cancelable && element.dataset.dragged !== undefined) event.preventDefault()
    }
    element.addEventListener('touchmove', hold, { passive: false })
    return () => element.removeEventListener('touchmove', hold)
  }, [pager, enabled])
}

/** Lets the pages of a pager follow a finger or a mouse. Spread what it gives on the element that shows them. */
export function usePagerGesture(controller: PagerController, axis: PagerAxis, enabled: boolean) {
  const drag = useRef<Drag | null>(null)
  const dragged = useRef(false)
  if (!enabled) return {}

  const placeOf = (event: PointerEvent) => (axis === 'x' ? event.clientX : event.clientY)
  const sizeOf = (element: Element) => (axis === 'x' ? element.clientWidth : element.clientHeight) || 1

  const down = (event: PointerEvent<HTMLElement>) => {
    dragged.current = false
    // Nobody may have heard the last finger leave: its page may have gone, or the phone rung.
    if (event.isPrimary) owner = drag.current = null
    if (drag.current || event.button !== 0 || (event.target as Element).closest(OWN_DRAG)) return
    drag.current = {
      pointer: event.pointerId,
      start: placeOf(event),
      x: event.clientX,
      y: event.clientY,
      page: controller.catch(),
      position: null,
      inList: scrollsInside(event.target as Element, event.currentTarget, axis),
      trail: new FingerTrail(event),
    }
  }

  const begin = (event: PointerEvent<HTMLElement>, current: Drag): boolean => {
    const [dx, dy] = [event.clientX - current.x, event.clientY - current.y]
    const [along, across] = axis === 'x' ? [dx, dy] : [dy, dx]
    if (Math.max(Math.abs(dx), Math.abs(dy)) < SLOP) return false
    // A list around the pages may have been pulled down.
    const isPull = event.currentTarget.closest('[data-scroller][data-dragged]') !== null
    const taken = isPull || owner?.pointer === event.pointerId
    const isAcross = Math.abs(along) <= Math.abs(across)
    if (taken || isAcross || current.inList) {
      // Another way, or another view's: this finger is no longer ours, however it goes on.
      end(event, 0)
      return false
    }
    if (!controller.canMove(-along)) return false
    owner = { pointer: event.pointerId, pager: controller }
    event.currentTarget.setPointerCapture(event.pointerId)
    event.currentTarget.dataset.dragged = ''
    Object.assign(current, { x: event.clientX, y: event.clientY, position: controller.position })
    return true
  }

  const move = (event: PointerEvent<HTMLElement>) => {
    const current = drag.current
    if (current?.pointer !== event.pointerId) return
    // A quick flick may be over after one or two moves, so those before the drag count for its speed.
    current.trail.add(event)
    if (current.position === null && !begin(event, current)) return
    const start = axis === 'x' ? current.x : current.y
    controller.drag((current.position ?? 0) - (placeOf(event) - start) / sizeOf(event.currentTarget))
  }

  /** In pages a second. */
  const speedOf = (event: PointerEvent<HTMLElement>, { trail, start }: Drag): number =>
    Math.abs(placeOf(event) - start) < SLIP
      ? 0
      : (-trail.speedAt(event.timeStamp)[axis] / sizeOf(event.currentTarget)) * 1000

  const end = (event: PointerEvent<HTMLElement>, speed: number) => {
    const current = drag.current
    if (current?.pointer !== event.pointerId) return
    drag.current = null
    dragged.current = current.position !== null
    delete event.currentTarget.dataset.dragged
    if (owner?.pager === controller) owner = null
    if (!controller.resting) controller.settle(speed, current.page)
  }

  return {
    onPointerDown: down,
    onPointerMove: move,
    onPointerUp: (event: PointerEvent<HTMLElement>) =>
      end(event, drag.current ? speedOf(event, drag.current) : 0),
    onPointerCancel: (event: PointerEvent<HTMLElement>) => end(event, 0),
    // What lies under the finger at the end of a drag has not been tapped.
    onClickCapture: (event: MouseEvent) => {
      if (!dragged.current) return
      dragged.current = false
      event.preventDefault()
      event.stopPropagation()
    },
    onDragStart: (event: DragEvent) => event.preventDefault(),
  }
}
