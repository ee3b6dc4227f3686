import type { ReactNode } from 'react'
import { usePageContext } from '../platform/page_views'
import styles from './page_bar.module.css'
import { localAssetImage } from './pictures/network_image'

export interface PageBarProps {
  title?: string
  /** Stand at the right edge. */
  actions?: ReactNode
  /** CSS background. */
  background?: string
  /** In place of closing the page. */
  onBack?: () => void
  /** False where there is nothing to go back to. */
  showBack?: boolean
}

/** The bar at a page's top, with the space below the status bar. */
export function PageBar({ title = '', actions, background, onBack, showBack = true }: PageBarProps) {
  const { route } = usePageContext()
  return (
    <header className={styles.bar} style={{ background }}>
      {showBack ? (
        <button
          type="button"
          className={styles.back}
          aria-label="返回"
          onClick={() => (onBack ? onBack() : route.close())}
        >
          {localAssetImage('back_icon', { width: 11.5, height: 19.5 })}
        </button>
      ) : (
        <span />
      )}
      <h1 className={styles.title}>{title}</h1>
      {actions && <div className={styles.actions}>{actions}</div>}
    </header>
  )
}
