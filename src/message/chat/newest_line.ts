import { observable } from 'mobx'
import type { ScrollController } from '../../ui/lists/scroll_controller'

/** Whoever is so near to the newest line looks at it. */
const NEAR = 40

/** Keeps the newest line of a chat in view, until somebody scrolls away from it. */
export class NewestLine {
  @observable accessor isInView = true
  /** How many have come since it went out of view. */
  @observable accessor missed = 0
  /** The last gesture was a person's. Lists also scroll when they or their rows change their size. */
  #isByHand = false
  #isTouched = false
  /** A new line is being scrolled to. */
  #isMoving = false
  /** The next change of size is a new line's. */
  #isExpected = false

  constructor(readonly scroll: ScrollController) {}

  /** Before lines are shown at the end. The author of one wants to see it in any case. */
  expect(lines: number, { isOwn }: { isOwn: boolean }): void {
    if (isOwn) this.isInView = true
    this.#isExpected = this.isInView
    this.missed = this.isInView ? 0 : this.missed + lines
  }

  readonly show = (): void => {
    this.isInView = true
    this.#moveToEnd(true)
  }

  /** Follows the element that scrolls. The function given back ends that. */
  follow(scroller: HTMLElement): () => void {
    let { clientHeight } = scroller
    // Before each frame is drawn, so that no line is seen in a wrong place.
    const sizes = new ResizeObserver(() => {
      const lost = clientHeight - scroller.clientHeight
      clientHeight = scroller.clientHeight
      if (this.isInView) this.#moveToEnd(this.#isExpected && lost === 0)
      // Above a keyboard the same lines are read on.
      else if (lost !== 0) scroller.scrollTop += lost
    })
    sizes.observe(scroller)
    if (scroller.firstElementChild) sizes.observe(scroller.firstElementChild)
    const stopListening = this.scroll.listen(() => this.#handleScroll(scroller))
    const stopGestures = this.#followGestures(scroller)
    return () => {
      sizes.disconnect()
      stopListening()
      stopGestures()
    }
  }

  #handleScroll({ scrollHeight, clientHeight, scrollTop }: HTMLElement): void {
    const left = scrollHeight - clientHeight - scrollTop
    if (left <= 1) this.#isMoving = false
    if (this.#isByHand) this.isInView = left < NEAR
    if (this.isInView) this.missed = 0
    if (this.#isByHand) return
    if (this.isInView && !this.#isMoving && left > 1) this.#moveToEnd(false)
  }

  #followGestures(scroller: HTMLElement): () => void {
    const ends = new AbortController()
    const options = { passive: true, signal: ends.signal }
    const begin = () => {
      this.#isByHand = true
      this.#isMoving = false
    }
    for (const type of ['touchstart', 'wheel', 'pointerdown', 'keydown'])
      scroller.addEventListener(type, begin, options)
    const touch = ({ touches }: TouchEvent) => (this.#isTouched = touches.length > 0)
    for (const type of ['touchstart', 'touchend', 'touchcancel'] as const)
      scroller.addEventListener(type, touch, options)
    return () => ends.abort()
  }

  #moveToEnd(animated: boolean): void {
    const { element } = this.scroll
    if (!element || this.#isTouched) return
    this.#isByHand = false
    this.#isExpected = false
    this.#isMoving = animated
    this.scroll.scrollTo(element.scrollHeight, { animated })
  }
}
