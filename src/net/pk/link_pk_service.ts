import { details, int, list, local, present, type RecordOf, ranking, record, text } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import { UserInfoModel } from '../../models/user_info_model'
import type { PageContext } from '../../platform/pages/page_state'
import { hearRelations } from '../people/relations'
import { askService, type ServiceReply } from '../service_reply'

/** The user's friends who are live now. */
export const LiveFriendList = record({
  ...replyStatus,
  ...details({ total: int.or(0) }),
  friends: list(UserInfoModel).to(present),
})
export type LiveFriendList = RecordOf<typeof LiveFriendList>

/** The service spells both like this. */
const PkSwitchReply = record({ ...replyStatus, pk_swich: int.or(0) })
type PkSwitchReply = RecordOf<typeof PkSwitchReply>

/** Somebody who has given in a PK, and how the user knows them. */
export const PkContributionEntry = record({
  /** The place among them, from 1. */
  rank: local(0),
  gold_num: int.or(0),
  user: UserInfoModel,
  ...details({ fist_blood: int.or(0), relation: text }),
})
export type PkContributionEntry = RecordOf<typeof PkContributionEntry>

const PkContributionReply = record({ ...replyStatus, list: ranking(PkContributionEntry) })
type PkContributionReply = RecordOf<typeof PkContributionReply>

export type LinkKind = 'link' | 'pk'
type Status = Promise<ServiceReply<ReplyStatus>>

/** Links and PK between broadcasters. What comes of a request is told in the rooms. */
export class LinkPkService {
  /** `linkId`: of the link inside which a PK is proposed. */
  static invite(
    context: PageContext,
    liveId: string,
    inviteeUid: number,
    type: LinkKind,
    linkId: string | null = null,
  ): Status {
    const params = { liveid: liveId, invitee_id: inviteeUid, type, link_id: linkId }
    return askService('get', 'LIVE_PK_INVITE', ReplyStatus, { params, context })
  }

  static respondInvite(
    context: PageContext,
    liveId: string,
    inviterUid: number,
    act: `${'accept' | 'refuse'}_${LinkKind}`,
    linkId: string | null,
  ): Status {
    const params = { liveid: liveId, inviter_id: inviterUid, act, link_id: linkId }
    return askService('get', 'LIVE_PK_RESPONSE', ReplyStatus, { params, context })
  }

  /** Looks for anybody who wants the same, or gives up. */
  static match(context: PageContext, kind: LinkKind, act: 'start' | 'cancel'): Status {
    const key = kind === 'link' ? 'LIVE_LINK_MATCH' : 'LIVE_PK_MATCH'
    return askService('get', key, ReplyStatus, { params: { act }, context })
  }

  static stopLink(liveId: string): Status {
    return askService('get', 'LIVE_PK_STOP_LINK', ReplyStatus, { params: { live_id: liveId } })
  }

  static liveFriends(context: PageContext): Promise<ServiceReply<LiveFriendList>> {
    return askService('get', 'LIVE_FRIEND', LiveFriendList, { context })
  }

  /** Whether links and PK are on offer. Only the switch itself counts. */
  static pkSwitch(context: PageContext): Promise<ServiceReply<PkSwitchReply>> {
    const accepts = ({ pk_swich }: PkSwitchReply) => pk_swich === 1
    return askService('get', 'LIVE_PK_SWITCH', PkSwitchReply, { context, accepts })
  }

  /** Those who have given for one side of a PK. */
  static pkRankList(
    context: PageContext,
    uid: number,
    liveId: string,
    pkId: string,
  ): Promise<ServiceReply<PkContributionReply>> {
    const params = { find_uid: uid, pk_id: pkId, live_id: liveId }
    const reply = askService('get', 'PK_RANK_LIST', PkContributionReply, { params, context })
    return hearRelations(reply, ({ list }) => list)
  }
}
