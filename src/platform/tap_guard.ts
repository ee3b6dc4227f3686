import { type MouseEvent, type PointerEvent, useLayoutEffect, useRef } from 'react'
import type { Route } from './route'

/** So long after a page has come or gone, in milliseconds, a finger still means what was there before. */
const MEANT_FOR_BEFORE = 300

/**
 * Keeps the second tap of a double tap from what it hits because a page has come or gone under the finger: it neither
 * presses nor takes the focus. Swipes go on, and so do the clicks of keys and screen readers, which know their target.
 * Spread what it gives on the element around all pages.
 */
export function useTapGuard(inFront: Route | undefined) {
  const quietUntil = useRef(0)
  /** When the finger came down whose click is still to come. */
  const pressedAt = useRef<number | null>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: counts from each change
  useLayoutEffect(() => {
    const count = () => {
      quietUntil.current = performance.now() + MEANT_FOR_BEFORE
    }
    count()
    // Nobody has seen the change before: on a slow phone a new page takes its time.
    const frame = requestAnimationFrame(count)
    return () => cancelAnimationFrame(frame)
  }, [inFront])
  return {
    onPointerDownCapture: (event: PointerEvent) => {
      pressedAt.current = event.timeStamp
    },
    onMouseDownCapture: (event: MouseEvent) => {
      if ((pressedAt.current ?? event.timeStamp) < quietUntil.current) event.preventDefault()
    },
    onClickCapture: (event: MouseEvent) => {
      const at = pressedAt.current ?? event.timeStamp
      pressedAt.current = null
      if (event.detail === 0 || at >= quietUntil.current) return
      event.preventDefault()
      event.stopPropagation()
    },
  }
}
