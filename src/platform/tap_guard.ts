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
/** Between calm taps. Such a finger may have seen what is there now. */
const CALM = 400
/** So long nobody goes on without a look. */
const SEEN = 2000

interface Press {
  at: number
  x: number
  y: number
  /** What it means; null for what takes no tap, and undefined where nobody knows. */
  control: Element | null | undefined
  /** Since when something else lies under the finger. */
  strayedAt: number | null
  /** Which one it is in a row of taps; 2 only for the end of a double tap. */
  nth: 1 | 2 | 'later'
}

const controlOf = (element: Element | null) =>
  element?.closest('button, a, input, textarea, [role="button"], [data-barrier]') ?? null

const samePress = ({ control }: Press) => control?.getAttribute('data-same-press') ?? null

/** How pages have changed since the press before: another one has come, or one has gone and uncovers what was below. */
type Change = 'none' | 'come' | 'gone'

/** The press means what the finger began with, if something else has come there since. */
function follow(press: Press, before: Press, change: Change): void {
  const isCalm = press.at - before.at >= CALM
  press.nth = before.nth === 1 && !isCalm ? 2 : 'later'
  if (press.control === before.control || press.control?.hasAttribute('data-any-press')) return
  const doesSame = samePress(press) !== null && samePress(press) === samePress(before)
  if (doesSame && (isCalm || (change === 'none' && !before.strayedAt))) return
  // What it tapped is still there: it aims at a neighbour.
  if (controlOf(document.elementFromPoint(before.x, before.y)) === before.control) return
  const strayedAt = before.strayedAt ?? press.at
  if (isCalm && (isAnswer(before, change) || press.at - strayedAt >= SEEN)) return
  Object.assign(press, { control: before.control, strayedAt })
}

/** Whether a calm tap is meant for what it hits. A finger that was busy there needs a longer rest. */
function isAnswer({ control, nth }: Press, change: Change): boolean {
  return nth === 2 || (nth === 1 && (change === 'come' || control === undefined))
}

class TapGuard {
  #quietUntil = 0
  #change: { at: number; kind: Change } = { at: 0, kind: 'none' }
  /** The presses of the last moment, oldest first. */
  #latest: Press[] = []
  /** The press whose click is still to come. */
  #press: Press | null = null

  /** Another page is in front. Nobody sees it before it is drawn, which takes its time on a slow phone. */
  change(kind: Change): void {
    this.#quietUntil = Number.POSITIVE_INFINITY
    this.#change = { at: performance.now(), kind }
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
    const control = controlOf(event.target as Element)
    const press: Press = { at, x, y, control, strayedAt: null, nth: 1 }
    const latest = this.#latestAt(at)
    const before = latest.findLast(one => Math.hypot(one.x - x, one.y - y) < WAY)
    if (before) follow(press, before, this.#change.at > before.at ? this.#change.kind : 'none')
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
    guard.change(inFront?.phase === 'shown' ? 'gone' : 'come')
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
