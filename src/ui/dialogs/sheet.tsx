import type { ReactNode } from 'react'
import { REQUEST_FAILED } from '../../net/service_reply'
import type { LazyView } from '../../platform/pages/lazy_view'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageContext } from '../../platform/pages/page_views'
import { type BottomPopupOptions, bottomPopupRoute, type Route } from '../../platform/pages/route'
import { IconButton } from '../controls/icon_button'
import { useDragDown } from './drag_down'
import styles from './sheet.module.css'
import { showToast } from './toast'

export type SheetOptions<T> = Omit<BottomPopupOptions<T>, 'build'>

/**
 * Opens a sheet at the lower edge. A tap beside it, a drag down and the back key close it without an answer. Gives its
 * route, none when the page has gone.
 */
export function showSheet<T>(
  context: PageContext,
  build: (route: Route<T>) => ReactNode,
  options: SheetOptions<T> = {},
): Route<T> | null {
  return context.openOver(bottomPopupRoute({ barrierColor: 'rgb(0 0 0 / 50%)', ...options, build }))
}

/**
 * For a sheet whose code comes when it is needed: it comes up with its content, or the user is told why it does not.
 * False also when the user has gone elsewhere meanwhile.
 */
export async function loadForSheet(view: Pick<LazyView, 'preload'>, context: PageContext): Promise<boolean> {
  const isStillHere = context.markPlace()
  const failure = await view.preload().then(() => null, String)
  if (failure !== null) showToast(REQUEST_FAILED, context)
  return failure === null && isStillHere()
}

interface SheetProps {
  title?: string
  /** An arrow at the left that closes it. */
  showBack?: boolean
  /** At either side of the title: 取消, 保存. */
  left?: ReactNode
  right?: ReactNode
  /** With its head, without the safe area: pixels or a CSS length. As high as its content when left out. */
  height?: number | string
  /** Over a live room. */
  dark?: boolean
  children: ReactNode
  className?: string
}

/** What most sheets are: a panel with round corners and a head, whose content scrolls. Opened by `showSheet`. */
export function Sheet(props: SheetProps) {
  const { title, showBack, right, height, dark, children, className = '' } = props
  const { route } = usePageContext()
  const drag = useDragDown()
  const left = showBack ? (
    <IconButton
      icon={dark ? 'nav_white_back' : 'back_icon'}
      size={20}
      label="返回"
      onTap={() => route.close()}
    />
  ) : (
    props.left
  )
  return (
    <section
      className={`${styles.sheet} ${className}`}
      style={{ height }}
      data-surface={dark ? 'dark' : undefined}
      aria-label={title}
    >
      {(title || left || right) && (
        <header className={styles.head} {...drag}>
          <div className={styles.side}>{left}</div>
          <h2 className={styles.title}>{title}</h2>
          <div className={styles.side}>{right}</div>
        </header>
      )}
      <div className={styles.body}>{children}</div>
    </section>
  )
}
