import { present } from '../../models/record'
import { loggable, nativeLogInfo } from '../../platform/log'
import type { PageContext } from '../../platform/pages/page_state'
import { hearRelations } from '../people/relations'
import { askService, type ServiceReply } from '../service_reply'
import { SearchResponse } from './search_response'

export class SearchNetManager {
  /** Users whose name or number fits the keyword. `offset`: 0, or that of the answer before. */
  static async searchUser(
    keyword: string,
    offset: number,
    context: PageContext,
  ): Promise<ServiceReply<SearchResponse>> {
    const params = { offset, keyword }
    const reply = await hearRelations(
      askService('get', 'HALL_USER_SEARCH', SearchResponse, { params, context }),
      ({ data }) => present(data).map(({ info: user, relation }) => ({ user, relation })),
    )
    if (!reply.accepted) nativeLogInfo(`lorvan == searchUser error: ${loggable(reply)}`)
    return reply
  }
}
