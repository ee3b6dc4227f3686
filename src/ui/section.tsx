import type { ReactNode } from 'react'
import styles from './section.module.css'

interface SectionProps {
  title: string
  /** At the right of the title. */
  action?: ReactNode
  children: ReactNode
  className?: string
}

/** A part of a page under its own title. */
export function Section({ title, action, children, className = '' }: SectionProps) {
  return (
    <section className={`${styles.section} ${className}`} aria-label={title}>
      <header className={styles.head}>
        <h2>{title}</h2>
        {action}
      </header>
      {children}
    </section>
  )
}
