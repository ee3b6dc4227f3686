import { useState } from 'react'
import { AppRouter } from '../app/router/app_router'
import { AnalyticsTracker } from '../base/analytics_tracker'
import type { PageContext } from '../platform/pages/page_state'
import { usePageContext } from '../platform/pages/page_views'
import { IconButton } from '../ui/controls/icon_button'
import { Pager } from '../ui/pagers/pager'
import { PagerController } from '../ui/pagers/pager_controller'
import { TitleTabs } from '../ui/pagers/title_tabs'
import { FollowLiveList } from './follow_live_list'
import { HallLiveList } from './hall_live_list'
import { LiveButton } from './live_button'
import styles from './live_hall_tab.module.css'

const tabs = [
  { title: '直播', List: HallLiveList },
  { title: '关注', List: FollowLiveList },
]

/** The home page's first tab: all live rooms and, a swipe away, those of followed broadcasters. */
export function LiveHallTab() {
  const context = usePageContext()
  const [pager] = useState(() => new PagerController())
  return (
    <div className={styles.tab}>
      <header className={styles.bar}>
        <TitleTabs controller={pager} titles={tabs.map(({ title }) => title)} label="直播列表" />
        <div className={styles.buttons}>
          <IconButton icon="search_button" size={21} label="搜索" onTap={() => openSearch(context)} />
          <IconButton
            icon="overall_list"
            size={21}
            label="土豪榜"
            onTap={() => AppRouter.openPage(context, 'ranking')}
          />
          <LiveButton />
        </div>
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
