import { type MouseEvent, type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { appLifecycle } from './app_lifecycle'
import { afterDrawing, frameLoop } from './frame_loop'
import type { Route } from './route'

/** So long after something has come under a finger, in milliseconds, the finger still means what was there before. */
export const MEANT_FOR_BEFORE = 300
/** As long where the client has not seen the finger: on a web page, a keyboard or a screen of the host's. */
const UNSEEN = 400
/** Taps in one place belong together until the finger has rested for so long. */
const REST = 1000
/** How far apart they lie at most, in pixels. */
const WAY = 24
/** Between calm taps. Such a finger may have seen what is there now. */
const CALM = 400
/** What has been there for so long is seen also by a finger that was busy. */
const SEEN = 2000

interface Press {
  at: number
  x: number
  y: number
  /** What it means; null for what takes no tap, and undefined where nobody knows. */
  control: Element | null | undefined
  /** What lies there by now, and since when. */
  there: Element | null
  since: number
  isStray: boolean
  /** It acts at once, and the finger has stayed where it asked for that. */
  isGrave: boolean
  /** Something has come while the finger was held there: its owner has waited for that, and seen it come. */
  isHeld: boolean
  /** How many quick taps have led to it. */
  quick: number
}

const controlOf = (element: Element | null) =>
  element?.closest('button, a, input, textarea, [role="button"], [data-barrier]') ?? null

const controlAt = ({ x, y }: Press) => controlOf(document.elementFromPoint(x, y))

const samePress = ({ control }: Press) => control?.getAttribute('data-same-press') ?? null

/** How pages have changed since the press before: another one has come, or one has gone and uncovered what was below. */
type Change = 'none' | 'come' | 'gone'

/** The press means what the finger began with, if something else has come there since and cannot have been seen. */
function follow(press: Press, before: Press, change: Change): void {
  const isCalm = press.at - before.at >= CALM
  if (!isCalm) press.quick = before.quick + 1
  if (press.control === before.control || press.control?.hasAttribute('data-any-press')) return
  const doesSame = samePress(press) !== null && samePress(press) === samePress(before)
  if (doesSame && (isCalm || (change === 'none' && !before.isStray))) return
  // What it tapped is still there: it aims at a neighbour.
  if (controlAt(before) === before.control) return
  if (isCalm && press.at - before.since >= timeToSee(press, before, change)) return
  const { control, since, quick } = before
  Object.assign(press, { control, since, quick: Math.max(quick, press.quick), isStray: true })
}

/** How long something must have been there before a calm tap is meant for it. */
function timeToSee(press: Press, before: Press, change: Change): number {
  if (before.quick > 1) return SEEN
  if (press.isGrave && !before.isHeld) return REST
  // What people press again and again, they also press once too often.
  return samePress(before) !== null && change !== 'come' ? REST : MEANT_FOR_BEFORE
}

class TapGuard {
  #quietUntil = 0
  #change: { at: number; kind: Change } = { at: 0, kind: 'none' }
  /** The last press in each place where one was a moment ago, oldest first. */
  #latest: Press[] = []
  #stopWatching: (() => void) | null = null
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
    this.#look()
    const isNear = (one: Press) => Math.hypot(one.x - x, one.y - y) < WAY
    // What is asked for may come late.
    const [last] = this.#latestAt(at, SEEN).slice(-1).filter(isNear)
    const isGrave = !!last && !!control?.closest('[data-grave-press]')
    const press: Press = {
      at,
      x,
      y,
      control,
      there: control,
      since: at,
      isStray: false,
      isGrave,
      isHeld: false,
      quick: 0,
    }
    const latest = this.#latestAt(at)
    const before = isGrave ? last : latest.findLast(isNear)
    if (before) follow(press, before, this.#change.at > before.at ? this.#change.kind : 'none')
    else if (latest.length === 0 && at < this.#quietUntil)
      Object.assign(press, { control: undefined, isStray: true })
    this.#latest = [...latest.filter(one => one !== before), press]
    this.#press = press
    this.#stopWatching ??= frameLoop.run(this.#watch)
  }

  /** Sees what comes under the finger meanwhile. */
  readonly #watch = (): void => {
    this.#look()
    if (performance.now() - (this.#latest.at(-1)?.at ?? 0) < SEEN) return
    this.#stopWatching?.()
    this.#stopWatching = null
  }

  #look(): void {
    const now = performance.now()
    for (const press of this.#latest) {
      const there = controlAt(press)
      if (there !== press.there) Object.assign(press, { there, since: now })
    }
  }

  /** A finger that moves does not tap. */
  readonly onPointerUpCapture = ({ type, clientX, clientY }: PointerEvent): void => {
    const press = this.#press
    if (!press) return
    this.#look()
    press.isHeld = press.there !== press.control && press.since - press.at >= CALM
    if (type === 'pointerup' && Math.hypot(press.x - clientX, press.y - clientY) < WAY) return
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

  #latestAt(time: number, rest = REST): Press[] {
    return this.#latest.filter(({ at }) => time - at < rest)
  }

  #isMeant({ timeStamp }: MouseEvent): boolean {
    const { at, isStray } = this.#press ?? { at: timeStamp, isStray: false }
    return !isStray && at >= this.#quietUntil
  }
}

/**
 * Keeps the taps of a finger that goes on from what has come or gone under it meanwhile: they neither press nor take the
 * focus. Swipes go on, and so do the clicks of keys and screen readers, which know their target. Spread what it gives on
 * the element around all pages. What people press again and again has a `data-same-press`: where one control takes the
 * place of another with the same, quick taps go on, on the next page calm ones. What does no harm has `data-any-press`.
 * Around choices that act at once, on other people, too, there is a `data-grave-press`: a finger that has stayed where it
 * asked for them must have had the time to read.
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
