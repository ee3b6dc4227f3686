import type { ReactNode } from 'react'
import { type BottomPopupOptions, bottomPopupRoute, type Route } from '../../platform/route'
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
    <div className={styles.layer}>
      <section className={styles.card} aria-label={title}>
        {title && <h2 className={styles.title}>{title}</h2>}
        <p className={styles.text}>{text}</p>
        {children}
      </section>
    </div>
  )
}

/** For a `CardDialog`, which comes up from below. A tap beside it closes it, unless that is not allowed. */
export function cardRoute<T>(options: Omit<BottomPopupOptions<T>, 'barrierColor' | 'duration'>): Route<T> {
  return bottomPopupRoute({ barrierColor: 'rgb(0 0 0 / 50%)', duration: 400, ...options })
}
