import { observer } from 'mobx-react-lite'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { ListEmptyView, ListLoadingView, NoNetworkEmptyView } from '../../ui/lists/empty_views'
import { PageBar } from '../../ui/page_bar'
import { Icon } from '../../ui/pictures/icon'
import { RankPeriodPager } from './rank_period_pager'
import { showRankingRules } from './ranking_rules_dialog'
import styles from './rich_list_page.module.css'
import { RichListPageState } from './rich_list_page_state'

/** By the place of the period, whatever its name. */
const HEADS = [
  { picture: 'overall_list_head_daily', color: '#4f71e1' },
  { picture: 'overall_list_head_weekly', color: '#b34fe1' },
  { picture: 'overall_list_head_monthly', color: '#03031b' },
]

/** Those who gave most on the whole platform. */
export const RichListPage = observer(function RichListPage() {
  const context = usePageContext()
  const state = usePageState(parent => new RichListPageState(parent))
  const { pager, tab, failure, load } = state
  const period = Math.round(pager.position)
  return (
    <div className={styles.page} style={{ background: HEADS[period]?.color }}>
      {HEADS.map(({ picture }, place) => (
        <div key={picture} className={styles.head} data-shown={place === period || undefined}>
          <Icon name={picture} fit="cover" />
        </div>
      ))}
      <div className={styles.bar}>
        <PageBar
          dark
          background="none"
          actions={
            <IconButton
              className={styles.rules}
              icon="giftwall_help"
              size={27}
              label="如何上榜"
              onTap={() => showRankingRules(context)}
            />
          }
        />
      </div>
      <main className={styles.periods}>
        {tab ? (
          <RankPeriodPager tab={tab} controller={pager} />
        ) : (
          (load.busy || failure) && (
            <div className={styles.standIn}>
              {!failure ? (
                <ListLoadingView onRetry={load} />
              ) : failure.answered ? (
                <ListEmptyView text={failure.text} onRetry={load} />
              ) : (
                <NoNetworkEmptyView onRetry={load} />
              )}
            </div>
          )
        )}
      </main>
    </div>
  )
})
