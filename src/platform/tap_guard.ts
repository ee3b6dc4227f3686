import { type MouseEvent, type PointerEvent, useLayoutEffect, useRef } from 'react'
import { afterDrawing } from './frame_loop'
import type { Route } from './route'

/** So long after a page has come or gone, in milliseconds, a finger still means what was there before. */
const MEANT_FOR_BEFORE = 300
/** How far apart the two taps of a double tap begin at most, in milliseconds and in pixels. */
const DOUBLE_TAP = { time: 400, way: 16 }

interface Press {
  at: number
  x: number
  y: number
  /** The control, or the name that it shares with others that do the same. */
  control: Element | string | null
  /** It followed a press in the same place at once, but something else has come there. */
  isStray: boolean
}

function pressOf(event: PointerEvent, before: Press | null): Press {
  const { timeStamp: at, clientX: x, clientY: y } = event
  const element = (event.target as Element).closest('button, a, input, textarea, [role="button"]')
  const control = element?.getAttribute('data-same-press') ?? element
  const isSecond =
    before !== null &&
    at - before.at < DOUBLE_TAP.time &&
    Math.hypot(x - before.x, y - before.y) < DOUBLE_TAP.way
  return { at, x, y, control, isStray: isSecond && control !== before.control }
}

/**
 * Keeps the second tap of a double tap from what it hits because a page or a control has come or gone under the finger:
 * it neither presses nor takes the focus. Swipes go on, and so do the clicks of keys and screen readers, which know
 * their target. Spread what it gives on the element around all pages. Where one control takes the place of another that
 * does the same, both have the same `data-same-press`.
 */
export function useTapGuard(inFront: Route | undefined) {
  const quietUntil = useRef(0)
  const lastPress = useRef<Press | null>(null)
  /** The press whose click is still to come. */
  const press = useRef<Press | null>(null)
  const before = useRef(inFront)
  useLayoutEffect(() => {
    // Nothing was there before the first page.
    if (before.current === inFront) return
    before.current = inFront
    // Nobody sees the change before it is drawn, which takes its time on a slow phone.
    quietUntil.current = Number.POSITIVE_INFINITY
    afterDrawing(() => {
      quietUntil.current = performance.now() + MEANT_FOR_BEFORE
    })
  }, [inFront])
  const isMeant = (event: MouseEvent) =>
    !press.current?.isStray && (press.current?.at ?? event.timeStamp) >= quietUntil.current
  return {
    onPointerDownCapture: (event: PointerEvent) => {
      press.current = pressOf(event, lastPress.current)
      lastPress.current = press.current
    },
    onMouseDownCapture: (event: MouseEvent) => {
      if (!isMeant(event)) event.preventDefault()
    },
    onClickCapture: (event: MouseEvent) => {
      const isKept = event.detail === 0 || isMeant(event)
      press.current = null
      if (isKept) return
      event.preventDefault()
      event.stopPropagation()
    },
  }
}
