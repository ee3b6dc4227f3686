import { observable } from 'mobx'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { askUntilHeard } from '../../net/service_reply'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { PageState } from '../../platform/pages/page_state'

/** The platform's day may begin a little later than this phone's. */
const CLOCKS_APART = 60_000

/** What a host has earned today: asked for until the service tells it, then told by the room. */
export class DayIncomeController extends PageState {
  /** Null while it is not known. */
  @observable accessor income: number | null = null

  constructor(
    parent: PageState,
    readonly hostUid: number,
    readonly liveId: string,
  ) {
    super(parent)
  }

  #day = new Date().getDate()

  protected override start(): void {
    this.every(1000, () => {
      if (appLifecycle.state === 'paused' || !this.#isNewDay()) return
      this.income = 0
      this.after(CLOCKS_APART, () => void this.load())
    })
    this.onLifecycle(state => {
      if (state !== 'resumed') return
      if (this.#isNewDay()) this.income = null
      void this.load()
    })
    void this.load()
  }

  #isNewDay(): boolean {
    const before = this.#day
    this.#day = new Date().getDate()
    return this.#day !== before
  }

  readonly load = this.latest(async wait => {
    const known = this.income
    const ask = () => LiveNetManager.loadDayPoints(this.hostUid, this.liveId, this.context)
    const reply = await askUntilHeard(wait, ask)
    // What the room has told meanwhile is newer.
    if (reply.accepted && this.income === known) this.income = reply.record.total ?? reply.record.income ?? 0
  })
}
