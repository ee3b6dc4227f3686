import { Refusal } from '../refusal'
import type { User } from '../world/user'
import { get, post, type ServiceRequest, type Services } from './service'

/** The person named in the request, who must still be there. */
function otherOf({ world, params }: ServiceRequest): User {
  const user = world.people.get(params.int('id'))
  if (user.updated === 2) throw new Refusal('该用户已注销')
  return user
}

/** Blocking takes a list of ids. */
const namedIn = ({ world, params }: ServiceRequest) => params.ints('id').map(id => world.people.get(id).id)

/** A page of people, each with what the one who asks is to them. */
function page({ world, me, params }: ServiceRequest, uids: number[], withLives: boolean) {
  const start = Math.max(0, params.int('start'))
  return {
    start,
    total: uids.length,
    main_switch: world.reminders.of(me.id).lives ? 1 : 0,
    users: uids.slice(start, start + (params.int('count') || 50)).map(uid => {
      const room = withLives ? world.rooms.ofUser(uid) : undefined
      return {
        relation: world.relations.relation(me.id, uid),
        user: world.people.get(uid),
        ...(room && { live_info: { live_id: room.id } }),
        stat: world.reminders.of(me.id).silenced.includes(uid) ? 2 : 1,
        status: 0,
        active_time: 0,
        distance: 0,
        is_active: 0,
      }
    }),
  }
}

export const relationServices: Services = {
  USER_RELATION_FOLLOW: post(request => {
    const { world, me } = request
    const other = otherOf(request)
    if (world.blocks.has(me.id, other.id)) throw new Refusal('你已拉黑对方，无法关注')
    if (world.blocks.has(other.id, me.id)) throw new Refusal('对方设置了权限，无法关注')
    return { relation: world.relations.follow(me.id, other.id) }
  }),

  USER_RELATION_UNFOLLOW: post(({ world, me, params }) => {
    world.relations.unfollow(me.id, world.people.get(params.int('id')).id)
    return {}
  }),

  USER_RELATION_FOLLOWINGS: get(request => {
    const { world, me, params } = request
    const uid = params.int('id') || me.id
    return page(request, world.relations.followedBy(uid), params.text('aggs') === 'live')
  }),

  USER_RELATION_FANS: get(request => {
    const { world, me, params } = request
    return page(request, world.relations.fansOf(params.int('id') || me.id), false)
  }),

  USER_RELATION_RELATION: get(({ world, me, params }) => ({
    relation: world.relations.relation(me.id, world.people.get(params.int('id')).id),
  })),

  USER_RELATION_NUMRELATIONS: get(({ world, me, params }) => {
    const { id, num_followers, num_followings, num_mutuals } = world.people.get(params.int('id') || me.id)
    return { data: [{ id, num_followers, num_followings, num_mutuals }] }
  }),

  // Whoever blocks somebody follows them no more, nor the other way round.
  USER_BLACK: post(request => {
    const { world, me } = request
    for (const other of namedIn(request)) {
      if (other === me.id) throw new Refusal('不能拉黑自己')
      world.blocks.add(me.id, other)
      world.relations.unfollow(me.id, other)
      world.relations.unfollow(other, me.id)
    }
    return {}
  }),

  USER_DELBLACK: post(request => {
    for (const other of namedIn(request)) request.world.blocks.remove(request.me.id, other)
    return {}
  }),

  USER_BLACKLIST: get(({ world, me, params }) => {
    const start = params.int('start')
    const blocked = world.blocks.of(me.id).slice(start, start + (params.int('count') || 200))
    return { user: blocked.map(uid => world.people.get(uid)) }
  }),

  USER_BLACKSTAT: get(({ world, me, params }) => {
    const ids = params.text('ids').split(',').filter(Boolean).map(Number)
    return { user: ids.map(uid => ({ uid, stat: world.blocks.state(me.id, uid) })) }
  }),

  USER_REPORT: post(({ world, me, params }) => {
    const { id: uid } = world.people.get(params.int('report_uid'))
    const content = params.inside('data').text('content')
    if (!content) throw new Refusal('请选择举报原因')
    world.reports.value = [
      ...world.reports.value,
      { by: me.id, uid, type: params.int('type'), content, live: params.text('live_id') },
    ]
    return {}
  }),
}
