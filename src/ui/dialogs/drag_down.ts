import { type PointerEvent, useRef } from 'react'
import { usePageContext } from '../../platform/page_views'

/** A finger that goes less far has tapped. */
const SLOP = 6
/** Pixels a millisecond: a flick closes a sheet however short its way. */
const FLICK = 0.5

/** For the head of a sheet: a finger takes the whole sheet down with it, and lets go of it or closes it. */
export function useDragDown() {
  const { route } = usePageContext()
  const drag = useRef<{ y: number; at: number; popup: HTMLElement | null } | null>(null)

  const wayOf = (event: PointerEvent) => Math.max(0, event.clientY - (drag.current?.y ?? 0) - SLOP)
  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (!event.isPrimary || event.button !== 0 || !route.options.barrierDismissible) return
    const popup = event.currentTarget.closest<HTMLElement>('[role="dialog"]')
    drag.current = { y: event.clientY, at: event.timeStamp, popup }
  }
  const onPointerMove = (event: PointerEvent<HTMLElement>) => {
    const { popup } = drag.current ?? {}
    const way = wayOf(event)
    if (!popup || way === 0) return
    // Only now: a captured tap would not reach the buttons in the head.
    event.currentTarget.setPointerCapture(event.pointerId)
    popup.style.transform = `translateY(${way}px)`
  }
  const onPointerUp = (event: PointerEvent<HTMLElement>) => {
    const { popup, at } = drag.current ?? {}
    const way = wayOf(event)
    drag.current = null
    if (!popup || way === 0) return
    const isThrown = way / Math.max(1, event.timeStamp - (at ?? 0)) > FLICK
    const goes = event.type === 'pointerup' && (isThrown || way > popup.offsetHeight / 3)
    if (goes && route.onBack?.() !== false) route.close()
    else {
      popup.animate([{ transform: popup.style.transform }, { transform: 'none' }], {
        duration: 200,
        easing: 'ease-out',
      })
      popup.style.transform = ''
    }
  }
  return { onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp }
}
