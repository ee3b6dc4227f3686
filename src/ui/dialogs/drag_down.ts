import { type PointerEvent, useRef } from 'react'
import { usePageContext } from '../../platform/page_views'

/** A finger that goes less far has tapped. */
const SLOP = 6
/** A finger that rested so long before it left has not thrown anything. */
const REST = 50

export interface DragDownOptions {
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
  last: { y: number; at: number }
  speed: number
}

/**
 * For the head of a sheet, or whatever else a popup is held by: a finger takes the whole popup down with it, and lets go
 * of it or closes it.
 */
export function useDragDown({ flick = 0.5, way: farEnough = 1 / 3 }: DragDownOptions = {}) {
  const { route } = usePageContext()
  const drag = useRef<Drag | null>(null)

  const onPointerDown = (event: PointerEvent<HTMLElement>) => {
    if (!event.isPrimary || event.button !== 0 || !route.options.barrierDismissible) return
    const popup = event.currentTarget.closest<HTMLElement>('[role="dialog"]')
    const { clientX: x, clientY: y, timeStamp: at } = event
    drag.current = popup && { x, y, popup, moving: false, last: { y, at }, speed: 0 }
  }
  const onPointerMove = (event: PointerEvent<HTMLElement>) => {
    const { current } = drag
    if (!current || !event.isPrimary) return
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
    current.speed = (event.clientY - current.last.y) / Math.max(1, event.timeStamp - current.last.at)
    current.last = { y: event.clientY, at: event.timeStamp }
  }
  const onPointerUp = (event: PointerEvent<HTMLElement>) => {
    const { current } = drag
    if (!event.isPrimary) return
    drag.current = null
    if (!current?.moving) return
    const { popup, last, speed } = current
    const isThrown = speed > flick && event.timeStamp - last.at < REST
    const isFar = last.y - current.y - SLOP > popup.offsetHeight * farEnough
    if (event.type === 'pointerup' && (isThrown || isFar) && route.onBack?.() !== false) route.close()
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
