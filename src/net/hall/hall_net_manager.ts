import { present } from '../../models/record'
import type { PageContext } from '../../platform/pages/page_state'
import { hearRelations } from '../people/relations'
import { askService, type ServiceReply } from '../service_reply'
import { FollowLivesResponse, HallLivesResponse, LivePermissionResponse } from './hall_item'
import { DiscoveryListResponse } from './live_item_model'

/** Who may be recommended. */
export interface WantedPeople {
  /** 0 women, 1 men, 2 either. */
  need_gender: number
  /** The lowest and the highest age, "18,30"; 0 for no limit. */
  age_range: string
}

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

  /** A page of recommended people. `gender`: the user's own, null when it is unknown. */
  static loadDiscoveries(
    offset: number,
    { need_gender, age_range }: WantedPeople,
    gender: number | null,
    context: PageContext,
  ): Promise<ServiceReply<DiscoveryListResponse>> {
    const params = { offset, need_gender, age_range, gender }
    const reply = askService('get', 'HALL_USER_RECOMMEND', DiscoveryListResponse, { params, context })
    return hearRelations(reply, ({ data }) => present(data).map(({ info }) => info))
  }

  /** Whether the user may go live. */
  static loadLivePermission(context: PageContext): Promise<ServiceReply<LivePermissionResponse>> {
    return askService('get', 'ROOM_LIVE_BUTTON', LivePermissionResponse, { params: {}, context })
  }
}
