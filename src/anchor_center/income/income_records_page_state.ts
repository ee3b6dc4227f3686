/*
 * Keeps the chosen month and two paged lists that are filled from it, one by giver and one by live
 * day. Both load at the start and begin again after each choice of a month.
 */
import { observableRef } from 'mobx'
import { monthText } from '../../base/utils/month_text'
import { IncomeRecordNetManager } from '../../net/anchor/income_record_net_manager'
import { PageState } from '../../platform/pages/page_state'
import { nextOffset, PagedList, whyNoMore } from '../../ui/lists/paged_list'
import { pickDate } from '../../ui/pickers/date_picker'

/** The service knows nothing older. */
const FIRST_MONTH = new Date(2020, 0)

/** What a broadcaster has earned in one month: from whom, and on which days. */
export class IncomeRecordsPageState extends PageState {
  /** A day of it. */
  @observableRef accessor month = new Date()

  readonly contributors = new PagedList(this, {
    // Reads the month at the time of asking, so `chooseMonth` must set it before it restarts the
    // lists.
    ask: (start = 0) =>
      IncomeRecordNetManager.loadMonthIncomeByUser(monthText(this.month), start, this.context),
    read: ({ data }) => ({ rows: data?.users_contribution_list ?? null, next: nextOffset(data) }),
    failureText: whyNoMore,
  })

  readonly days = new PagedList(this, {
    ask: (start = 0) =>
      IncomeRecordNetManager.loadMonthIncomeByLive(monthText(this.month), start, this.context),
    read: ({ data }) => ({ rows: data?.live_list ?? null, next: nextOffset(data) }),
    failureText: whyNoMore,
  })

  protected override start(): void {
    void this.contributors.load()
    void this.days.load()
  }

  readonly chooseMonth = this.once(async wait => {
    // The upper end is taken anew at each choice, so a page left open past the end of a month
    // offers the next one.
    const options = { from: FIRST_MONTH, to: new Date(), start: this.month, monthsOnly: true }
    const month = await wait(pickDate(this.context, { title: '选择时间', ...options }))
    // Without a choice the month and the loaded rows stay.
    if (!month) return
    this.month = month
    this.contributors.restart()
    this.days.restart()
  })
}
