import type { MouseEvent, ReactNode } from 'react'
import { usePageContext } from '../../platform/pages/page_views'
import { type BottomPopupOptions, bottomPopupRoute, type Route } from '../../platform/pages/route'
import styles from './card_dialog.module.css'

interface CardDialogProps {
  title?: string
  text: ReactNode
  /** The buttons, the one that most people want first. */
  children: ReactNode
}

/** Something that has to be explained before it can be answered, with the answers below each other. */
export function CardDialog({ title, text, children }: CardDialogProps) {
  return (
    <CardPlace>
      <section className={styles.card} aria-label={title}>
        {title && <h2 className={styles.title}>{title}</h2>}
        <p className={styles.text}>{text}</p>
        {children}
      </section>
    </CardPlace>
  )
}

/** The middle of the screen, for a card that comes up from below. */
export function CardPlace({ children }: { children: ReactNode }) {
  const { route } = usePageContext()
  // As it fills the screen, what lies beside the card is the barrier's.
  const closeBeside = (event: MouseEvent) => {
    if (event.target === event.currentTarget && route.options.barrierDismissible) route.close()
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the way out is among the buttons
    // biome-ignore lint/a11y/useKeyWithClickEvents: the way out is among the buttons
    <div className={styles.layer} onClick={closeBeside}>
      {children}
    </div>
  )
}

/** For a card that comes up from below. A tap beside it closes it, unless that is not allowed. */
export function cardRoute<T>(options: Omit<BottomPopupOptions<T>, 'duration'>): Route<T> {
  return bottomPopupRoute({ barrierColor: 'rgb(0 0 0 / 50%)', duration: 400, ...options })
}
