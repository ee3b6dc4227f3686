/*
 * Shows one month's income as two swipeable lists, one of givers and one of live days, under a tab
 * bar and a button that changes the month. The page state holds the month and both paged lists;
 * each list component draws its totals and headings and hands them to `MonthList`, which puts them
 * above the rows. Totals come from a list's first answer by way of `figureOf`, and rows of both
 * lists are drawn by `CoinRecordRow`.
 */
import { observer } from 'mobx-react-lite'
import { type CSSProperties, useState } from 'react'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { ArrowIcon } from '../../ui/controls/settings_row_item'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView, type PagedListViewProps } from '../../ui/lists/paged_list_view'
import { Page } from '../../ui/page_bar'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { SwipeTabBar } from '../../ui/pagers/swipe_tab_bar'
import { titleColor } from '../../ui/pagers/title_tabs'
import { ScreenMetrics } from '../../ui/screen_metrics'
import styles from './income_records_page.module.css'
import { IncomeRecordsPageState } from './income_records_page_state'

/** Narrower screens have no room between the tabs and the month. */
const WIDE = 350
/**
 * Goes to the tab bar as its least scale and to `titleColor` as well, so that a title's colour
 * follows the same range as its size. The two must stay equal.
 */
const SMALLEST = 0.9
/**
 * The order is tied to `renderPage` below, where index 0 gives the givers and any other index the
 * live days. The length also sets the count for both the bar and the pager.
 */
const TITLES = ['数据榜单', '每月数据']

/** A broadcaster's income of one month. */
export const IncomeRecordsPage = observer(function IncomeRecordsPage() {
  const state = usePageState(parent => new IncomeRecordsPageState(parent))
  // Made once and kept over renders, because the bar and the pager must talk to the same
  // controller to move together.
  const [pager] = useState(() => new PagerController())
  // `getMonth` counts from 0, so the button adds 1 and pads: January is 0 and reads 01.
  const { month } = state
  return (
    <Page title="收益记录">
      <header className={styles.head}>
        <SwipeTabBar
          controller={pager}
          itemCount={TITLES.length}
          itemWidth={90}
          spacing={ScreenMetrics.windowWidth < WIDE ? 0 : 18}
          minScale={SMALLEST}
          label="收益记录"
          itemBuilder={(index, scale) => (
            <span className={styles.tab} style={{ color: titleColor(scale, SMALLEST) }}>
              {TITLES[index]}
            </span>
          )}
        />
        <button type="button" className={styles.month} data-reach onClick={() => void state.chooseMonth()}>
          {month.getFullYear()}年{String(month.getMonth() + 1).padStart(2, '0')}月
          <ArrowIcon size={18} />
        </button>
      </header>
      <div className={styles.lists}>
        <Pager
          controller={pager}
          count={TITLES.length}
          keepPages
          renderPage={index => (index === 0 ? <Contributors state={state} /> : <LiveDays state={state} />)}
        />
      </div>
    </Page>
  )
})

/**
 * One height serves both lists, since both draw the same kind of row.
 */
const ROW_HEIGHT = 36

/** Those who gave, with what they gave. */
const Contributors = observer(function Contributors({ state }: { state: IncomeRecordsPageState }) {
  const { contributors: list } = state
  const head = (
    <>
      <div className={styles.cells}>
        <LiveStatCell label="合计澜钻" value={figureOf(list, ({ data }) => data?.month_total_income)} />
      </div>
      <h2 className={styles.heading}>用户数据</h2>
    </>
  )
  return (
    <MonthList list={list} head={head}>
      <LongList rows={list.rows} rowHeight={ROW_HEIGHT}>
        {row => <CoinRecordRow name={nameOf(row?.userInfo)} amount={row?.month_contribution} />}
      </LongList>
    </MonthList>
  )
})

/** The days on which the broadcaster was live. */
const LiveDays = observer(function LiveDays({ state }: { state: IncomeRecordsPageState }) {
  const { days: list } = state
  // The three headings stand over the three cells that `CoinRecordRow` draws when it is given a
  // `middle`.
  const head = (
    <>
      <div className={styles.cells}>
        <LiveStatCell label="合计澜钻" value={figureOf(list, ({ data }) => data?.month_total_income)} />
        <LiveStatCell
          label="直播时长"
          value={figureOf(list, ({ data }) => data?.month_live_duration)}
          coloured
        />
      </div>
      <h2 className={`${styles.heading} ${styles.columns}`}>
        <span>日期</span>
        <span>直播时长</span>
        <span>数据</span>
      </h2>
    </>
  )
  return (
    <MonthList list={list} head={head}>
      <LongList rows={list.rows} rowHeight={ROW_HEIGHT}>
        {row => <CoinRecordRow name={row?.date} middle={row?.duration} amount={row?.income} />}
      </LongList>
    </MonthList>
  )
})

/** Its figures scroll away with the rows: a low screen has room for few beside them. */
const MonthList = observer(function MonthList(props: Pick<PagedListViewProps, 'list' | 'head' | 'children'>) {
  const { list, head, children } = props
  const figures = (
    <>
      {head}
      {list.standIn === 'empty' && <p className={styles.none}>暂无数据</p>}
    </>
  )
  return (
    <PagedListView list={list} head={figures} emptyText="" endText="已经加载全部了~">
      {children}
    </PagedListView>
  )
})

type Figure = string | number

/** A month's total, as its first page tells it; not known is not nothing. */
function figureOf<Reply>(
  { answers: [reply] }: { answers: readonly Reply[] },
  read: (reply: Reply) => Figure | null | undefined,
): Figure {
  // Without a first answer the total is unknown and reads `--`. An answer that lacks the figure
  // counts as 0, and one with 120 gives 120.
  return reply ? (read(reply) ?? 0) : '--'
}

interface LiveStatCellProps {
  label: string
  value: Figure
  coloured?: boolean
}

function LiveStatCell({ label, value, coloured }: LiveStatCellProps) {
  // A great number gets smaller, not cut: digits are about half as wide as the other signs.
  const ems = [...String(value)].reduce((sum, sign) => sum + (/\d/.test(sign) ? 0.62 : 1), 0)
  // React would write `false` into a data attribute as text, so `undefined` is used to leave the
  // attribute out.
  return (
    <p className={styles.cell} data-coloured={coloured || undefined}>
      {label}
      <strong style={{ '--ems': ems } as CSSProperties}>{value}</strong>
    </p>
  )
}

interface CoinRecordRowProps {
  name: string | null | undefined
  middle?: string | null
  amount: number | null | undefined
}

function CoinRecordRow({ name, middle, amount }: CoinRecordRowProps) {
  // Undefined and null differ here: a row without `middle` has two cells, while a null one keeps
  // an empty middle cell so that the columns still line up.
  const hasMiddle = middle !== undefined
  return (
    <div className={`${styles.row} ${hasMiddle ? styles.columns : ''}`}>
      <span className={styles.name}>{name}</span>
      {hasMiddle && <span>{middle}</span>}
      <span className={styles.amount}>
        {amount}
        <small>澜钻</small>
      </span>
    </div>
  )
}
