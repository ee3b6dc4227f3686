import { observer } from 'mobx-react-lite'
import styles from './dots_page_indicator.module.css'
import type { PagerController } from './pager_controller'

interface DotsPageIndicatorProps {
  controller: PagerController
  itemCount: number
  /** "#rrggbb", of the dots that are not current. */
  color: string
}

/** The current dot is yellow, with a fifth of the colour of the others. */
export function currentDotColor(color: string): string {
  const parts = [0xff, 0xd0, 0x3d].map((yellow, place) => {
    const own = Number.parseInt(color.slice(1 + place * 2, 3 + place * 2), 16)
    return Math.floor(own + (yellow - own) * 0.8)
  })
  return `rgb(${parts.join(' ')})`
}

/** One dot for each page. The pages themselves tell a screen reader where it is. */
export const DotsPageIndicator = observer(function DotsPageIndicator(props: DotsPageIndicatorProps) {
  const { controller, itemCount, color } = props
  const current = Math.trunc(controller.position)
  return (
    <div className={styles.dots} aria-hidden>
      {Array.from({ length: itemCount }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
        <span key={index} className={styles.slot}>
          <span
            className={styles.dot}
            data-current={index === current || undefined}
            style={{ background: index === current ? currentDotColor(color) : color }}
          />
        </span>
      ))}
    </div>
  )
})
