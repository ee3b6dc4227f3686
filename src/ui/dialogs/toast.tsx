import type { OverlayEntry } from '../../platform/pages/navigator'
import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import styles from './toast.module.css'

/** 2: below the status bar; 0: near the lower edge, above a keyboard; any other: at the very top. */
export type ToastPosition = number

/** For outcomes of a form, near its fields and buttons. */
export const alternateToastPosition: ToastPosition = 0

const DISPLAY_MS = 1800

/** The one toast of the app. It outlives the page that showed it. */
class ToastOverlay {
  #entry: OverlayEntry | null = null
  #timer: ReturnType<typeof setTimeout> | undefined

  show(message: string, { navigator }: PageContext, position: ToastPosition): void {
    this.dismiss()
    const entry = navigator.insertOverlay(
      <ToastView message={message} position={position} onTap={() => this.dismiss()} />,
    )
    this.#entry = entry
    // A slow phone that opens a page meanwhile draws it late.
    navigator.afterDrawing(() => {
      if (this.#entry === entry) this.#timer = setTimeout(() => this.dismiss(), DISPLAY_MS)
    })
  }

  dismiss(): void {
    clearTimeout(this.#timer)
    this.#entry?.remove()
    this.#entry = null
  }
}

/** Tells the outcome of something in a line that goes by itself. An empty message leaves the shown toast alone. */
export function showToast(
  message: string | null | undefined,
  context: PageContext,
  position: ToastPosition = 2,
): void {
  if (message) shared(ToastOverlay).show(message, context, position)
}

function ToastView(props: { message: string; position: ToastPosition; onTap: () => void }) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: it goes by itself
    <div className={styles.strip} data-position={props.position} role="alert" onClick={props.onTap}>
      <div className={styles.box}>{props.message}</div>
    </div>
  )
}
