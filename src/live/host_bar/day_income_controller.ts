import { observable } from 'mobx'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { askUntilHeard } from '../../net/service_reply'
import { PageState } from '../../platform/page_state'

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

  protected override start(): void {
    let day = new Date().getDate()
    this.every(1000, () => {
      const today = new Date().getDate()
      if (today !== day) this.income = 0
      day = today
    })
    void this.load()
  }

  readonly load = this.latest(async wait => {
    const ask = () => LiveNetManager.loadDayPoints(this.hostUid, this.liveId, this.context)
    const reply = await askUntilHeard(wait, ask)
    if (reply.accepted) this.income = reply.record.total ?? reply.record.income ?? 0
  })
}
