import type { OverlayEntry } from '../../platform/navigator'
import type { PageContext } from '../../platform/page_state'
import { focusInPlace } from '../controls/focus_in_place'
import { ProgressRing } from '../controls/progress_ring'
import styles from './loading_overlay.module.css'

/** Blocks the whole app while something runs that must not be left. Hide it whatever the outcome. */
export class LoadingOverlay {
  #entry: OverlayEntry | null = null

  get showing(): boolean {
    return this.#entry !== null
  }

  show(context: PageContext, message: string): void {
    this.hide()
    this.#entry = context.navigator.insertOverlay(<LoadingView message={message} />)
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

function LoadingView({ message }: { message: string }) {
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
      }}
    >
      <div className={styles.box}>
        <ProgressRing />
        <p>{message}</p>
      </div>
    </div>
  )
}
