import type { PageContext } from '../../platform/page_state'
import { askService, type ServiceReply } from '../service_reply'
import { FollowLivesResponse, HallLivesResponse, LivePermissionResponse } from './hall_item'

/** The service of the home page's live rooms. */
export class HomeHallNetManager {
  /** A page of the live rooms: 0 asks for the first, the "offset" of an answer for the one after it. */
  static loadHallLives(offset: number, context: PageContext): Promise<ServiceReply<HallLivesResponse>> {
    return askService('get', 'HALL_HOME', HallLivesResponse, { params: { offset }, context })
  }

  /** The live rooms of the broadcasters whom the user follows, all at once. */
  static loadFollowLives(context: PageContext): Promise<ServiceReply<FollowLivesResponse>> {
    return askService('get', 'HALL_FOLLOW', FollowLivesResponse, { params: {}, context })
  }

  /** Whether the user may go live. */
  static loadLivePermission(context: PageContext): Promise<ServiceReply<LivePermissionResponse>> {
    return askService('get', 'ROOM_LIVE_BUTTON', LivePermissionResponse, { params: {}, context })
  }
}
