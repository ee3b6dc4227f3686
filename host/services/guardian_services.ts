import { Kept } from '../kept'
import { Refusal } from '../refusal'
import { get, post, type ServiceRequest, type Services } from './service'

interface Guard {
  anchorUid: number
  since: number
  received: boolean
}

const hours = 3_600_000
const limit = 24 * hours
const reward = { name: '玫瑰', count: 3 }
const guards = new Kept<Record<number, Guard>>('guards', {})

/** What the user has given the broadcaster since. */
function givenBy({ world, me }: ServiceRequest, { anchorUid }: Guard): number {
  return world.incomes.givers(anchorUid).find(({ user }) => user.id === me.id)?.gold ?? 0
}

const tasksOf = (given: number, followed: boolean) => [
  { task_name: '关注守护主播', target: 1, current: followed ? 1 : 0, unit: '次', tips: '在主播的资料页关注' },
  { task_name: '送出礼物', target: 10, current: Math.min(10, given), unit: '澜钻', tips: '任意礼物都可以' },
]

/** A viewer guards a broadcaster for a day: follows them, gives ten diamonds, and gets a gift. */
export const guardianServices: Services = {
  ACTIVITY_BIND_ANCHOR_TASK: get(request => {
    const { world, me } = request
    const guard = guards.value[me.id]
    const anchor = guard && world.people.find(guard.anchorUid)
    const follows = guard ? world.relations.follows(me.id, guard.anchorUid) : false
    const tasks = tasksOf(guard ? givenBy(request, guard) : 0, follows)
    const isDone = tasks.every(({ current, target }) => current >= target)
    const left = guard ? guard.since + limit - Date.now() : 0
    const running = left <= 0 && !isDone ? 2 : isDone ? 1 : 0
    return {
      data: {
        status: guard ? running : 3,
        count_down: Math.max(0, Math.round(left / 1000)),
        task_list: tasks.map(({ task_name, target, current, unit, tips }) => ({
          task_name,
          target_count: target,
          current_count: current,
          task_status: current >= target ? 1 : 0,
          task_type: 1,
          unit,
          tips,
        })),
        reward: {
          button_status: guard?.received ? 2 : isDone ? 1 : 0,
          num: reward.count,
          gift_type: reward.name,
          gift_url: `${world.site}gifts/rose.webp`,
        },
        ...(anchor && { user_info: { id: anchor.id, name: anchor.nick, thumb: anchor.portrait } }),
      },
    }
  }),

  ACTIVITY_BIND_ANCHOR: post(({ world, me, params }) => {
    const uid = params.int('anchor_id')
    if (guards.value[me.id]) throw new Refusal('您已绑定守护主播')
    if (uid === me.id || !world.people.find(uid)) throw new Refusal('该主播不存在')
    guards.value = { ...guards.value, [me.id]: { anchorUid: uid, since: Date.now(), received: false } }
    return {}
  }),

  ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD: get(({ world, me }) => {
    const guard = guards.value[me.id]
    if (!guard || guard.received) throw new Refusal('没有可以领取的奖励')
    guards.value = { ...guards.value, [me.id]: { ...guard, received: true } }
    world.bags.add(me.id, reward.name, reward.count)
    return {}
  }),
}
