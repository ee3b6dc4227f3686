import { checkWords } from '../decency'
import { Refusal } from '../refusal'
import { banners } from '../world/banners'
import { progress } from '../world/levels'
import { tagGroups } from '../world/tags'
import type { User } from '../world/user'
import { reviewAlbums, reviewedAlbums } from './album_review'
import { profileChanges } from './profile_changes'
import { get, post, type ServiceRequest, type Services } from './service'

/** More of a user than every answer has, by the name under which a request asks for it. */
const aggregates: Record<string, (keyof User)[]> = {
  like_tags: ['like_tags'],
  numrelations: ['num_followers', 'num_followings', 'num_mutuals'],
  noble: ['noble'],
  pvtfriend: ['is_private_friend'],
}

/** With no more than the request asks for. */
function tellOf({ host, world, me, params }: ServiceRequest, id: number): User {
  const user = { ...world.people.get(id), is_private_friend: world.closeFriends.has(me.id, id) }
  if (host.settings.givesLeast) Object.assign(user, reviewedAlbums(user))
  const asked = params.text('aggs').split(',')
  for (const [name, keys] of Object.entries(aggregates)) {
    if (!asked.includes(name)) for (const key of keys) Reflect.deleteProperty(user, key)
  }
  return user
}

export const userServices: Services = {
  USER_INFO: get(request => ({ user: tellOf(request, request.params.int('id') || request.me.id) })),

  USER_UPDATE_PROFILE: post(request => {
    const { host, world, me, params } = request
    const changes = profileChanges(params)
    if (host.settings.givesLeast) reviewAlbums(me, changes)
    return { user: tellOf(request, world.people.change(me.id, changes).id) }
  }),

  USER_INFO_LIKE_LIST: get(({ me }) => {
    me.id
    return { data: tagGroups.map(({ title, tags }) => ({ title, data: tags.map(name => ({ name })) })) }
  }),

  USER_INFO_LIKE_SET: post(({ world, me, params }) => {
    const tags = params.texts('selected')
    if (tags.length > 6) throw new Refusal('最多选择6个标签')
    tags.forEach(checkWords)
    world.people.change(me.id, { like_tags: tags })
    return {}
  }),

  USER_RANK_MGET: get(({ world, params }) => ({
    ranks: params
      .text('ids')
      .split(',')
      .map(id => {
        const { level, current, total } = progress(world.people.get(Number(id)).consume)
        return {
          level,
          next_level: level + 1,
          current_value: current,
          next_diff: total - current,
          progress_bar: Math.round((current / total) * 100),
          total,
        }
      }),
  })),

  // 100 is the place on the own page.
  USER_INVITE_SWITCH: post(({ world }) => ({
    data: [{ pos: 100, token: 'me-banner', ticker: banners(world).slice(2, 4) }],
  })),

  HALL_PUBLISH_NOW: get(({ world, params }) => {
    const room = world.rooms.ofUser(world.people.get(params.int('id')).id)
    return { live: room ? { ...room, creator: room.creator.id, image: room.creator.live_cover } : null }
  }),
}
