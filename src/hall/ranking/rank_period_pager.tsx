import { present } from '../../models/record'
import type { RankingTab } from '../../net/hall/ranking_reply'
import type { PagerController } from '../../ui/pagers/pager_controller'
import { PeriodPager } from '../../ui/pagers/period_pager'
import { RankPeriodList } from './rank_period_list'
import styles from './rank_period_pager.module.css'

const KNOWN = ['日榜', '周榜', '月榜']

/** The lists of a ranking's periods. One that this client doesn't know has an empty page. */
export function RankPeriodPager({ tab, controller }: { tab: RankingTab; controller: PagerController }) {
  const periods = present(tab.sub_type)
  return (
    <PeriodPager
      controller={controller}
      titles={periods.map(({ name }) => name ?? '')}
      label="榜单周期"
      barClass={styles.bar ?? ''}
      renderPage={(index, onReady) => {
        const { name } = periods[index] ?? {}
        return (
          KNOWN.includes(name ?? '') && (
            <RankPeriodList
              serviceKey={tab.tab_service_key || 'BOARD_USER_LIST'}
              // Of two periods with one name the later one counts.
              type={periods.findLast(period => period.name === name)?.type ?? null}
              isShown={() => controller.page === index}
              onReady={onReady}
            />
          )
        )
      }}
    />
  )
}
