import { activities } from '../activity_pages'
import { Refusal } from '../refusal'
import { get, post, type ServiceRequest, type Services } from './service'

/** As many as find room beside the broadcaster's name. */
const bestGivers = 3

/**
 * Pictures over every room. The first leads to a web page, the second into the app: clients add whom the viewer would
 * guard. Nobody guards themselves, so broadcasters read about it.
 */
const widgets = (site: string) => [
  { picture: 'trophy', link: `${site}web/stars` },
  { picture: 'ringed-planet', link: 'lorvan://pname=invite_activity', ownLink: `${site}web/guarding` },
]

/** A live of the user who asks. */
function ownLive({ world, me, params }: ServiceRequest) {
  const live = world.rooms.own.find(params.text('id'))
  if (live?.room.creator.id !== me.id) throw new Refusal('直播不存在')
  return live
}

export const roomServices: Services = {
  ROOM_LIVE_PRE: get(({ world, me }) => {
    const { id, slot } = world.rooms.own.prepare(me)
    return { id, slot, publish_addr: `${world.site}push/${id}` }
  }),
  ROOM_LIVE_START: post(request => {
    const live = ownLive(request)
    request.world.rooms.own.open(live)
    live.room.name = request.params.text('name')
    return {}
  }),
  ROOM_LIVE_UPDATE: post(request => {
    ownLive(request).room.name = request.params.text('name')
    return {}
  }),
  ROOM_LIVE_STOP: post(request => {
    request.world.rooms.own.close(ownLive(request))
    return {}
  }),

  // Some platforms take a live whose stream rests for none.
  ROOM_LIVE_STAT: get(({ host: { settings, camera }, world, params }) => {
    const id = params.text('id')
    const rests = settings.givesLeast && camera.isResting && world.rooms.own.find(id)
    return { alive: world.rooms.find(id) && !rests && !settings.room.has('over') ? 1 : 0 }
  }),

  LIVE_ACT_TIME: get(() => ({
    data: { report_interval: 60, join_time: Math.floor(Date.now() / 1000), is_report: true },
  })),
  LIVE_ROOM_TIME_REPORT: get(() => ({})),

  LIVE_WIDGET_LIST: get(({ world: { site } }) => ({
    data: widgets(site).map(({ picture, link, ownLink = link }) => {
      const target = { schema_url_user: link, schema_url_anchor: ownLink }
      return { show: true, img: `${site}gifts/${picture}.webp`, link, ...target, half: true }
    }),
  })),

  // Clients that are older than the name "play_switch" know it as "paly_switch".
  LIVE_PLAY_LIST: get(({ world: { site } }) => ({
    data: {
      list: activities.map(({ id, name, title, picture }) => ({
        play_switch: 1,
        paly_switch: 1,
        play_id: id,
        play_name: title,
        play_img: `${site}gifts/${picture}.webp`,
        play_url: `${site}activity/${name}`,
      })),
    },
  })),

  // "board_list" and "end_page": what an own live has brought. "c_board": who gave most today. "users": the broadcaster, then everyone who is there, those who gave first.
  ROOM_LIVE_STATISTIC: get(({ host, world, me, params }) => {
    const liveId = params.text('id')
    if (['board_list', 'end_page'].includes(params.text('type'))) return world.rooms.own.figuresOf(liveId)
    const broadcaster = world.rooms.known(liveId)?.creator
    const givers = world.incomes.givers(broadcaster?.id ?? 0)
    if (params.text('type') === 'c_board') {
      return { list: givers.slice(0, bestGivers).map(({ user, gold }) => ({ gold_num: gold, users: user })) }
    }
    const present = new Set([...host.roomLink.present(liveId), me])
    const goldOf = (uid: number) => givers.find(({ user }) => user.id === uid)?.gold ?? 0
    if (broadcaster) present.delete(broadcaster)
    const people = [...present].map(user => ({ gold_num: goldOf(user.id), users: user }))
    people.sort((a, b) => b.gold_num - a.gold_num)
    return { list: broadcaster ? [{ gold_num: 0, users: broadcaster }, ...people] : people }
  }),

  // "point_day" asks for the day's sum alone. Places count from 0; -1 is none.
  BUSI_BILLBOARD_LIST: get(({ world, me, params }) => {
    const hostUid = params.int('id')
    const total = world.incomes.total(hostUid)
    if (params.text('type') === 'point_day') return { total }
    const givers = world.incomes.givers(hostUid, params.text('subtyp'))
    const own = givers.findIndex(({ user }) => user.id === me.id)
    const above = givers[own < 0 ? givers.length - 1 : own - 1]?.gold ?? 0
    const contribution = givers[own]?.gold ?? 0
    const start = params.int('start')
    return {
      total,
      data: givers.slice(start, start + params.int('count')).map(({ user, gold }, index) => ({
        contribution: gold,
        guard_type: 0,
        rank: start + index,
        uid: user.id,
        user,
      })),
      self: {
        contribution,
        diff: Math.max(0, above - contribution + 1),
        guard_type: 0,
        rank: own,
        uid: me.id,
        user: me,
      },
    }
  }),
}
