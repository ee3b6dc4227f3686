import type { RoomInfo } from '../models/room_info'
import { LiveNetManager } from '../net/live/live_net_manager'
import { nativeLogError } from '../platform/log'
import { PageState } from '../platform/page_state'

/** Tells the platform how long the viewer stays, as often as the platform asks for it. Ends with the visit. */
export class StayTimeReporter extends PageState {
  constructor(
    parent: PageState,
    private readonly room: RoomInfo,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.getConfig()
  }

  getConfig = this.latest(async wait => {
    const { room_id, userInfo } = this.room
    const [liveId, hostUid] = [room_id ?? '', userInfo?.id ?? 0]
    const reply = await wait(LiveNetManager.getRoomActTime(hostUid, liveId, this.context))
    if (!reply.accepted) nativeLogError(`getRoomActTime error: ${reply.code} ${reply.message}`)
    const config = reply.accepted ? reply.record.data : null
    if (!config?.is_report || !config.join_time || !config.report_interval || config.report_interval < 0)
      return
    const joinTime = config.join_time
    this.every(config.report_interval * 1000, () => {
      void LiveNetManager.reportRoomTime(liveId, hostUid, joinTime, this.context)
    })
  })
}
