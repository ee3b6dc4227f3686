import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deferred, pause } from '../platform/deferred'
import { endUsersOwn } from '../platform/shared'
import { resetApp } from '../testing/reset_app'
import { sendChange } from './changes'
import { REQUEST_FAILED, type ServiceReply } from './service_reply'

const accepted = <T>(record: T): ServiceReply<T> => ({ accepted: true, record })
const failed = (answered: boolean, text = REQUEST_FAILED) =>
  ({ accepted: false, answered, code: -1, message: text, text }) as const

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const onDone = vi.fn()
beforeEach(() => void onDone.mockReset())

it.each([
  ['was done', failed(false), [true], true],
  ['is done only a moment after it was given up', failed(false), [false, true], true],
  ['was not done', failed(false), [false, false, true], false],
  ['has not gone out', { ...failed(false), unsent: true }, [true], false],
  ['is refused', failed(true, '不行'), [true], false],
])('a change that %s', async (_, answer, states, isDone) => {
  const asked: boolean[] = []
  const ask = async () => accepted(asked.push(true) && states.shift())
  const next = vi.fn(async () => accepted(true))
  const reply = sendChange({ about: 'x', send: async () => answer, ask, isDone: is => is === true, onDone })
  void sendChange({ about: 'x', send: next })
  await vi.advanceTimersByTimeAsync(4999)
  // What comes after it waits until that is known.
  expect(next).toHaveBeenCalledTimes(Number(states.length === 0 || asked.length === 0))
  await vi.advanceTimersByTimeAsync(60_000)
  expect([(await reply).accepted, onDone.mock.calls.length]).toEqual([isDone, Number(isDone)])
})

it('gives the platform its time, also where the network was gone and is back sooner', async () => {
  vi.stubGlobal('window', new EventTarget())
  let isSaved = false
  const ask = async () => accepted(isSaved)
  const reply = sendChange({ about: 'x', send: async () => failed(false), ask, isDone: Boolean })
  await vi.advanceTimersByTimeAsync(1000)
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(2000)
  isSaved = true
  await vi.advanceTimersByTimeAsync(2000)
  expect(await reply).toEqual(accepted(true))
  vi.unstubAllGlobals()
})

it('is told as failed while nobody knows, and takes effect when somebody does, unless a newer one went out', async () => {
  const ask = vi.fn(async (): Promise<ServiceReply<boolean>> => failed(false))
  const lose = async () => {
    const reply = sendChange({ about: 'x', send: async () => failed(false), ask, isDone: is => is, onDone })
    await vi.advanceTimersByTimeAsync(5000)
    expect(await reply).toMatchObject({ accepted: false, text: REQUEST_FAILED })
  }
  ask.mockResolvedValueOnce(failed(true, '服务繁忙'))
  await lose()
  await vi.advanceTimersByTimeAsync(5000)
  expect([ask.mock.calls.length, onDone.mock.calls.length]).toEqual([3, 0])
  ask.mockImplementation(async () => accepted(true))
  await vi.advanceTimersByTimeAsync(5000)
  expect(onDone).toHaveBeenCalledTimes(1)
  ask.mockImplementation(async () => failed(false))
  await lose()
  ask.mockImplementation(async () => accepted(true))
  await sendChange({ about: 'x', send: async () => failed(true) })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onDone).toHaveBeenCalledTimes(1)
})

it('keeps nobody waiting who has waited for an answer already', async () => {
  const ask = async () => {
    await pause(15_000)
    return failed(false)
  }
  const reply = sendChange({ about: 'x', send: async () => failed(false), ask })
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await Promise.race([reply, 'waiting'])).toMatchObject({ accepted: false })
})

it('goes out also when the one before it broke', async () => {
  const broken = sendChange({ about: 'x', send: () => Promise.reject(new Error('broken')) })
  const next = sendChange({ about: 'x', send: async () => accepted(1) })
  await expect(broken).rejects.toThrow('broken')
  expect(await next).toEqual(accepted(1))
})

it('goes out after the one before it, and not at all when its user has gone, who hears of neither', async () => {
  const first = deferred<ServiceReply<number>>()
  const send = vi.fn(async () => accepted(2))
  const heard = vi.fn()
  void sendChange({ about: 'x', send: () => first.promise, onDone }).then(heard)
  void sendChange({ about: 'x', send, onDone }).then(heard)
  await vi.advanceTimersByTimeAsync(0)
  expect(send).not.toHaveBeenCalled()
  endUsersOwn()
  first.resolve(accepted(1))
  await vi.advanceTimersByTimeAsync(60_000)
  expect([send, onDone, heard].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0])
})

it('has nothing to tell of an expired session, and keeps nothing else back', async () => {
  const heard = vi.fn()
  void sendChange({ about: 'x', send: async () => ({ ...failed(true), text: '' }) }).then(heard)
  expect(await sendChange({ about: 'x', send: async () => accepted(1) })).toEqual(accepted(1))
  expect(heard).not.toHaveBeenCalled()
})
