import { type PointerEvent, useRef } from 'react'
import { usePageContext } from '../../platform/page_views'

/** A finger that goes less far has tapped. */
const SLOP = 6
/** Pixels a millisecond: a flick closes a sheet however short its way. */
const FLICK = 0.4

interface Drag {
  popup: HTMLElement | null
  /** Where the finger came down. */
  from: number
  /** Its latest place and time, and how fast it went there. */
  y: number
  at: number
  speed: number
}

/** For the head of a sheet: a finger takes the whole sheet down with it, and lets go of it or closes it. */
export function useDragDown() {
  const { route } = usePageContext()
  const drag = useRef<Drag | null>(null)

  const onPointerDown = ({ isPrimary, button, currentTarget, clientY, timeStamp }: PointerEvent) => {
    if (!isPrimary || button !== 0 || !route.options.barrierDismissible) return
    const popup = currentTarget.closest<HTMLElement>('[role="dialog"]')
    drag.current = { popup, from: clientY, y: clientY, at: timeStamp, speed: 0 }
  }

  const onPointerMove = ({ currentTarget, pointerId, clientY, timeStamp }: PointerEvent) => {
    const now = drag.current
    if (!now?.popup) return
    now.speed = (clientY - now.y) / Math.max(1, timeStamp - now.at)
    now.y = clientY
    now.at = timeStamp
    const way = wayOf(now)
    if (way === 0 && !now.popup.style.transform) return
    // Only now: a captured tap would not reach the buttons in the head.
    currentTarget.setPointerCapture(pointerId)
    now.popup.style.transform = `translateY(${way}px)`
  }

  const onPointerUp = ({ type, timeStamp }: PointerEvent) => {
    const now = drag.current
    drag.current = null
    if (!now?.popup?.style.transform) return
    const { popup } = now
    const isThrown = now.speed > FLICK && timeStamp - now.at < 100
    const goes = type === 'pointerup' && (isThrown || wayOf(now) > popup.offsetHeight / 3)
    if (goes && route.onBack?.() !== false) {
      route.close()
      return
    }
    const back = [{ transform: popup.style.transform }, { transform: 'none' }]
    popup.animate(back, { duration: 200, easing: 'ease-out' })
    popup.style.transform = ''
  }
  return { onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp }
}

const wayOf = ({ from, y }: Drag) => Math.max(0, y - from - SLOP)
