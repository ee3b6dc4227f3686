/*
 * Fills the hall: pages of live rooms, rooms of followed broadcasters, suggestions of other rooms
 * and users, and the search. Rooms come from the world and pass through one function that adds a
 * tag while a PK is fought. The home page and the followed rooms refresh the duets first, because
 * that tag depends on the state of the contest. The paged lists return the offset from which the
 * client asks for the next page.
 */
import { Refusal } from '../refusal'
import { banners } from '../world/banners'
import { isOfficial } from '../world/officials'
import type { LiveRoom } from '../world/rooms'
import type { World } from '../world/world'
import { get, type Services } from './service'

/**
 * Shared by the home page, the recommendations and the search.
 */
const pageSize = 20

/** The cover tells of a PK that goes on. */
const hallItem = ({ duets, site }: World, { room, cover }: LiveRoom) => {
  // The tag shows only during the 'fight' stage; a link without a contest, or a contest in another
  // stage, leaves the room as it is.
  const isFighting = duets.of(room.id)?.contest?.stage === 'fight'
  const c_play_tag = { bg_img: `${site}tags/pk.png`, text: '' }
  // Tags a copy: writing into the label itself would leave the tag on the world's room after the
  // PK.
  const info = isFighting ? { ...room, label: { ...room.label, c_play_tag } } : room
  return { token: `hall-${room.id}`, type: 'live', info, cover }
}

export const hallServices: Services = {
  HALL_HOME: get(({ world, me, params }) => {
    me.id
    // Offset 0 is the first page, the only one that carries the banner.
    const offset = params.int('offset')
    world.duets.refresh()
    const page = world.rooms.page(offset, pageSize)
    return {
      has_more: page.more ? 1 : 0,
      offset: page.offset,
      data: page.rooms.map(live => hallItem(world, live)),
      ...(offset === 0 && { banner: { pos: 0, token: 'hall-banner', ticker: banners(world) } }),
    }
  }),

  HALL_FOLLOW: get(({ world, me }) => {
    // A set, because every live room is checked against it.
    const followed = new Set(world.relations.followedBy(me.id))
    world.duets.refresh()
    const rooms = world.rooms.live().filter(({ room }) => followed.has(room.creator.id))
    return { data: rooms.map(live => hallItem(world, live)) }
  }),

  // Also of a room that has closed: whether it still runs, another service tells.
  HALL_INFOS: get(({ world, params }) => {
    const room = world.rooms.known(params.text('id'))
    if (!room) throw new Refusal('直播间不存在')
    return { lives: [room] }
  }),

  HALL_CHANGE: get(({ world, params }) => {
    // Leaves out the room of the broadcaster whom the viewer is with, then offers at most six
    // others.
    const others = world.rooms.live().filter(({ room }) => room.creator.id !== params.int('stay_uid'))
    return { data: others.slice(0, 6).map(live => ({ ...hallItem(world, live), text: live.room.name })) }
  }),

  HALL_USER_RECOMMEND: get(({ world, me, params }) => {
    const offset = params.int('offset')
    // "18,30" becomes 18 and 30. An empty text becomes a single 0, and the missing second value
    // then defaults to 0 as well.
    const [minAge = 0, maxAge = 0] = params.text('age_range').split(',').map(Number)
    const wanted = { gender: params.int('need_gender'), minAge, maxAge }
    const { users, more } = world.recommendations.page(me.id, offset, pageSize, wanted)
    return {
      has_more: more ? 1 : 0,
      offset: offset + users.length,
      data: users.map(user => ({
        type: 'user',
        info: {
          live_id: world.rooms.ofUser(user.id)?.id ?? '',
          relation: world.relations.relation(me.id, user.id),
          user,
        },
      })),
    }
  }),

  // Whoever is no broadcaster yet applies first.
  ROOM_LIVE_BUTTON: get(({ me }) => ({ button: me.zlevel > 0 })),

  // By a part of the name, or by the whole id. The best known broadcasters come first.
  HALL_USER_SEARCH: get(({ world, me, params }) => {
    const keyword = params.text('keyword').trim().toLowerCase()
    const offset = params.int('offset')
    // An empty keyword matches nobody, although every name includes "". Sorting works on the
    // filtered copy, so the order of the world's people stays untouched.
    const named = world.people.all
      .filter(({ nick }) => keyword && nick.toLowerCase().includes(keyword))
      .sort((one, other) => other.zlevel - one.zlevel)
    // Text that is no number becomes NaN here, so it is compared by name only.
    const withId = world.people.find(Number(keyword))
    // The user with that id goes first, since a set keeps the order of insertion, and appears once
    // even if the name matches too.
    const everyone = new Set([...(withId ? [withId] : []), ...named])
    // Filtering comes before paging; otherwise pages would have gaps and the offsets would not
    // fit.
    const found = [...everyone].filter(({ id, updated }) => updated === 0 && !isOfficial(id))
    // With 45 found and offset 40, the page has 5 users, the next offset is 45 and has_more is 0.
    const page = found.slice(offset, offset + pageSize)
    return {
      has_more: found.length > offset + page.length ? 1 : 0,
      offset: offset + page.length,
      data: page.map(user => ({
        type: 'user',
        live_id: world.rooms.ofUser(user.id)?.id ?? '',
        relation: world.relations.relation(me.id, user.id),
        info: user,
      })),
    }
  }),
}
