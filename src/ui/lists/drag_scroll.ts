import { frameLoop } from '../../platform/movies/frame_loop'
import { ignoreNextClick } from '../ignore_next_click'

/** What opens above a list that is pulled down from its top. */
export interface PullTarget {
  /** False when nothing may open now. */
  startDrag(): boolean
  /** The way of the finger past the list's top. */
  drag(distance: number): void
  release(): void
}

/** A finger or mouse that goes less far has tapped. */
const TOUCH_SLOP = 4
const MOUSE_SLOP = 6

/**
 * Moves a list where the browser does not: by a mouse, and past its top by finger and mouse. Ordinary scrolling by
 * finger stays with the browser. The list's element carries `data-scroller`.
 */
export class DragScroll {
  #start: { x: number; y: number } | null = null
  #isTaken = false
  #isPulling = false
  #pulled = 0
  #y = 0
  #movedAt = 0
  /** Pixels a millisecond, downwards. */
  #speed = 0
  #stopGliding: () => void = () => {}

  constructor(
    readonly scroller: HTMLElement,
    readonly pull: () => PullTarget | null,
  ) {}

  /** Gives back a function that ends it. */
  listen(): () => void {
    const { scroller } = this
    const ends = new AbortController()
    const { signal } = ends
    // A list inside another keeps its own gestures.
    const isOwn = (event: Event) =>
      event.target instanceof Element && event.target.closest('[data-scroller]') === scroller

    scroller.addEventListener(
      'touchstart',
      event => {
        if (event.touches.length === 1 && isOwn(event)) this.#followTouch(event, signal)
        else this.#up()
      },
      { passive: true, signal },
    )
    // Browsers look for such a listener when a finger comes down: without one they would not wait for ours.
    scroller.addEventListener('touchmove', () => {}, { passive: false, signal })
    scroller.addEventListener('wheel', () => this.#stopGliding(), { passive: true, signal })
    scroller.addEventListener(
      'pointerdown',
      event => {
        if (event.pointerType !== 'mouse' || event.button !== 0 || !isOwn(event) || takesDrags(event.target))
          return
        this.#followMouse(event, signal)
      },
      { signal },
    )
    scroller.addEventListener('dragstart', event => event.preventDefault(), { signal })
    return () => {
      ends.abort()
      this.#stopGliding()
    }
  }

  #followTouch(down: TouchEvent, signal: AbortSignal): void {
    const finger = down.touches[0]
    const row = down.target
    if (!finger || !row) return
    this.#down(finger.clientX, finger.clientY)
    const ends = new AbortController()
    signal.addEventListener('abort', () => ends.abort(), { signal: ends.signal })
    const onMove = (event: Event) => {
      const touch = (event as TouchEvent).touches[0]
      if (!touch || !this.#start) return
      const canTake = () =>
        event.cancelable && touch.clientY > (this.#start?.y ?? 0) && this.#atTop && this.#canPull()
      if (this.#move(touch.clientX, touch.clientY, event.timeStamp, TOUCH_SLOP, canTake))
        event.preventDefault()
    }
    const onUp = (event: Event) => {
      ends.abort()
      this.#up(event.timeStamp)
    }
    // On the row itself: a long list takes it out when it has left the screen, and then nothing else hears of it.
    row.addEventListener('touchmove', onMove, { passive: false, signal: ends.signal })
    row.addEventListener('touchend', onUp, { signal: ends.signal })
    row.addEventListener('touchcancel', onUp, { signal: ends.signal })
  }

  #followMouse(down: PointerEvent, signal: AbortSignal): void {
    const ends = new AbortController()
    const options = { signal: ends.signal }
    signal.addEventListener('abort', () => ends.abort(), options)
    this.#down(down.clientX, down.clientY)
    const { scroller } = this
    const canTake = (y: number) =>
      scroller.scrollHeight > scroller.clientHeight || (y > down.clientY && this.#canPull())
    const onMove = (event: PointerEvent) => {
      const { clientX: x, clientY: y, timeStamp } = event
      // Pages around the list must not move with it.
      if (this.#move(x, y, timeStamp, MOUSE_SLOP, () => canTake(y))) event.stopPropagation()
    }
    const onUp = (event: PointerEvent) => {
      ends.abort()
      if (this.#isTaken) ignoreNextClick()
      this.#up(event.timeStamp)
    }
    window.addEventListener('pointermove', onMove, { ...options, capture: true })
    window.addEventListener('pointerup', onUp, options)
    window.addEventListener('pointercancel', onUp, options)
  }

  get #atTop(): boolean {
    return this.scroller.scrollTop <= 0
  }

  #canPull(): boolean {
    this.#isPulling ||= this.pull()?.startDrag() ?? false
    return this.#isPulling
  }

  #down(x: number, y: number): void {
    this.#up()
    this.#stopGliding()
    this.#start = { x, y }
    this.#speed = 0
  }

  /** True once the gesture belongs to this list and not to the browser. */
  #move(x: number, y: number, at: number, slop: number, canTake: () => boolean): boolean {
    if (!this.#start) return false
    if (this.#isTaken) {
      const way = y - this.#y
      this.#speed = 0.4 * this.#speed + 0.6 * (way / Math.max(1, at - this.#movedAt))
      this.#scrollBy(way)
    } else {
      const across = Math.abs(x - this.#start.x)
      const along = Math.abs(y - this.#start.y)
      if (Math.max(across, along) < slop) return false
      if (across > along || !canTake()) {
        this.#start = null
        return false
      }
      this.#isTaken = true
      this.scroller.dataset.dragged = ''
    }
    this.#y = y
    this.#movedAt = at
    return true
  }

  #scrollBy(way: number): void {
    if (this.#pulled > 0 || (way > 0 && this.#atTop && this.#canPull())) {
      const pulled = this.#pulled + way
      this.#pulled = Math.max(0, pulled)
      this.pull()?.drag(this.#pulled)
      if (pulled < 0) this.scroller.scrollTop -= pulled
    } else this.scroller.scrollTop -= way
  }

  /** Without a time, the gesture is given up. */
  #up(at = Number.POSITIVE_INFINITY): void {
    const isThrown = at - this.#movedAt < 100
    if (this.#isTaken && this.#pulled === 0 && isThrown) this.#glide()
    if (this.#isPulling) this.pull()?.release()
    delete this.scroller.dataset.dragged
    this.#start = null
    this.#isTaken = false
    this.#isPulling = false
    this.#pulled = 0
  }

  /** Runs out as a list does that was thrown by a finger. */
  #glide(): void {
    let speed = this.#speed
    let before = performance.now()
    let rest = 0
    this.#stopGliding = frameLoop.run(now => {
      const time = Math.max(0, now - before)
      before = now
      speed *= 0.998 ** time
      rest -= speed * time
      const way = Math.trunc(rest)
      rest -= way
      const top = this.scroller.scrollTop
      this.scroller.scrollTop = top + way
      const isStuck = way !== 0 && this.scroller.scrollTop === top
      if (isStuck || Math.abs(speed) < 0.02) this.#stopGliding()
    })
  }
}

function takesDrags(target: EventTarget | null): boolean {
  return (
    target instanceof Element &&
    target.closest('input, textarea, select, [contenteditable], [data-own-drag]') !== null
  )
}
