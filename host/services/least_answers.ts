import { Refusal } from '../refusal'

type Answer = Record<string, unknown>

/** What clients count with, or take for something else where it is missing: these are there, also as 0. */
const telling = new Set([
  ...['id', 'status', 'task_status', 'main_switch', 'real_name', 'num', 'batch', 'current_count'],
  ...['rank', 'is_done', 'countdown', 'penalty_time', 'exp', 'rexp', 'maintain'],
  ...['public_chat', 'rocket_barrage', 'private_friend', 'big_speaker'],
])

/** What comes only with a request that asks for it. */
const aggregates = ['like_tags', 'num_followers', 'num_followings', 'num_mutuals']

/** What no client reads of the answer to a change. */
const unread: Record<string, string> = { BUSI_PVTFRIEND_BUY: 'expire_time', KADU_MNG_HANDLE: 'data' }

/** Which answers mean that there is none. */
const none: Record<string, (answer: Answer) => boolean> = {
  RI_GMS_GET_ANCHOR: ({ data }) => holdsNothing(data),
  BUSI_PVTFRIEND_RELATION: ({ data }) => !(data as { status: number }[])[0]?.status,
}

const isObject = (value: unknown): value is Answer => typeof value === 'object' && value !== null
const holdsNothing = (value: unknown) => (isObject(value) ? Object.keys(value).length === 0 : !value)

/**
 * The same without what holds nothing: 0, false, "", empty lists and objects. It is left out or null, as its name has an
 * odd or an even length, so that a service gives the same at every start.
 */
export function leastOf<T>(value: T): T
export function leastOf(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(leastOf)
  if (!isObject(value)) return value
  const told: Answer = {}
  for (const [name, whole] of Object.entries(value)) {
    const own = leastOf(whole)
    if (!holdsNothing(own) || telling.has(name)) told[name] = own
    else if (name.length % 2 === 0) told[name] = null
  }
  return told
}

/** Users without what this request has not asked for. */
function withoutAggregates(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutAggregates)
  if (!isObject(value)) return value
  const isUser = 'nick' in value
  const fields = Object.entries(value).filter(([name]) => !isUser || !aggregates.includes(name))
  return Object.fromEntries(fields.map(([name, field]) => [name, withoutAggregates(field)]))
}

/** What a service must answer, and no more. Where it knows none, it refuses. */
export function leastAnswer(key: string, answer: Answer): Answer {
  if (none[key]?.(answer)) throw new Refusal('没有相关记录', 404)
  const told = leastOf(key === 'USER_INFO' ? answer : (withoutAggregates(answer) as Answer))
  delete told[unread[key] ?? '']
  // Some services know no empty object.
  for (const [name, value] of Object.entries(answer)) {
    if (isObject(value) && !Array.isArray(value) && told[name] === null) told[name] = key.length % 2 ? [] : ''
  }
  return told
}
