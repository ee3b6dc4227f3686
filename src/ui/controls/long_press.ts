import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react'
import { vibrateLight } from '../../platform/host/haptics'
import { ignoreNextClick } from '../ignore_next_click'

/** How long a finger rests, and how far it may slip meanwhile. */
const REST = 450
const SLOP = 8

interface Press {
  x: number
  y: number
  timer: ReturnType<typeof setTimeout>
}

/**
 * Tells of a finger that rests on a view, or of a mouse's right button. Spread what it gives over the view. With nobody
 * to tell, such a finger still taps nothing.
 */
export function useLongPress(onLongPress: (() => void) | undefined) {
  const press = useRef<Press | null>(null)
  const stop = () => {
    clearTimeout(press.current?.timer)
    press.current = null
  }
  useEffect(() => () => clearTimeout(press.current?.timer), [])

  const finish = () => {
    stop()
    // The finger leaves above whatever has opened, unless it scrolls on.
    const left = new AbortController()
    const leave = ({ type }: Event) => {
      left.abort()
      if (type === 'pointerup') ignoreNextClick()
    }
    for (const type of ['pointerup', 'pointercancel'])
      window.addEventListener(type, leave, { capture: true, signal: left.signal })
    if (!onLongPress) return
    vibrateLight()
    onLongPress()
  }
  return {
    onPointerDown: ({ clientX: x, clientY: y, button, isPrimary }: PointerEvent) => {
      stop()
      if (button === 0 && isPrimary) press.current = { x, y, timer: setTimeout(finish, REST) }
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      const { current } = press
      if (current && Math.hypot(clientX - current.x, clientY - current.y) > SLOP) stop()
    },
    onPointerUp: stop,
    onPointerCancel: stop,
    onContextMenu: (event: MouseEvent) => {
      event.preventDefault()
      // A browser tells of a resting finger, too, at about the same time.
      const isMouse = (event.nativeEvent as globalThis.PointerEvent).pointerType !== 'touch'
      if (isMouse) onLongPress?.()
    },
  }
}
