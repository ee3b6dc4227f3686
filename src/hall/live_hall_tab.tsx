import { useState } from 'react'
import { AppRouter } from '../app/router/app_router'
import { AnalyticsTracker } from '../base/analytics_tracker'
import type { PageContext } from '../platform/page_state'
import { usePageContext } from '../platform/page_views'
import { IconButton } from '../ui/controls/icon_button'
import { Pager } from '../ui/pagers/pager'
import { PagerController } from '../ui/pagers/pager_controller'
import { SwipeTabBar } from '../ui/pagers/swipe_tab_bar'
import { FollowLiveList } from './follow_live_list'
import { HallLiveList } from './hall_live_list'
import styles from './live_hall_tab.module.css'

const tabs = [
  { title: '直播', List: HallLiveList },
  { title: '关注', List: FollowLiveList },
]

const SMALLEST = 6 / 7

/** The home page's first tab: all live rooms and, a swipe away, those of followed broadcasters. */
export function LiveHallTab() {
  const context = usePageContext()
  const [pager] = useState(() => new PagerController())
  return (
    <div className={styles.tab}>
      <header className={styles.bar}>
        <SwipeTabBar
          controller={pager}
          itemCount={tabs.length}
          itemWidth={44}
          minScale={SMALLEST}
          label="直播列表"
          itemBuilder={(index, scale) => (
            <span className={styles.title} style={{ color: titleColor(scale) }}>
              {tabs[index]?.title}
            </span>
          )}
        />
        <IconButton
          className={styles.search}
          icon="search_button"
          size={21}
          label="搜索"
          onTap={() => openSearch(context)}
        />
      </header>
      <div className={styles.pages}>
        <Pager
          controller={pager}
          count={tabs.length}
          keepPages
          renderPage={index => {
            const List = tabs[index]?.List
            return List && <List pager={pager} place={index} />
          }}
        />
      </div>
    </div>
  )
}

function openSearch(context: PageContext): void {
  AppRouter.openPage(context, 'search')
  AnalyticsTracker.trackClick({ eid: 'search_click' })
}

/** From a quarter black to nearly black as the tab grows. */
function titleColor(scale: number): string {
  const grown = (scale - SMALLEST) / (1 - SMALLEST)
  return `rgb(0 0 0 / ${0.26 + (0.87 - 0.26) * grown})`
}
