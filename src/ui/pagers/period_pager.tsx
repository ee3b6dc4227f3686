import { observer } from 'mobx-react-lite'
import { type ReactNode, useState } from 'react'
import { Pager } from './pager'
import type { PagerController } from './pager_controller'
import styles from './period_pager.module.css'
import { TextTabs } from './text_tabs'

interface PeriodPagerProps {
  controller: PagerController
  /** Of the buttons, one for each page. */
  titles: readonly string[]
  /**
   * The page calls `onReady` when it has something to show. The others are made then, and are there when somebody turns
   * to them.
   */
  renderPage: (index: number, onReady: () => void) => ReactNode
  /** For a screen reader. */
  label: string
  /** Of the bar with the buttons: its size, and "--capsule", the background of the current one. */
  barClass: string
}

/** The same for several periods, such as 日榜, 周榜 and 月榜: a bar of buttons above their pages. */
export const PeriodPager = observer(function PeriodPager(props: PeriodPagerProps) {
  const { controller, titles, renderPage, label, barClass } = props
  const [ready, setReady] = useState(false)
  const { position } = controller
  return (
    <>
      <TextTabs
        titles={titles}
        current={Math.round(position)}
        onSelect={index => controller.jumpTo(index)}
        label={label}
        className={`${styles.bar} ${barClass}`}
        tabClass={styles.tab}
      >
        {titles.length > 0 && (
          <span
            className={styles.capsule}
            style={{ width: `${100 / titles.length}%`, transform: `translateX(${position * 100}%)` }}
          />
        )}
      </TextTabs>
      <div className={styles.pages}>
        <Pager
          controller={controller}
          count={titles.length}
          keepPages={ready ? 'all' : true}
          renderPage={index => renderPage(index, () => setReady(true))}
        />
      </div>
    </>
  )
})
