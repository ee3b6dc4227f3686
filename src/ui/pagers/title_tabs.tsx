import type { PagerController } from './pager_controller'
import { SwipeTabBar } from './swipe_tab_bar'
import styles from './title_tabs.module.css'

const SMALLEST = 6 / 7

interface TitleTabsProps {
  /** The controller of the pages below. */
  controller: PagerController
  /** Of two characters each. */
  titles: readonly string[]
  /** For a screen reader. */
  label: string
}

/** The tabs at a page's top in place of its title: the current one is larger and darker. */
export function TitleTabs({ controller, titles, label }: TitleTabsProps) {
  return (
    <SwipeTabBar
      controller={controller}
      itemCount={titles.length}
      itemWidth={44}
      minScale={SMALLEST}
      label={label}
      itemBuilder={(index, scale) => (
        <span className={styles.title} style={{ color: titleColor(scale, SMALLEST) }}>
          {titles[index]}
        </span>
      )}
    />
  )
}

/** From a quarter black to nearly black as the tab grows. */
export function titleColor(scale: number, smallest: number): string {
  const grown = (scale - smallest) / (1 - smallest)
  return `rgb(0 0 0 / ${0.26 + (0.87 - 0.26) * grown})`
}
