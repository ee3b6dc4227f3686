/*
 * Lets a viewer bind to one broadcaster and work through two tasks, following and giving diamonds,
 * within a limited time. Binding stores the start and the sum given so far; progress is worked out
 * anew from relations and incomes whenever the tasks are asked for. The stored record holds one
 * guard for each user, and it is replaced by a changed copy rather than altered in place.
 */
import { Kept } from '../kept'
import { Refusal } from '../refusal'
import { guardianship } from '../world/guardianship'
import { get, post, type ServiceRequest, type Services } from './service'

interface Guard {
  anchorUid: number
  /**
   * In milliseconds, as Date.now gives them; the time left is counted from here.
   */
  since: number
  /** What the broadcaster had from the user before. */
  givenBefore?: number
  /**
   * Set when the reward is handed out, so that it goes out only once for a guard.
   */
  received: boolean
}

const { diamonds, reward } = guardianship
/**
 * The hours in milliseconds: 24 of them would be 86,400,000.
 */
const limit = guardianship.hours * 3_600_000
/**
 * The key is the id of the viewer who guards, not that of the broadcaster.
 */
const guards = new Kept<Record<number, Guard>>('guards', {})

/** What the user has given a broadcaster by now. */
function givenTo(anchorUid: number, { world, me }: ServiceRequest): number {
  // Adds up the kept incomes from this viewer to this broadcaster. It covers all of them, not only
  // those since the binding, which is why callers subtract an earlier sum.
  const gifts = world.incomes.kept.filter(({ from, to }) => from === me.id && to === anchorUid)
  return gifts.reduce((sum, { gold }) => sum + gold, 0)
}

/**
 * Progress on gifts stops at the target, so giving more never shows more than the full count.
 */
const tasksOf = (given: number, followed: boolean) => [
  { task_name: '关注守护主播', target: 1, current: followed ? 1 : 0, unit: '次', tips: '在主播的资料页关注' },
  {
    task_name: '送出礼物',
    target: diamonds,
    current: Math.min(diamonds, given),
    unit: '澜钻',
    tips: '任意礼物都可以',
  },
]

/** A viewer guards a broadcaster for a day: follows them, gives some diamonds, and gets a gift. */
export const guardianServices: Services = {
  ACTIVITY_BIND_ANCHOR_TASK: get(request => {
    const { world, me } = request
    const guard = guards.value[me.id]
    const anchor = guard && world.people.find(guard.anchorUid)
    const follows = guard ? world.relations.follows(me.id, guard.anchorUid) : false
    // Only gifts since the binding count: with 300 given before and 450 by now, the progress is
    // 150. A guard without the earlier sum counts from 0.
    const tasks = tasksOf(guard ? givenTo(guard.anchorUid, request) - (guard.givenBefore ?? 0) : 0, follows)
    const isDone = tasks.every(({ current, target }) => current >= target)
    const left = guard ? guard.since + limit - Date.now() : 0
    // Being done wins over running out of time. 0 is under way, 1 done, 2 out of time with tasks
    // open; the answer adds 3 for no guard at all. An hour past the limit, left is -3,600,000,
    // which gives 2 for open tasks and a countdown of 0.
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
          gift_url: `${world.site}gifts/${reward.picture}.webp`,
        },
        ...(anchor && { user_info: { id: anchor.id, name: anchor.nick, thumb: anchor.portrait } }),
      },
    }
  }),

  ACTIVITY_BIND_ANCHOR: post(request => {
    const { world, me, params } = request
    const uid = params.int('anchor_id')
    if (guards.value[me.id]) throw new Refusal('您已绑定守护主播')
    if (uid === me.id) throw new Refusal('不能守护自己')
    // Refuses unknown users and those whose zlevel is 0 alike.
    if (!world.people.find(uid)?.zlevel) throw new Refusal('该主播不存在')
    // The sum is taken at this moment, so that earlier gifts do not fulfil the task.
    const guard = { anchorUid: uid, since: Date.now(), givenBefore: givenTo(uid, request), received: false }
    guards.value = { ...guards.value, [me.id]: guard }
    return {}
  }),

  ACTIVITY_BIND_ANCHOR_RECEIVE_REWARD: get(({ world, me }) => {
    const guard = guards.value[me.id]
    if (!guard || guard.received) throw new Refusal('没有可以领取的奖励')
    // From here on a repeated request ends in the refusal above.
    guards.value = { ...guards.value, [me.id]: { ...guard, received: true } }
    world.bags.add(me.id, reward.name, reward.count)
    return {}
  }),
}
