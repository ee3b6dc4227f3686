import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { GoldBillEntry } from '../../net/anchor/income_records'
import { usePageState } from '../../platform/pages/page_views'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { Page } from '../../ui/page_bar'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { SwipeTabBar } from '../../ui/pagers/swipe_tab_bar'
import styles from './bill_page.module.css'
import { BillPageState } from './bill_page_state'

const TITLES = ['钻石收入', '钻石支出']

/** Where the user's diamonds came from and where they went. */
export const BillPage = observer(function BillPage() {
  const { month, lists, chooseMonth } = usePageState(parent => new BillPageState(parent))
  const [pager] = useState(() => new PagerController())
  return (
    <Page title="我的账单">
      <div className={styles.tabs}>
        <SwipeTabBar
          controller={pager}
          itemCount={TITLES.length}
          itemWidth={76}
          spacing={100}
          trailingSpacing={false}
          label="我的账单"
          itemBuilder={index => <span className={styles.tab}>{TITLES[index]}</span>}
        />
      </div>
      <header className={styles.head}>
        <button type="button" className={styles.month} data-reach onClick={() => void chooseMonth()}>
          <strong>{month.getMonth() + 1}</strong>月
          <svg width="10" height="6" viewBox="0 0 10 6" aria-hidden="true">
            <path d="M0 0h10L5 6z" fill="currentColor" />
          </svg>
        </button>
        <span className={styles.note}>仅显示当月账单</span>
      </header>
      <div className={styles.lists}>
        <Pager
          controller={pager}
          count={lists.length}
          keepPages
          renderPage={index => {
            const list = lists[index]
            return (
              list && (
                <PagedListView list={list} emptyText="暂无数据" endText="已经加载全部了~">
                  <LongList rows={list.rows} rowHeight={64}>
                    {entry => <GoldBillRow entry={entry} />}
                  </LongList>
                </PagedListView>
              )
            )
          }}
        />
      </div>
    </Page>
  )
})

function GoldBillRow({ entry: { source_typecn, trans_time, gold } }: { entry: GoldBillEntry }) {
  return (
    <div className={styles.row}>
      <div className={styles.what}>
        <p>{source_typecn}</p>
        <time>{trans_time}</time>
      </div>
      <span className={styles.gold}>{gold}</span>
    </div>
  )
}
