import { observableRef } from 'mobx'
import { monthText } from '../../base/utils/month_text'
import { BillType, IncomeRecordNetManager } from '../../net/anchor/income_record_net_manager'
import { PageState } from '../../platform/pages/page_state'
import { nextOffset, PagedList, whyNoMore } from '../../ui/lists/paged_list'
import { pickDate } from '../../ui/pickers/date_picker'

/** The service knows no older bills. */
const MONTHS_BEFORE = 2

/** What came and what went in one month. */
export class BillPageState extends PageState {
  /** A day of it. */
  @observableRef accessor month = new Date()
  readonly lists = [this.#list(BillType.income), this.#list(BillType.consumer)]

  protected override start(): void {
    for (const list of this.lists) void list.load()
  }

  readonly chooseMonth = this.once(async wait => {
    const to = new Date()
    const from = new Date(to.getFullYear(), to.getMonth() - MONTHS_BEFORE)
    const options = { title: '选择时间', from, to, start: this.month, monthsOnly: true }
    const month = await wait(pickDate(this.context, options))
    if (!month) return
    this.month = month
    for (const list of this.lists) list.restart()
  })

  #list(type: BillType) {
    return new PagedList(this, {
      ask: (start = 0) =>
        IncomeRecordNetManager.loadGoldBill(monthText(this.month), start, type, this.context),
      read: ({ data }) => ({ rows: data?.gold_list ?? null, next: nextOffset(data) }),
      failureText: whyNoMore,
    })
  }
}
