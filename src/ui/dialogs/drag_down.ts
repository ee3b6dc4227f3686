import { type PointerEvent, useCallback, useRef } from 'react'
import { usePageContext } from '../../platform/pages/page_views'
import { FingerTrail } from '../controls/finger_trail'

/** A finger that goes less far has tapped. */
const SLOP = 6

interface DragDownOptions {
  /** Pixels a millisecond: a finger that leaves faster closes it however short its way. */
  flick?: number
  /** The part of its height after which any finger closes it. */
  way?: number
}

interface Drag {
  x: number
  y: number
  popup: HTMLElement
  /** The finger has taken it along. */
  moving: boolean
  trail: FingerTrail
}

/**
 * For the head of a sheet, or whatever else a popup is held by: a finger takes the whole popup down with it, and lets go
 * of it or closes it.
 */
export function useDragDown({ flick = 0.5, way: farEnough = 1 / 3 }: DragDownOptions = {}) {
  const { route } = usePageContext()
  const drag = useRef<Drag | null>(null)
  // A browser sees a fling of its own otherwise, and takes the next tap for the wish to stop that.
  const ref = useCallback((view: HTMLElement | null) => {
    const hold = (event: TouchEvent) => drag.current?.moving && event.preventDefault()
    view?.addEventListener('touchmove', hold, { passive: false })
    return () => view?.removeEventListener('touchmove', hold)
  }, [])

  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (!event.isPrimary || event.button !== 0 || !route.options.barrierDismissible) return
    const popup = event.currentTarget.closest<HTMLElement>('[role="dialog"]')
    drag.current = popup && {
      x: event.clientX,
      y: event.clientY,
      popup,
      moving: false,
      trail: new FingerTrail(event),
    }
  }
  const onPointerMove = (event: PointerEvent<HTMLElement>) => {
    const { current } = drag
    if (!current || !event.isPrimary) return
    current.trail.add(event)
    const way = event.clientY - current.y - SLOP
    const aside = Math.abs(event.clientX - current.x)
    if (!current.moving) {
      // Another way is another view's.
      if (aside > SLOP && aside > way) drag.current = null
      if (way <= 0 || !drag.current) return
      current.moving = true
      // Only now: a captured tap would not reach the buttons in the head.
      event.currentTarget.setPointerCapture(event.pointerId)
    }
    current.popup.style.transform = `translateY(${Math.max(0, way)}px)`
  }
  const onPointerUp = (event: PointerEvent<HTMLElement>) => {
    const { current } = drag
    if (!event.isPrimary) return
    drag.current = null
    if (!current?.moving) return
    const { popup, trail } = current
    const isThrown = trail.speedAt(event.timeStamp).y > flick
    const isFar = event.clientY - current.y - SLOP > popup.offsetHeight * farEnough
    if (event.type === 'pointerup' && (isThrown || isFar) && route.onBack?.() !== false) route.close()
    else {
      popup.animate([{ transform: popup.style.transform }, { transform: 'none' }], {
        duration: 200,
        easing: 'ease-out',
      })
      popup.style.transform = ''
    }
  }
  return { ref, onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp }
}
