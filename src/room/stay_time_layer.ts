import { LayerState, layer } from '../live/layer'
import { LiveNetManager } from '../net/live/live_net_manager'
import { askUntilHeard, type ServiceReply } from '../net/service_reply'
import { nativeLogError } from '../platform/log'

/** Tells the platform how long the viewer stays, as often as the platform asks for it. */
class StayTimeReporter extends LayerState {
  protected override start(): void {
    void this.getConfig()
  }

  readonly getConfig = this.latest(async wait => {
    const { liveId, hostUid } = this.room
    const ask = () => LiveNetManager.getRoomActTime(hostUid, liveId, this.context)
    const reply = await askUntilHeard(wait, ask)
    logFailure(reply)
    const config = reply.accepted ? reply.record.data : null
    if (!config?.is_report || !config.join_time || !config.report_interval || config.report_interval < 0)
      return
    const joinTime = config.join_time
    this.every(config.report_interval * 1000, () => {
      void LiveNetManager.reportRoomTime(liveId, hostUid, joinTime, this.context).then(logFailure)
    })
  })
}

function logFailure(reply: ServiceReply<unknown>): void {
  if (!reply.accepted) nativeLogError(`getRoomActTime error: ${reply.code} ${reply.message}`)
}

export const stayTimeLayer = layer(StayTimeReporter)
