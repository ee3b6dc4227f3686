/*
 * Runs the queue on fake time with effects that write to a shared log when they are fetched,
 * played or ended. Each test adds effects, lets a set time pass and compares the log, so both the
 * order and the moment of each step count. Queue and log are made anew before each test, and the
 * effects belong to the queue, which ends them with itself.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { fakeHost } from '../../testing/fake_host'
import { resetApp } from '../../testing/reset_app'
import { Effect, EffectQueue } from './effect_queue'

let queue: EffectQueue
/** What happened to the effects, in order. */
let log: string[]

interface Fake {
  fetch?: () => Promise<unknown>
  play?: () => Promise<unknown>
}

class FakeEffect extends Effect {
  readonly View = () => null

  constructor(
    readonly name: string,
    private readonly fake: Fake,
  ) {
    super(queue)
  }

  override async fetch() {
    log.push(`fetch ${this.name}`)
    await this.fake.fetch?.()
  }

  async play() {
    log.push(`play ${this.name}`)
    await (this.fake.play?.() ?? new Promise(done => setTimeout(done, 1000)))
  }

  protected override release() {
    log.push(`end ${this.name}`)
  }
}

const add = (name: string, fake: Fake = {}, options = {}) =>
  queue.add(() => new FakeEffect(name, fake), options)
/**
 * Promises settle along the way, so pass(0) is enough for steps that wait for no timer.
 */
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
const never = () => new Promise(() => {})
const refuse = () => Promise.reject(new Error('missing'))

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  fakeHost()
  log = []
  queue = new EffectQueue()
  queue.begin()
})
afterEach(() => void vi.useRealTimers())

it('plays one after another, and fetches the next one meanwhile', async () => {
  for (const name of 'abc') add(name)
  await pass(500)
  expect(log).toEqual(['fetch a', 'play a', 'fetch b'])
  await pass(2600)
  expect(log.slice(3)).toEqual(['end a', 'play b', 'fetch c', 'end b', 'play c', 'end c'])
  expect(queue.playing).toBeNull()
  add('d')
  await pass(0)
  expect(queue.playing).toMatchObject({ name: 'd' })
})

it.each<[string, Fake, number]>([
  ['cannot be fetched', { fetch: refuse }, 0],
  ['is never fetched', { fetch: never }, 30_000],
  ['cannot be shown', { play: refuse }, 0],
  ['never ends', { play: never }, 30_000],
])('goes on when an effect %s', async (_, fake, after) => {
  add('bad', fake)
  add('good')
  // Fetching is given up after 30 seconds, and a playing effect yields after as long if the next
  // one is there: nothing at 29,999 ms, "good" at 30,000.
  if (after) await pass(after - 1)
  expect(log).not.toContain('play good')
  await pass(1)
  expect(log).toContain('play good')
  if (fake.play) expect(log).toContain('end bad')
})

it('lets what has no end go on until the next one is there, or for a minute', async () => {
  add('long', { play: never })
  await pass(40_000)
  expect(log).not.toContain('end long')
  // "long" is past its 30 seconds by now, so it ends the moment this fetch completes, 500 ms on.
  add('next', { fetch: () => new Promise(done => setTimeout(done, 500)) })
  await pass(499)
  expect(log).not.toContain('end long')
  await pass(1)
  expect(log.slice(-2)).toEqual(['end long', 'play next'])
  await pass(1000)
  add('alone', { play: never })
  // Nothing comes to push this one out, so it gets the full 2 × 30,000 ms.
  await pass(59_999)
  expect(queue.playing).toMatchObject({ name: 'alone' })
  await pass(1)
  expect([queue.playing, log.at(-1)]).toEqual([null, 'end alone'])
})

it('keeps nothing for whoever comes back to the app later', async () => {
  appLifecycle.change('paused')
  add('missed')
  appLifecycle.change('resumed')
  // Still refused, though the app has resumed: it counts as unseen for a while longer, but no more
  // after 500 ms.
  add('held back by the phone')
  await pass(500)
  add('new')
  await pass(0)
  expect(log).toEqual(['fetch new', 'play new'])
})

it('takes forty, and more only of those that matter', async () => {
  // The first leaves the waiting list at once to be fetched, so 2 to 41 fill the forty places and
  // 42 to 60 are dropped. With "own" that makes 1 + 40 + 1 = 42.
  for (let number = 1; number <= 60; number++) add(`${number}`)
  add('own', {}, { matters: true })
  await pass(60_000)
  const played = log.filter(line => line.startsWith('play'))
  expect(played).toHaveLength(42)
  expect(played.at(-1)).toBe('play own')
})

it('leaves nothing behind', async () => {
  for (const name of 'abc') add(name)
  await pass(500)
  queue.end()
  // "a" was playing and "b" fetched; "c" still waited and was never made, so it has no end to log.
  expect(log.slice(3).sort()).toEqual(['end a', 'end b'])
  await pass(60_000)
  add('d')
  expect(log).toHaveLength(5)
  expect(vi.getTimerCount()).toBe(0)
})
