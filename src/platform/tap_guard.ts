import { type MouseEvent, type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { appLifecycle } from './app_lifecycle'
import { afterDrawing } from './frame_loop'
import type { Route } from './route'

/** So long after a page has come or gone, in milliseconds, a finger still means what was there before. */
const MEANT_FOR_BEFORE = 300
/** As long where the client has not seen the finger: on a web page, a keyboard or a screen of the host's. */
const UNSEEN = 400
/** Taps in one place belong together until the finger has rested for so long. */
const REST = 1000
/** How far apart they lie at most, in pixels. */
const WAY = 24
/** Whoever has gone on for so long, and now pauses between the taps, has seen what is there. */
const SEEN = { after: 2000, pause: 400 }

interface Press {
  at: number
  x: number
  y: number
  /** What it means; null for what takes no tap, and undefined where nobody knows. */
  control: Element | null | undefined
  /** Since when something else lies under the finger. */
  strayedAt: number | null
}

const controlOf = (element: Element | null) =>
  element?.closest('button, a, input, textarea, [role="button"], [data-barrier]') ?? null

const samePress = ({ control }: Press) => control?.getAttribute('data-same-press') ?? null

/** The press means what the finger began with, if something else has come there since. */
function follow(press: Press, before: Press, onOtherPage: boolean): void {
  if (press.control === before.control || press.control?.hasAttribute('data-any-press')) return
  const isCalm = press.at - before.at >= SEEN.pause
  const doesSame = samePress(press) !== null && samePress(press) === samePress(before)
  if (doesSame && (isCalm || !(onOtherPage || before.strayedAt))) return
  // What it tapped is still there: it aims at a neighbour.
  if (controlOf(document.elementFromPoint(before.x, before.y)) === before.control) return
  const strayedAt = before.strayedAt ?? press.at
  if (isCalm && (before.control === undefined || press.at - strayedAt >= SEEN.after)) return
  Object.assign(press, { control: before.control, strayedAt })
}

class TapGuard {
  #quietUntil = 0
  #changedAt = 0
  /** The presses of the last moment, oldest first. */
  #latest: Press[] = []
  /** The press whose click is still to come. */
  #press: Press | null = null

  /** A page comes or goes. Nobody sees it before it is drawn, which takes its time on a slow phone. */
  change(): void {
    this.#quietUntil = Number.POSITIVE_INFINITY
    this.#changedAt = performance.now()
    afterDrawing(() => {
      const now = performance.now()
      this.#quietUntil = now + (this.#latestAt(now).length > 0 ? MEANT_FOR_BEFORE : UNSEEN)
    })
  }

  /** The app is in front again, by itself or because a finger has just touched it. */
  comeBack(): void {
    const now = performance.now()
    if (this.#latestAt(now).length === 0) this.#quietUntil = Math.max(this.#quietUntil, now + UNSEEN)
  }

  readonly onPointerDownCapture = (event: PointerEvent): void => {
    const { timeStamp: at, clientX: x, clientY: y } = event
    const press: Press = { at, x, y, control: controlOf(event.target as Element), strayedAt: null }
    const latest = this.#latestAt(at)
    const before = latest.findLast(one => Math.hypot(one.x - x, one.y - y) < WAY)
    if (before) follow(press, before, this.#changedAt > before.at)
    else if (latest.length === 0 && at < this.#quietUntil)
      Object.assign(press, { control: undefined, strayedAt: at })
    this.#latest = [...latest, press]
    this.#press = press
  }

  /** A finger that moves does not tap. */
  readonly onPointerUpCapture = ({ type, clientX, clientY }: PointerEvent): void => {
    const press = this.#press
    if (!press || (type === 'pointerup' && Math.hypot(press.x - clientX, press.y - clientY) < WAY)) return
    this.#latest = this.#latest.filter(one => one !== press)
  }

  readonly onPointerCancelCapture = this.onPointerUpCapture

  readonly onMouseDownCapture = (event: MouseEvent): void => {
    if (!this.#isMeant(event)) event.preventDefault()
  }

  readonly onClickCapture = (event: MouseEvent): void => {
    // Keys and screen readers know their target.
    const isKept = event.detail === 0 || this.#isMeant(event)
    this.#press = null
    if (isKept) return
    event.preventDefault()
    event.stopPropagation()
  }

  #latestAt(time: number): Press[] {
    return this.#latest.filter(({ at }) => time - at < REST)
  }

  #isMeant({ timeStamp }: MouseEvent): boolean {
    const { at, strayedAt } = this.#press ?? { at: timeStamp, strayedAt: null }
    return strayedAt === null && at >= this.#quietUntil
  }
}

/**
 * Keeps the taps of a finger that goes on from what has come or gone under it meanwhile: they neither press nor take the
 * focus. Swipes go on, and so do the clicks of keys and screen readers, which know their target. Spread what it gives on
 * the element around all pages. Where one control takes the place of another that does the same, both have the same
 * `data-same-press`: on one page quick taps go on, on the next one calm ones. What does no harm has `data-any-press`.
 */
export function useTapGuard(inFront: Route | undefined) {
  const [guard] = useState(() => new TapGuard())
  const before = useRef(inFront)
  useLayoutEffect(() => {
    // Nothing was there before the first page.
    if (before.current === inFront) return
    before.current = inFront
    guard.change()
  }, [guard, inFront])
  useEffect(() => {
    const view = window.visualViewport
    let height = view?.height ?? 0
    const followKeyboard = () => {
      if (view && view.height > height) guard.comeBack()
      height = view?.height ?? 0
    }
    view?.addEventListener('resize', followKeyboard)
    const stopListening = appLifecycle.listen(state => state === 'resumed' && guard.comeBack())
    return () => {
      view?.removeEventListener('resize', followKeyboard)
      stopListening()
    }
  }, [guard])
  return guard
}
