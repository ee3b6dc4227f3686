import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { usePageState } from '../../platform/pages/page_views'
import { PageBar } from '../../ui/page_bar'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { PeriodPager } from '../../ui/pagers/period_pager'
import { TextTabs } from '../../ui/pagers/text_tabs'
import { BOARD_PERIODS } from './board_period'
import styles from './live_board_page.module.css'
import { LiveBoardPageState } from './live_board_page_state'
import type { RankListOptions } from './rank_list_state'
import { RankListView } from './rank_list_view'

const TABS = ['贡献榜', '历史榜']
const PERIODS = [
  ['日榜', '周榜', '月榜'],
  ['昨日榜', '上周榜', '上月榜'],
]

/** Those who gave most to a broadcaster: in the day, week and month that run, and in those before. */
export const LiveBoardPage = observer(function LiveBoardPage(props: { anchorUid: number; liveId?: string }) {
  const state = usePageState(parent => new LiveBoardPageState(parent))
  const [ready, setReady] = useState(false)
  const { tabs } = state
  return (
    <div className={styles.page} data-surface="dark">
      <img className={styles.head} src="assets/images/gift_rank_top_bg.jpg" alt="" />
      <div className={styles.bar}>
        <PageBar dark background="none" />
        <TextTabs
          titles={TABS}
          current={Math.round(tabs.position)}
          onSelect={tab => state.selectTab(tab)}
          label="榜单"
          className={styles.titles}
          tabClass={styles.title}
        />
      </div>
      <main className={styles.pages}>
        <Pager
          controller={tabs}
          count={TABS.length}
          keepPages={ready ? 'all' : true}
          onPageChanged={state.onTabShown}
          renderPage={tab => (
            <LiveBoardTabView {...props} isHistory={tab === 1} onReady={() => setReady(true)} />
          )}
        />
      </main>
    </div>
  )
})

function LiveBoardTabView(props: Omit<RankListOptions, 'period'>) {
  const [pager] = useState(() => new PagerController())
  const titles = PERIODS[props.isHistory ? 1 : 0] ?? []
  return (
    <div className={styles.tab}>
      <PeriodPager
        controller={pager}
        titles={titles}
        label="榜单周期"
        barClass={styles.periods ?? ''}
        renderPage={(index, onReady) => (
          <RankListView
            {...props}
            period={BOARD_PERIODS[index] ?? 'day'}
            onReady={() => {
              onReady()
              props.onReady()
            }}
          />
        )}
      />
    </div>
  )
}
