import { observableRef } from 'mobx'
import { deferred } from '../../platform/deferred'
import type { OverlayEntry } from '../../platform/pages/navigator'
import type { PageContext } from '../../platform/pages/page_state'
import { Button } from '../controls/button'
import { focusInPlace } from '../controls/focus_in_place'
import { ProgressRing } from '../controls/progress_ring'
import styles from './loading_overlay.module.css'

/** The button of those who will not wait, seen after so many milliseconds. */
interface WayOut {
  text: string
  after: number
  onTap: () => void
}

/** Blocks the whole app while something runs that must not be left. Hide it whatever the outcome. */
export class LoadingOverlay {
  @observableRef accessor #entry: OverlayEntry | null = null

  /** Observable. */
  get showing(): boolean {
    return this.#entry !== null
  }

  show(context: PageContext, message: string, wayOut?: WayOut): void {
    this.hide()
    this.#entry = context.navigator.insertOverlay(<LoadingView message={message} wayOut={wayOut} />)
  }

  /**
   * Blocks the app while some work runs that may take long. Gives what the work gives, or null when the page has gone or
   * the user will not wait: a button and the back key say so.
   */
  async during<T>(
    context: PageContext,
    message: string,
    work: Promise<T>,
    { text = '取消', after = 0 } = {},
  ): Promise<T | null> {
    const { route } = context
    const left = deferred<null>()
    const leave = () => left.resolve(null)
    this.show(context, message, { text, after, onTap: leave })
    const entry = this.#entry
    const { onBack } = route
    route.onBack = () => {
      leave()
      return false
    }
    void route.closed.then(leave)
    try {
      return await Promise.race([work, left.promise])
    } finally {
      route.onBack = onBack
      if (this.#entry === entry) this.hide()
    }
  }

  /** The callback runs only when something was shown. */
  hide(onHidden?: () => void): void {
    if (!this.#entry) return
    this.#entry.remove()
    this.#entry = null
    onHidden?.()
  }
}

/** Takes the keyboard from the page below, and gives it back. */
function holdFocus(view: HTMLElement | null) {
  const before = document.activeElement
  focusInPlace(view)
  return () => {
    if (before instanceof HTMLElement) focusInPlace(before)
  }
}

function LoadingView({ message, wayOut }: { message: string; wayOut?: WayOut }) {
  return (
    <div
      className={styles.cover}
      role="alertdialog"
      aria-label={message}
      aria-busy="true"
      tabIndex={-1}
      ref={holdFocus}
      // Keys must not reach the page below either.
      onKeyDown={event => {
        event.preventDefault()
        event.stopPropagation()
        if (event.key === 'Escape') wayOut?.onTap()
      }}
    >
      <div className={styles.box}>
        <ProgressRing />
        <p>{message}</p>
        {wayOut && (
          <Button
            look="outline"
            size="small"
            className={styles.wayOut}
            style={{ animationDelay: `${wayOut.after}ms` }}
            onTap={wayOut.onTap}
          >
            {wayOut.text}
          </Button>
        )}
      </div>
    </div>
  )
}
