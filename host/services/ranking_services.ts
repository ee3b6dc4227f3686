import { get, type Services } from './service'

/** By the "type" of the period; the boards of the rooms call them the same. */
const periods = ['day', 'week', 'month']
const titles = ['日榜', '周榜', '月榜']
const places = 30

/** The rankings of the whole platform. */
export const rankingServices: Services = {
  BOARD_PLATFORM_LIST: get(() => ({
    data: [
      {
        tab_name: '用户榜',
        tab_service_key: 'BOARD_USER_LIST',
        tab_type: 'user',
        sub_type: titles.map((name, index) => ({ type: index + 1, name })),
      },
    ],
  })),

  BOARD_USER_LIST: get(({ world, me, params }) => {
    me.id
    const givers = world.incomes.greatestGivers(periods[params.int('type') - 1] ?? 'day')
    return {
      data: givers.slice(0, places).map(({ user, gold }, index) => ({
        contribution: gold,
        rank: index + 1,
        uid: user.id,
        live_id: world.rooms.ofUser(user.id)?.id ?? '',
        user,
      })),
    }
  }),
}
