import type { DeviceLocation } from '../../channels/location_bridge'
import { LivePublishInfo } from '../../models/live_info'
import { int, isObject, type RecordOf, record } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import { RoomInfo } from '../../models/room_info'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply, tells } from '../service_reply'
import { AudienceListResponse } from './audience_list_response'
import { LiveEndStat } from './live_end_stat'
import { PlayActivityResponse } from './play_activity'
import { PopupEntryReply } from './popup_entry_reply'
import { RecommendedLivesReply } from './recommended_lives_reply'
import { RoomActConfigReply } from './room_config'

/** Whether a live still runs: 1 when it does. */
const LiveStatReply = record({ ...replyStatus, alive: int })
type LiveStatReply = RecordOf<typeof LiveStatReply>

const DayPointsReply = record({ ...replyStatus, total: int, income: int })
type DayPointsReply = RecordOf<typeof DayPointsReply>

/** The answer names the room under "lives", under "live" or at its top. */
const RoomInfoReply = RoomInfo.prepare(answer => {
  if (!isObject(answer) || !Array.isArray(answer.lives) || !isObject(answer.lives[0])) return answer
  const { lives, dm_error, error_msg } = answer
  return { ...lives[0], dm_error, error_msg }
})

export class LiveNetManager {
  /** A new live of the user, with the address for its stream. */
  static prepareLive(context: PageContext): Promise<ServiceReply<LivePublishInfo>> {
    return askService('get', 'ROOM_LIVE_PRE', LivePublishInfo, { context })
  }

  /** Opens the room to everybody. A phone that tells no place may go live, too. */
  static startLive(
    liveId: string,
    title: string,
    place: DeviceLocation | null,
    context: PageContext,
  ): Promise<ServiceReply<ReplyStatus>> {
    const params = {
      name: title,
      city: place?.city ?? null,
      id: liveId,
      location: place?.location ?? null,
      stat: 'pub',
      gps_position: `${place?.latitude ?? null},${place?.longitude ?? null}`,
    }
    return askService('post', 'ROOM_LIVE_START', ReplyStatus, { params, context })
  }

  static updateLive(liveId: string, title: string, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'ROOM_LIVE_UPDATE', ReplyStatus, {
      params: { id: liveId, name: title },
      context,
    })
  }

  static stopLive(liveId: string): Promise<ServiceReply<ReplyStatus>> {
    return askService('post', 'ROOM_LIVE_STOP', ReplyStatus, { params: { id: liveId } })
  }

  /** What a live has brought its broadcaster: "board_list" so far, "end_page" in the end. */
  static loadLiveFigures(
    liveId: string,
    type: 'board_list' | 'end_page',
    context: PageContext,
  ): Promise<ServiceReply<LiveEndStat>> {
    const params = { id: liveId, type }
    return askService('get', 'ROOM_LIVE_STATISTIC', LiveEndStat, { params, context })
  }

  /** A room by its live id. */
  static fetchHallInfos(roomId: string, context: PageContext): Promise<ServiceReply<RoomInfo>> {
    return askService('get', 'HALL_INFOS', RoomInfoReply, { params: { id: roomId }, context })
  }

  static fetchLiveStat(roomId: string, context?: PageContext): Promise<ServiceReply<LiveStatReply>> {
    const params = { id: roomId }
    return askService('get', 'ROOM_LIVE_STAT', LiveStatReply, { params, context, accepts: tells('alive') })
  }

  /** "c_board": who gave most; "users": who is there. */
  static fetchLiveStatistic(
    roomId: string,
    type: 'c_board' | 'users',
    context: PageContext,
  ): Promise<ServiceReply<AudienceListResponse>> {
    return askService('get', 'ROOM_LIVE_STATISTIC', AudienceListResponse, {
      params: { id: roomId, type },
      context,
    })
  }

  /** Rooms for those whose room has ended. */
  static fetchHallChange(
    hostUid: number | null,
    context: PageContext,
  ): Promise<ServiceReply<RecommendedLivesReply>> {
    const params = { stay_uid: hostUid }
    return askService('get', 'HALL_CHANGE', RecommendedLivesReply, {
      params,
      context,
      accepts: tells('data'),
    })
  }

  /** Whether and how often a viewer's stay is reported. */
  static getRoomActTime(
    hostUid: number,
    roomId: string,
    context: PageContext,
  ): Promise<ServiceReply<RoomActConfigReply>> {
    const params = { live_uid: hostUid, live_id: roomId }
    return askService('get', 'LIVE_ACT_TIME', RoomActConfigReply, { params, context })
  }

  static reportRoomTime(
    roomId: string,
    hostUid: number,
    joinTime: number,
    context: PageContext,
  ): Promise<ServiceReply<ReplyStatus>> {
    const params = { live_id: roomId, live_uid: hostUid, join_time: joinTime }
    return askService('get', 'LIVE_ROOM_TIME_REPORT', ReplyStatus, { params, context })
  }

  /** The pictures that float over every live room. */
  static fetchLiveWidgetList(context: PageContext): Promise<ServiceReply<PopupEntryReply>> {
    return askService('get', 'LIVE_WIDGET_LIST', PopupEntryReply, { params: {}, context })
  }

  /** Games and events for live rooms. Only the list itself counts. */
  static loadActivityInfo(context: PageContext): Promise<ServiceReply<PlayActivityResponse>> {
    const accepts = ({ data }: PlayActivityResponse) => !!data?.list
    return askService('get', 'LIVE_PLAY_LIST', PlayActivityResponse, { params: {}, context, accepts })
  }

  /** The host's diamonds of today. */
  static loadDayPoints(
    hostUid: number,
    roomId: string,
    context: PageContext,
  ): Promise<ServiceReply<DayPointsReply>> {
    const params = { id: hostUid, liveid: roomId, start: 0, count: 0, type: 'point_day' }
    return askService('get', 'BUSI_BILLBOARD_LIST', DayPointsReply, { params, context })
  }
}
