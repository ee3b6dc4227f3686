import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply, tells } from '../service_reply'
import { RankingTabsAnswer, RankUserListResponse } from './ranking_reply'

/** The rankings of the whole platform. */
export class RankingNetManager {
  static loadTabs(context: PageContext): Promise<ServiceReply<RankingTabsAnswer>> {
    return askService('get', 'BOARD_PLATFORM_LIST', RankingTabsAnswer, { params: {}, context })
  }

  /** One period of a ranking, whole. `serviceKey` and `type` as the ranking's tab names them. */
  static loadPeriodList(
    serviceKey: string,
    type: number | null,
    context: PageContext,
  ): Promise<ServiceReply<RankUserListResponse>> {
    return askService('get', serviceKey, RankUserListResponse, {
      params: { type },
      context,
      accepts: tells('data'),
    })
  }
}
