/*
 * Puts the home page together: the tab pages that have been shown so far and the bar below them.
 * The bar reports an index to `selectTab`, which adds the tab to `builtTabs`, and the page is
 * mounted then and afterwards only hidden. Pages, bar items and the first index all follow the
 * order of `homeTabKeys`, so an index means the same tab everywhere.
 */
import { observer } from 'mobx-react-lite'
import { type ComponentType, Suspense, useEffect } from 'react'
import { LiveHallTab } from '../../hall/live_hall_tab'
import { lazyView } from '../../platform/pages/lazy_view'
import { PageScope, usePageState } from '../../platform/pages/page_views'
import { RouteErrors } from '../../platform/pages/route_errors'
import { usersOwn } from '../../platform/shared'
import { UnreadCountBubble } from '../../ui/people/unread_count_bubble'
import { localImageUrl } from '../../ui/pictures/image_url'
import { MessageController } from '../session/message_controller'
import { HomeMainPageState, type HomeTabKey, homeTabKeys } from './home_main_page_state'
import { HomeTabBar } from './home_tab_bar'
import styles from './home_tab_scope.module.css'

/**
 * The code of this page and of the two below is fetched apart from the home page's own;
 * `LiveHallTab` is imported directly, as it is the default first tab.
 */
const DiscoveryTab = lazyView(async () => (await import('../../discovery/discovery_tab')).DiscoveryTab)
const MessageTabPage = lazyView(
  async () => (await import('../../message/conversations/message_tab_page')).MessageTabPage,
)
const MinePage = lazyView(async () => (await import('../../people/me/mine_page')).MinePage)

/** The live rooms and their pictures come before the code of the other tabs. */
const FIRST_TAB_ALONE = 2000

interface HomeTab {
  label: string
  icon: string
  Page: ComponentType
}

const tabs: Record<HomeTabKey, HomeTab> = {
  live: { label: '直播', icon: 'hall_live', Page: LiveHallTab },
  discovery: { label: '发现', icon: 'hall_discovery', Page: DiscoveryTab },
  conversations: { label: '消息', icon: 'hall_chat', Page: MessageTabPage },
  mine: { label: '我的', icon: 'hall_mine', Page: MinePage },
}

/** The home page: four pages that stay once they were shown, and the bar that changes between them. */
export const HomeTabScope = observer(function HomeTabScope({
  initialTab = 'live',
}: {
  initialTab?: HomeTabKey
}) {
  const state = usePageState(parent => new HomeMainPageState(parent, initialTab))
  useEffect(
    () =>
      state.after(FIRST_TAB_ALONE, () => {
        // A failed preload is swallowed because it is only a head start; without the catch it
        // would be an unhandled rejection.
        for (const tab of [DiscoveryTab, MessageTabPage, MinePage]) tab.preload().catch(() => {})
      }),
    [state],
  )
  return (
    <PageScope of={state}>
      {homeTabKeys
        .filter(key => state.builtTabs.has(key))
        .map(key => {
          // Each page has its own error boundary and `Suspense`, so one that fails or still loads
          // leaves the others and the bar in place. A hidden page stays mounted, and `inert` keeps
          // focus and clicks out of it.
          const { Page } = tabs[key]
          return (
            <main
              key={key}
              className={styles.page}
              data-shown={key === state.shownTab}
              inert={key !== state.shownTab}
            >
              <RouteErrors>
                <Suspense>
                  <Page />
                </Suspense>
              </RouteErrors>
            </main>
          )
        })}
      <HomeTabBar
        items={homeTabKeys.map(key => ({ label: tabs[key].label, icon: <TabIcon tab={key} /> }))}
        initialIndex={homeTabKeys.indexOf(initialTab)}
        onTap={state.selectTab}
      />
    </PageScope>
  )
})

/**
 * An observer of its own, so that a change of the unread total redraws this icon and not the whole
 * home page. Only the conversations tab reads that total.
 */
const TabIcon = observer(function TabIcon({ tab }: { tab: HomeTabKey }) {
  return (
    <>
      <img src={localImageUrl(tabs[tab].icon)} alt="" width={40} height={40} />
      {tab === 'conversations' && (
        <span className={styles.unread}>
          <UnreadCountBubble total={usersOwn(MessageController).unreadTotal} />
        </span>
      )}
    </>
  )
})
