import { runGuarded } from '../../platform/guarded_zone'
import type { ScrollSource } from './scroll_controller'

interface ScrollCallbacks {
  onScrollStart?: () => void
  /** 400 ms after the last change of a scroll that has had more than one. */
  onScrollStop?: () => void
}

const REST = 400
const SAME_START = 100

/**
 * Tells when a list is at its end (at every change that leaves it there), starts to scroll and comes to rest. Its
 * owner releases it: `this.own(new ScrollHelper(this.scroll, this.loadMore).release)`.
 */
export class ScrollHelper {
  readonly release: () => void
  #stopTimer: ReturnType<typeof setTimeout> | undefined
  #lastStart = 0
  #isScrolling = false

  constructor(
    readonly controller: ScrollSource,
    readonly onScrollToBottom: (() => void) | null,
    readonly callbacks: ScrollCallbacks = {},
  ) {
    const unlisten = controller.listen(() => this.#handleScroll())
    this.release = () => {
      clearTimeout(this.#stopTimer)
      unlisten()
    }
  }

  #handleScroll(): void {
    if (this.onScrollToBottom && this.controller.atEnd) runGuarded(this.onScrollToBottom)
    const now = Date.now()
    if (!this.#isScrolling && (this.#lastStart === 0 || now - this.#lastStart > SAME_START)) {
      this.#lastStart = now
      this.#isScrolling = true
      if (this.callbacks.onScrollStart) runGuarded(this.callbacks.onScrollStart)
      return
    }
    clearTimeout(this.#stopTimer)
    this.#stopTimer = setTimeout(() => {
      this.#isScrolling = false
      if (this.callbacks.onScrollStop) runGuarded(this.callbacks.onScrollStop)
    }, REST)
  }
}
