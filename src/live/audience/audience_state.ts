import { observableRef } from 'mobx'
import { News } from '../../base/news'
import { present } from '../../models/record'
import type { RoomGoldUsers } from '../../net/live/audience_list_response'
import { LiveNetManager } from '../../net/live/live_net_manager'
import { nativeLogInfo } from '../../platform/log'
import { LayerState } from '../layer'
import type { ItemTakers } from '../room_messages'

const POLL = 5000
/** Gifts come in bursts; the row asks once for all of them. */
const DEBOUNCE = 1000

/** Those who gave most in a room, as of some seconds ago. */
export class RoomAudienceState extends LayerState {
  @observableRef accessor audience: RoomGoldUsers[] = []
  readonly #news = new News()
  #stopPoll = () => {}
  #stopRefresh = () => {}

  override readonly items: ItemTakers = { room_realtime_icon_list: () => this.requestRefresh() }

  protected override start(): void {
    void this.pull()
  }

  requestRefresh(): void {
    this.#stopRefresh()
    this.#stopRefresh = this.after(DEBOUNCE, this.pull)
  }

  /** A slow answer still counts while nothing newer is shown: the next pull may be as slow. */
  readonly pull = async (): Promise<void> => {
    const isNews = this.#news.expect()
    this.#stopPoll()
    this.#stopPoll = this.after(POLL, this.pull)
    const reply = await LiveNetManager.fetchLiveStatistic(this.room.liveId, 'c_board', this.context)
    // Those who are shown stay when the service has nothing better to say.
    if (!reply.accepted) return nativeLogInfo(`RoomAudienceWidget pull error ${reply.code} ${reply.message}`)
    if (this.alive && isNews()) this.audience = present(reply.record.list)
  }
}
