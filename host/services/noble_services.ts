import { nobleOf, ranks } from '../world/nobles'
import { get, type Services } from './service'

export const nobleServices: Services = {
  BUSI_NOBLE_LEVEL_INFO: get(({ world, me, params }) => {
    const user = world.people.get(params.int('id') || me.id)
    const { level, name, icon } = user.noble
    const spent = world.honours.spent(user)
    return {
      data: {
        uid: user.id,
        level,
        name,
        icon,
        iconl: level > 0 ? `${world.site}nobles/${level}.webp` : '',
        iconn: nobleOf(level + 1, world.site).icon,
        exp: spent,
        rexp: spent,
        maintain: (ranks[level - 1]?.price ?? 0) / 2,
        promotion: ranks[level]?.price ?? 0,
        max_exp: ranks.at(-1)?.price ?? 0,
      },
    }
  }),
}
