import { type MouseEvent, type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { appLifecycle } from '../host/app_lifecycle'
import { afterDrawing } from '../movies/frame_loop'
import type { Route } from './route'

/** Nobody has seen what came so short ago, in milliseconds. Two taps within that time are one double tap. */
export const UNSEEN = 300
/** What acts at once is pressed once too often, and too soon: so long its place takes nothing else, and not yet it. */
const AROUND_ACTING = 1000
/** What comes later after a tap was not asked for by it. */
const ASKED = 1000
/** Whoever taps on for longer has seen what is there by now. */
const REACTION = 2000
/** How far apart two taps in one place lie at most, in pixels. */
const WAY = 24

interface Tap {
  at: number
  x: number
  y: number
  /** What the finger means, undefined where nobody knows, and when it was last there to be hit. */
  control: Element | null | undefined
  meantAt: number
}

const NO_TAP: Tap = {
  at: Number.NEGATIVE_INFINITY,
  x: 0,
  y: 0,
  control: null,
  meantAt: Number.NEGATIVE_INFINITY,
}

const controlAt = (x: number, y: number) => controlOf(document.elementFromPoint(x, y))

const controlOf = (element: Element | null) =>
  element?.closest('button, a, input, textarea, [role="button"], [data-barrier]') ?? null

const acts = (control: Element | null | undefined) => control?.hasAttribute('data-acts') === true

class TapGuard {
  #last = NO_TAP
  /** The newest page that has come, or has gone and uncovered another one. */
  #change = { at: 0, seenFrom: 0, hasCome: false, isPage: false, isAsked: true }
  /** What the finger came down on, and when. */
  #press = { at: 0, control: null as Element | null, isStray: false }

  /** `inFront`: what has come or is uncovered, where it is one of ours. */
  change(inFront?: Route): void {
    const at = performance.now()
    const change = {
      at,
      seenFrom: Number.POSITIVE_INFINITY,
      hasCome: inFront !== undefined && inFront.phase !== 'shown',
      isPage: inFront?.options.opaque === true,
      isAsked: !inFront?.options.comesByItself && at - this.#last.at < ASKED,
    }
    this.#change = change
    afterDrawing(() => {
      change.seenFrom = performance.now() + UNSEEN
    })
  }

  /** A keyboard, a web page or a screen of the host's has gone, which took the taps until now. */
  uncover(): void {
    if (performance.now() - this.#last.at > ASKED) this.change()
  }

  readonly onPointerDownCapture = ({ target, timeStamp: at, clientX: x, clientY: y }: PointerEvent): void => {
    const last = this.#last
    const control = controlOf(target as Element)
    const goesOn = Math.hypot(last.x - x, last.y - y) < WAY && at - last.meantAt < REACTION
    // What nobody has asked for is new to every finger, wherever it was.
    const isNew = !this.#change.isAsked && at < this.#change.seenFrom
    const isStray = isNew || (goesOn && this.#hasReplaced(last, control, at))
    this.#press = { at, control, isStray }
    if (!isStray) this.#last = { at, x, y, control, meantAt: at }
    else this.#last = goesOn ? { ...last, at, x, y } : { at, x, y, control: undefined, meantAt: at }
  }

  /** Whether the finger hits something else than it means, which has come there too short ago. */
  #hasReplaced(last: Tap, control: Element | null, at: number): boolean {
    const { hasCome, isPage, isAsked, at: changedAt, seenFrom } = this.#change
    if (control === last.control || control?.hasAttribute('data-any-press')) return false
    const isSamePage = changedAt < last.meantAt
    if (acts(control) && acts(last.control) && isSamePage) return false
    // What it means is still there, be it nothing at all: it aims at a neighbour.
    if ((last.control || isSamePage) && controlAt(last.x, last.y) === last.control) return false
    if (at - last.at < UNSEEN) return true
    const isAnswer = hasCome && isAsked && changedAt > last.meantAt
    if (isAnswer && at < seenFrom) return true
    if (last.control === undefined) return false
    // A dialog that has come after sending wants to be answered; a page wants to be looked at first.
    const takesLonger = acts(control) || (acts(last.control) && (isPage || !isAnswer))
    // Whoever goes on sending has not looked yet.
    const since = acts(last.control) && !isAnswer ? last.at : last.meantAt
    return takesLonger && at - Math.max(since, changedAt) < AROUND_ACTING
  }

  /** A finger that moves does not tap. */
  readonly onPointerUpCapture = ({ type, clientX, clientY }: PointerEvent): void => {
    const hasMoved = Math.hypot(this.#last.x - clientX, this.#last.y - clientY) >= WAY
    if (type === 'pointercancel' || hasMoved) this.#last = NO_TAP
  }

  readonly onPointerCancelCapture = this.onPointerUpCapture

  /** Else a field would take the focus. */
  readonly onMouseDownCapture = (event: MouseEvent): void => {
    if (this.#press.isStray) event.preventDefault()
  }

  readonly onClickCapture = (event: MouseEvent): void => {
    const { at, control, isStray } = this.#press
    const hasComeSince = this.#change.at > at && controlOf(event.target as Element) !== control
    // Keys and screen readers know their target.
    if (event.detail === 0 || !(isStray || hasComeSince)) return
    event.preventDefault()
    event.stopPropagation()
  }
}

/** Turns true when people have seen what has just come, which takes no taps until then. */
export function useSeen(milliseconds = UNSEEN): boolean {
  const [isSeen, setSeen] = useState(false)
  useEffect(() => afterDrawing(() => setTimeout(() => setSeen(true), milliseconds)), [milliseconds])
  return isSeen
}

/**
 * Keeps a tap from what nobody can have seen when the finger came down: the second one of a double tap, and others that
 * follow as fast, mean what was there before; so does one on what has come in that place, or by itself, in the last
 * moment. Any other tap counts at once. Spread what it gives on the element around all pages. What sends, pays, ends or
 * begins something without a question has `data-acts`: under a finger that stays, it and what follows it wait longer. What
 * does no harm has `data-any-press`.
 */
export function useTapGuard(inFront: Route | undefined) {
  const [guard] = useState(() => new TapGuard())
  const before = useRef(inFront)
  useLayoutEffect(() => {
    if (before.current !== inFront) guard.change(inFront)
    before.current = inFront
  }, [guard, inFront])
  useEffect(() => {
    const view = window.visualViewport
    let height = view?.height ?? 0
    const followKeyboard = () => {
      if (view && view.height > height) guard.uncover()
      height = view?.height ?? 0
    }
    view?.addEventListener('resize', followKeyboard)
    const stopListening = appLifecycle.listen(state => state === 'resumed' && guard.uncover())
    return () => {
      view?.removeEventListener('resize', followKeyboard)
      stopListening()
    }
  }, [guard])
  return guard
}
