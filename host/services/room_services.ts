import { get, post, type Services } from './service'

/** As many as find room beside the broadcaster's name. */
const bestGivers = 3

export const roomServices: Services = {
  ROOM_LIVE_STAT: get(({ host, world, params }) => ({
    alive: world.rooms.find(params.text('id')) && !host.settings.room.has('over') ? 1 : 0,
  })),

  LIVE_ACT_TIME: get(() => ({
    data: { report_interval: 60, join_time: Math.floor(Date.now() / 1000), is_report: true },
  })),
  LIVE_ROOM_TIME_REPORT: get(() => ({})),

  LIVE_WIDGET_LIST: get(({ world }) => ({
    data: [],
    site: world.site,
  })),

  // "c_board": who gave most today. "users": everyone who is there, those who gave first.
  ROOM_LIVE_STATISTIC: get(({ host, world, me, params }) => {
    const liveId = params.text('id')
    const hostUid = world.rooms.known(liveId)?.creator.id ?? 0
    const givers = world.incomes.givers(hostUid)
    if (params.text('type') === 'c_board') {
      return { list: givers.slice(0, bestGivers).map(({ user, gold }) => ({ gold_num: gold, users: user })) }
    }
    const present = new Set([...host.roomLink.present(liveId), me])
    const goldOf = (uid: number) => givers.find(({ user }) => user.id === uid)?.gold ?? 0
    const people = [...present].map(user => ({ gold_num: goldOf(user.id), users: user }))
    return { list: people.sort((a, b) => b.gold_num - a.gold_num) }
  }),

  BUSI_BILLBOARD_LIST: get(({ world, params }) => ({
    total: world.incomes.today(params.int('id')),
    data: [],
  })),

  BUSI_GIFT_LOG_UPLOAD: post(() => ({})),
}
