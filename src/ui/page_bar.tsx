import type { ReactNode } from 'react'
import { usePageContext } from '../platform/pages/page_views'
import { IconButton } from './controls/icon_button'
import styles from './page_bar.module.css'

interface PageBarProps {
  title?: string
  /** At the right edge. */
  actions?: ReactNode
  /** CSS background. */
  background?: string
  /** In place of closing the page. */
  onBack?: () => void
  /** White on a dark background. */
  dark?: boolean
  /** Of the arrow in a dark bar. */
  backSize?: number
  /** False where there is nothing to go back to. */
  showBack?: boolean
}

/** The bar at a page's top, with the space below the status bar. */
export function PageBar(props: PageBarProps) {
  const { title, actions, background, onBack, dark, backSize = 24, showBack = true } = props
  const { route } = usePageContext()
  return (
    <header className={styles.bar} style={{ background }} data-surface={dark ? 'dark' : undefined}>
      {showBack ? (
        <IconButton
          icon={dark ? 'nav_white_back' : 'back_icon'}
          size={dark ? backSize : [11.5, 19.5]}
          label="返回"
          onTap={() => (onBack ? onBack() : route.close())}
        />
      ) : (
        <span />
      )}
      {title && <h1 className={styles.title}>{title}</h1>}
      {actions && <div className={styles.actions}>{actions}</div>}
    </header>
  )
}

interface PageProps extends PageBarProps {
  className?: string
  /** Below each other, under the bar. */
  children: ReactNode
}

/** A page with its bar. */
export function Page({ className = '', children, ...bar }: PageProps) {
  return (
    <div className={`${styles.page} ${className}`}>
      <PageBar {...bar} />
      {children}
    </div>
  )
}
