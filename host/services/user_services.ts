import { get, post, type Services } from './service'

export const userServices: Services = {
  USER_INFO: get(({ world, me, params }) => {
    const user = world.people.get(params.int('id') || me.id)
    const followings = world.relations.followedBy(user.id).length
    return { user: { ...user, num_followings: user.num_followings + followings } }
  }),

  USER_RELATION_FOLLOW: post(({ world, me, params }) => ({
    relation: world.relations.follow(me.id, world.people.get(params.int('id')).id),
  })),

  USER_RELATION_UNFOLLOW: post(({ world, me, params }) => {
    world.relations.unfollow(me.id, params.int('id'))
    return {}
  }),

  USER_RELATION_RELATION: get(({ world, me, params }) => ({
    relation: world.relations.relation(me.id, world.people.get(params.int('id')).id),
  })),
  // Whether someone is told of a broadcaster's next live. Nothing here tells them.
  USER_NOTIFY_BLOCK: post(({ world, params }) => void world.people.get(params.int('id'))),
  USER_NOTIFY_UNBLOCK: post(({ world, params }) => void world.people.get(params.int('id'))),
  USER_MESSAGE_LIST: post(({ world, me, params }) => {
    me.id
    return world.messages.since(BigInt(params.text('version_id') || 0))
  }),
}
