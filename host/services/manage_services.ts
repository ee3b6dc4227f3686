/*
 * Lets a room's owner and managers act on users, and tells who is muted, kicked or a manager. The
 * house rules hold the measures and decide what is allowed; the services here check the caller,
 * pass the action on and build the lists. Apart from the question whether to show the button,
 * every request goes through the check for the right to manage. A visible action is also told to
 * the room if this phone is in it.
 */
import { Refusal } from '../refusal'
import { deed } from '../rooms/room_items'
import type { Measure, MeasureList } from '../world/house_rules'
import { crestOf } from '../world/nobles'
import { get, post, type ServiceRequest, type Services } from './service'

/** Refuses whoever has nothing to say in that room. */
function ownerIn({ world, me, params }: ServiceRequest): number {
  // Taking the id from the person found, rather than from the request, ties the check to a user
  // the world has looked up.
  const owner = world.people.get(params.int('live_uid')).id
  if (!world.houseRules.mayManage(owner, me.id)) throw new Refusal('没有操作权限')
  return owner
}

function listsOf({ world }: ServiceRequest, owner: number) {
  const { houseRules, people } = world
  /** These lists have room for a rank's crest, not for its badge. */
  const person = (uid: number) => {
    // Takes the full noble record out of the user, so that the shorter one with the crest can
    // replace it.
    const { noble, ...user } = people.get(uid)
    return {
      ...user,
      noble: { level: noble.level, name: noble.name, icon: crestOf(noble.level, world.site) },
    }
  }
  // A measure without end has an infinite until, which is told as deadline 0.
  const told = ({ uid, by, name, since, until }: Measure) => ({
    ...person(uid),
    set_time: since,
    deadline: Number.isFinite(until) ? until : 0,
    operator: by,
    operator_Nick: people.get(by).nick,
    operator_type: name,
  })
  const list = (name: MeasureList) => {
    const users = houseRules.list(owner, name).map(told)
    return { len: users.length, total: users.length, users }
  }
  // For managers, total is the most that the room may have, unlike the other lists, where it
  // repeats the length.
  const { uids, most } = houseRules.managers(owner)
  return {
    forbids: list('mutes'),
    kicks: list('kicks'),
    managers: { len: uids.length, total: most, users: uids.map(person) },
  }
}

function lift(request: ServiceRequest, list: MeasureList) {
  // The arguments are evaluated first, so the right to manage is checked before anything is
  // lifted.
  request.world.houseRules.lift(ownerIn(request), list, request.params.int('user_id'))
  return {}
}

export const manageServices: Services = {
  KADU_MANAGE_BUTTON_DISPLAY: get(({ world, me, params }) => {
    // Nobody is refused here: a caller without rights gets 0, and the button stays hidden.
    const [owner, uid] = [params.int('live_owner_id'), params.int('operatored_id')]
    return { data: { isDisplayManagebutton: world.houseRules.actions(owner, me.id, uid).length > 0 ? 1 : 0 } }
  }),

  KADU_MNG_ACTION_LIST: post(request => {
    const { world, me, params } = request
    const uid = params.int('uid')
    // This concerns the caller's own block list, not the room's rules, and offers the opposite of
    // the present state.
    const block = world.blocks.has(me.id, uid)
      ? { action: 'del_black_user', name: '解除拉黑' }
      : { action: 'black_user', name: '拉黑' }
    // Room actions come first and ids follow the position: after two of them, blocking gets 3 and
    // the member list 4.
    const actions = [
      ...world.houseRules.actions(ownerIn(request), me.id, uid),
      block,
      { action: 'view_members', name: '成员管理' },
    ]
    return { data: actions.map((action, index) => ({ id: index + 1, ...action })) }
  }),

  KADU_MNG_HANDLE: post(request => {
    const { host, world, me, params } = request
    // Also checks the right to manage and looks up the user, so both must succeed before the
    // action runs.
    const [action, owner, user] = [
      params.text('action'),
      ownerIn(request),
      world.people.get(params.int('uid')),
    ]
    const seen = world.houseRules.act(action, owner, me.id, user.id)
    // The room link speaks only to the room this phone is in, so the deed is told only if that
    // room belongs to the same owner.
    const isHere = world.rooms.known(host.roomLink.liveId)?.creator.id === owner
    if (seen && isHere) host.roomLink.tell(deed(user, seen))
    // Built after the action, so the lists already show its effect.
    return { action, data: listsOf(request, owner) }
  }),

  KADU_ROOM_USER_MANAGE_LIST: get(request => ({ data: listsOf(request, ownerIn(request)) })),
  KADU_MNG_DEL_CHAT: get(request => lift(request, 'mutes')),
  KADU_MNG_DEL_KICK: get(request => lift(request, 'kicks')),
}
