/*
 * Passes requests about links and PKs between broadcasters on to the invitations of the room link,
 * and reads PK results from the world. Inviting, responding and stopping need the request to name
 * the live room this phone is in; matching and the friends list go to the invitations directly.
 * The changes answer with an empty object.
 */
import { Refusal } from '../refusal'
import type { DuetKind } from '../rooms/invitations'
import { get, type ServiceRequest, type Services } from './service'

/** The broadcaster's side needs their live room, which is the one that this phone has entered. */
function invitationsOf({ host, params }: ServiceRequest) {
  // Requests name the room in either of two fields; an empty first one falls through to the
  // second.
  const liveId = params.text('liveid') || params.text('live_id')
  if (liveId !== host.roomLink.liveId) throw new Refusal('直播已结束')
  return host.roomLink.invitations
}

/**
 * Builds both matching services, which differ only in the kind they seek. Only 'start' begins a
 * search; any other act gives it up.
 */
const match = (kind: DuetKind) =>
  get(({ host, me, params }) => {
    me.id
    if (params.text('act') === 'start') host.roomLink.invitations.seek(kind)
    else host.roomLink.invitations.giveUp(kind)
    return {}
  })

/** Links and PKs. What follows from a request comes as a room message. */
export const duetServices: Services = {
  // The client's kit spells it like this.
  LIVE_PK_SWITCH: get(() => ({ pk_swich: 1 })),

  LIVE_FRIEND: get(({ host, me }) => {
    me.id
    const friends = host.roomLink.invitations.friends.map(({ creator }) => creator)
    return { total: friends.length, friends }
  }),

  LIVE_PK_INVITE: get(request => {
    const { params } = request
    // Anything but 'pk' counts as a link, also a missing type.
    const kind = params.text('type') === 'pk' ? 'pk' : 'link'
    invitationsOf(request).invite(params.int('invitee_id'), kind, params.text('link_id'))
    return {}
  }),
  LIVE_PK_RESPONSE: get(request => {
    const { params } = request
    // Only the start of the act decides: whatever follows 'accept_' still accepts, and every other
    // act declines.
    const accepts = params.text('act').startsWith('accept_')
    invitationsOf(request).respond(params.text('link_id'), params.int('inviter_id'), accepts)
    return {}
  }),
  LIVE_LINK_MATCH: match('link'),
  LIVE_PK_MATCH: match('pk'),
  LIVE_PK_STOP_LINK: get(request => {
    invitationsOf(request).stop()
    return {}
  }),

  PK_RANK_LIST: get(({ world, me, params }) => {
    // The list needs a contest that the world still knows under this id; without one the request
    // is refused rather than answered with an empty list.
    const contest = world.duets.contest(params.text('pk_id'))
    if (!contest) throw new Refusal('PK已结束')
    return {
      list: contest.backers(params.int('find_uid')).map(({ user, gold, isFirst }) => ({
        user,
        gold_num: gold,
        fist_blood: isFirst ? 1 : 0,
        relation: world.relations.relation(me.id, user.id),
      })),
    }
  }),
}
