import { type Field, type JsonObject, readRecord, textOf } from '../models/record'
import { pause } from '../platform/deferred'
import { isNetworkConnected, pauseForNetwork } from '../platform/host/connectivity'
import type { Wait } from '../platform/lifetime'
import { BaseBridge, type RequestOptions, SESSION_EXPIRED } from './base_bridge'

/** For failures that no service explains. */
export const REQUEST_FAILED = '网络请求失败，请稍后再试'

/** What became of a request: accepted, refused by the service (`answered`), or without a usable answer. */
export type ServiceReply<T> = { accepted: true; record: T } | ServiceFailure

export interface ServiceFailure {
  accepted: false
  /** False when the host call failed, the answer was empty or its record unreadable. */
  answered: boolean
  /** It has not gone out, as without a network: nobody can have heard of it. */
  unsent?: boolean
  /** The service's "dm_error"; -1 when it gave none. */
  code: number
  /** The service's own words; may be empty. */
  message: string
  /** What to tell the user: the message, or that the request failed. Empty where the login-expired dialog tells it. */
  text: string
}

/** It went out, and no answer tells what became of it. */
export function isLost(reply: ServiceReply<unknown>): boolean {
  return !reply.accepted && !reply.answered && !reply.unsent
}

/** What the service said, with its code for whoever asks for help; without its words as `text`. */
export function textWithCode({ message, code, text }: ServiceFailure): string {
  return text && message ? `${message} ${code}` : text
}

interface AskOptions<T> extends RequestOptions {
  /** The values of "dm_error" that count as success, or a test of the record where that number has no say. */
  accepts?: readonly number[] | ((record: T) => boolean)
}

/** For services that need not give a "dm_error": what was asked for is answer enough. */
export function tells<Name extends string>(name: Name) {
  return (record: { dm_error: number | null } & Record<Name, unknown>) =>
    record.dm_error === 0 || (record.dm_error === null && record[name] !== null)
}

/** What the service said, or else a page's own words; also empty where the login-expired dialog tells it. */
export function reasonOf({ message, text }: ServiceFailure, own = '网络错误'): string {
  return text && (message || own)
}

/** The same reply with something of its record. */
export function partOfReply<T, Part>(reply: ServiceReply<T>, read: (record: T) => Part): ServiceReply<Part> {
  return reply.accepted ? { accepted: true, record: read(reply.record) } : reply
}

/** Sends a request to a service and reads its answer. It never fails: see `ServiceReply`. */
export async function askService<T>(
  method: 'get' | 'post',
  key: string,
  reader: Field<T>,
  { accepts, ...request }: AskOptions<NonNullable<T>> = {},
): Promise<ServiceReply<NonNullable<T>>> {
  const isConnected = isNetworkConnected()
  const answer = await BaseBridge[method](key, request).catch(() => ({}))
  const reply = readReply(answer, reader, accepts)
  if (!reply.accepted && !reply.answered) reply.unsent = !(await isConnected)
  if (!reply.accepted && reply.code === SESSION_EXPIRED && request.context) reply.text = ''
  return reply
}

/** Reads an answer that looks like a service's; an empty one is none. */
export function readReply<T>(
  answer: JsonObject,
  reader: Field<T>,
  accepts: AskOptions<NonNullable<T>>['accepts'] = [0],
): ServiceReply<NonNullable<T>> {
  if (Object.keys(answer).length === 0) return failure(false)
  const { dm_error, error_msg } = answer
  const code = dm_error === undefined || dm_error === null ? -1 : Number(dm_error)
  const refusal = failure(true, code, textOf(error_msg))
  // A refusal is told in the service's words, whatever else its answer holds.
  if (typeof accepts !== 'function' && !accepts.includes(code)) return refusal
  const record = readRecord(reader, answer)
  if (!record) return typeof accepts === 'function' && code > 0 ? refusal : failure(false)
  return typeof accepts !== 'function' || accepts(record) ? { accepted: true, record } : refusal
}

/** How often a request that gets no answer is sent, and the milliseconds between. */
interface Patience {
  tries: number
  rest: number
}

/** For what the platform must hear of: a minute without network is no reason to give up. */
export const UNTIL_HEARD: Patience = { tries: 24, rest: 5000 }

/** For codes, which are good once: after a lost answer the same one passes again, for a moment. */
export const ONCE_MORE: Patience = { tries: 2, rest: 500 }

/** Asks again for what nobody sees fail: a list's page, news. For as long as it is wanted. */
export async function askPatiently<T>(
  ask: () => Promise<ServiceReply<T>>,
  isWanted: () => boolean = () => true,
  { tries: most, rest }: Patience = { tries: 3, rest: 500 },
): Promise<ServiceReply<T>> {
  for (let tries = 1; ; tries++) {
    const reply = await ask()
    if (reply.accepted || reply.answered || tries === most) return reply
    await pause(rest)
    if (!isWanted()) return reply
  }
}

/** A service that is down for long is not asked by everybody every few seconds. */
const LONGEST_REST = 60_000

/**
 * For questions whose lost answer would take something away until the next visit: asked again until the service has
 * answered, one way or the other, or the run whose `wait` it is has ended.
 */
export async function askUntilHeard<T>(
  wait: Wait,
  ask: () => Promise<ServiceReply<T>>,
): Promise<ServiceReply<T>> {
  for (let rest = UNTIL_HEARD.rest; ; rest = Math.min(2 * rest, LONGEST_REST)) {
    const reply = await wait(ask())
    if (reply.accepted || reply.answered) return reply
    await wait(pauseForNetwork(rest))
  }
}

/**
 * Looks for what was sent and got no answer. Not yet is not never: a platform that gave up may still be at work on it, so
 * it is looked for once more a moment later. On a network as slow as that moment nobody waits any longer.
 */
export async function lookTwice<T>(
  look: () => Promise<T>,
  isThere: (found: T) => boolean,
  isWanted: () => boolean = () => true,
): Promise<T> {
  const start = Date.now()
  const found = await look()
  if (isThere(found) || Date.now() - start >= UNTIL_HEARD.rest) return found
  // A network that comes back sooner makes the platform no quicker.
  await pause(UNTIL_HEARD.rest)
  return isWanted() ? look() : found
}

function failure(answered: boolean, code = -1, message = ''): ServiceFailure {
  return { accepted: false, answered, code, message, text: message || REQUEST_FAILED }
}
