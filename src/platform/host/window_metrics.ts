import { observable } from 'mobx'
import { hostPort } from './host_port'

/**
 * The window, in CSS pixels, as it was at start: pages lay out by it and must not jump when a keyboard opens.
 * Only `keyboardHeight` follows the window.
 */
class WindowMetrics {
  width = 375
  height = 812
  topInset = 0
  bottomInset = 0
  pixelRatio = 1
  /** How much of the page a keyboard covers: nothing where the host makes the page smaller instead. */
  @observable accessor keyboardHeight = 0
  /** How high the keyboard was when it was last open, whichever of the two it did; 0 before that. */
  lastKeyboard = 0

  /**
   * Called once, when the host has told its insets. Completes when the window has a size, and not before that pages can be
   * drawn: a host may load the client ahead, in a view that is not laid out yet.
   */
  async read(): Promise<void> {
    const { insets } = hostPort.facts
    this.topInset = insets.top
    this.bottomInset = insets.bottom
    const root = document.documentElement.style
    root.setProperty('--top-inset', `${insets.top}px`)
    root.setProperty('--bottom-inset', `${insets.bottom}px`)
    while (window.innerWidth === 0 || window.innerHeight === 0) {
      await new Promise(resized => window.addEventListener('resize', resized, { once: true }))
    }
    this.width = window.innerWidth
    this.height = window.innerHeight
    this.pixelRatio = window.devicePixelRatio
    // The second one comes a frame late where the page itself gets smaller.
    window.addEventListener('resize', () => this.#followKeyboard())
    for (const change of ['resize', 'scroll'])
      window.visualViewport?.addEventListener(change, () => this.#followKeyboard())
  }

  #followKeyboard(): void {
    const { clientHeight, style } = document.documentElement
    const { height = clientHeight, scale = 1, offsetTop = 0 } = window.visualViewport ?? {}
    // A small difference is the browser's own bar, not a keyboard.
    const keyboardOf = (lost: number) => (lost > 120 ? lost : 0)
    const keyboard = keyboardOf(clientHeight - height * scale)
    // An iPhone moves the page up, too, until the field can be seen.
    this.keyboardHeight = Math.max(0, keyboard - offsetTop)
    // A phone that was turned is lower, too.
    const isUpright = window.innerWidth === this.width
    const taken = isTyping() && isUpright ? keyboardOf(this.height - clientHeight) : 0
    this.lastKeyboard = keyboard || taken || this.lastKeyboard
    style.setProperty('--keyboard-height', `${this.keyboardHeight}px`)
    style.setProperty('--keyboard-taken', `${taken}px`)
  }
}

function isTyping(): boolean {
  return document.activeElement?.matches('input, textarea, [contenteditable]') ?? false
}

export const windowMetrics = new WindowMetrics()
