/*
 * Describes the noble ranks by family and tells how far a user has come. Both answers read the
 * list of ranks, where the entry at index 0 has level 1; the order of that list therefore carries
 * meaning. Crests and pictures are addressed through the site.
 */
import { crestOf, ranks, upkeep } from '../world/nobles'
import { get, post, type Services } from './service'

/** What a rank brings, from which rank on: the name of its pictures, its own, and what it is. */
const privileges: [from: number, picture: string, name: string, body: string][] = [
  [1, 'badge', '贵族勋章', '在聊天、资料和榜单里，名字旁边都有你的勋章。'],
  [1, 'entrance', '进场横幅', '进入直播间时，大家会看到写着你名字的横幅。'],
  [1, 'name', '彩色昵称', '每个等级的名字都有自己的颜色。'],
  [1, 'gifts', '贵族礼物', '可以赠送“贵族”栏里的礼物。'],
  [6, 'ride', '专属座驾', '坐着跑车进入直播间。'],
  [11, 'phoenix', '凤凰座驾', '凤凰带你进入直播间。'],
]

export const nobleServices: Services = {
  // One tab for each family of ranks.
  BUSI_NOBLE_DESC: post(({ world: { site } }) => ({
    data: [...new Set(ranks.map(({ family }) => family))].map(family => {
      // Keeps the order of ranks, so the first of a family is taken for its lowest. Its price is
      // the one named in the description, and its level decides the privileges: a family starting
      // at level 6 shows the five entries from 1 and 6, not the one from 11.
      const nobles = ranks.filter(rank => rank.family === family)
      const lowest = nobles[0]
      return {
        tab: family,
        desc: `一个月送出 ${lowest?.price} 钻石的礼物，即可成为${family}`,
        nobles: nobles.map(({ name, level }) => ({ name, pic: crestOf(level, site) })),
        privilege: privileges
          .filter(([from]) => from <= (lowest?.level ?? 0))
          .map(([, picture, name, body]) => ({
            name,
            icon: `${site}nobles/${picture}_icon.png`,
            img: `${site}nobles/${picture}.webp`,
            title: name,
            body,
          })),
      }
    }),
  })),

  BUSI_NOBLE_LEVEL_INFO: get(({ world, me, params }) => {
    // An id of 0 stands for the caller.
    const user = world.people.get(params.int('id') || me.id)
    const spent = world.honours.spent(user)
    // As indexes are one behind levels, ranks[level] is the next rank: at level 3 it is the
    // fourth, whose price is the promotion. At the top there is none, and the promotion is 0.
    const { level, name } = user.noble
    return {
      data: {
        uid: user.id,
        level,
        name,
        icon: crestOf(level, world.site),
        iconl: crestOf(level, world.site),
        iconn: crestOf(level + 1, world.site),
        exp: spent,
        rexp: spent,
        maintain: upkeep(level),
        promotion: ranks[level]?.price ?? 0,
        max_exp: ranks.at(-1)?.price ?? 0,
      },
    }
  }),
}
