import { observable } from 'mobx'
import type { ScrollController } from '../../ui/lists/scroll_controller'

/** Whoever is so near to the newest line looks at it. */
const NEAR = 40

/** Keeps the newest line of a chat in view, until somebody scrolls away from it. */
export class NewestLine {
  @observable accessor isInView = true
  /** A new line is being scrolled to. */
  #isOnItsWay = false
  /** The next change of size is a new line's. */
  #isExpected = false

  constructor(readonly scroll: ScrollController) {}

  /** Before a line is shown at the end. Its own author wants to see it in any case. */
  expect({ isOwn }: { isOwn: boolean }): void {
    if (isOwn) this.isInView = true
    this.#isExpected = this.isInView
  }

  show(): void {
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
    const stopScrolling = this.scroll.listen(() => {
      const left = scroller.scrollHeight - scroller.clientHeight - scroller.scrollTop
      if (left <= 1) this.#isOnItsWay = false
      if (!this.#isOnItsWay) this.isInView = left < NEAR
    })
    const ends = new AbortController()
    const handOver = () => (this.#isOnItsWay = false)
    for (const type of ['touchstart', 'wheel', 'pointerdown'])
      scroller.addEventListener(type, handOver, { passive: true, signal: ends.signal })
    return () => {
      sizes.disconnect()
      stopScrolling()
      ends.abort()
    }
  }

  #moveToEnd(animated: boolean): void {
    const { element } = this.scroll
    if (!element) return
    this.#isExpected = false
    this.#isOnItsWay = animated
    this.scroll.scrollTo(element.scrollHeight, { animated })
  }
}
