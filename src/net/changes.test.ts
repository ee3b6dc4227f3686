import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deferred } from '../platform/deferred'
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
  ['was done', failed(false), accepted(true), true],
  ['was not done', failed(false), accepted(false), false],
  ['is refused', failed(true, '不行'), accepted(true), false],
])('a change that %s', async (_, answer, found, isDone) => {
  const ask = vi.fn(async () => found)
  const reply = await sendChange({ about: 'x', send: async () => answer, ask, isDone: is => is, onDone })
  expect(reply.accepted).toBe(isDone)
  expect(onDone).toHaveBeenCalledTimes(Number(isDone))
  expect(ask).toHaveBeenCalledTimes(Number(!answer.answered))
})

it('takes effect also when a busy platform had first refused to say whether it was done', async () => {
  const ask = vi.fn(async (): Promise<ServiceReply<boolean>> => accepted(true))
  ask.mockResolvedValueOnce(failed(true, '服务繁忙'))
  const reply = await sendChange({
    about: 'x',
    send: async () => failed(false),
    ask,
    isDone: is => is,
    onDone,
  })
  expect([reply.accepted, onDone.mock.calls.length]).toEqual([false, 0])
  await vi.advanceTimersByTimeAsync(5000)
  expect(onDone).toHaveBeenCalledTimes(1)
})

it('is told as failed while nobody knows, and takes effect when somebody does, unless a newer one went out', async () => {
  const ask = vi.fn(async (): Promise<ServiceReply<boolean>> => failed(false))
  const lost = () =>
    sendChange({ about: 'x', send: async () => failed(false), ask, isDone: is => is, onDone })
  expect(await lost()).toMatchObject({ accepted: false, text: REQUEST_FAILED })
  await vi.advanceTimersByTimeAsync(5000)
  expect([ask.mock.calls.length, onDone.mock.calls.length]).toEqual([2, 0])
  ask.mockImplementation(async () => accepted(true))
  await vi.advanceTimersByTimeAsync(5000)
  expect(onDone).toHaveBeenCalledTimes(1)
  ask.mockImplementation(async () => failed(false))
  await lost()
  ask.mockImplementation(async () => accepted(true))
  await sendChange({ about: 'x', send: async () => failed(true) })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onDone).toHaveBeenCalledTimes(1)
})

it('goes out also when the one before it broke', async () => {
  const broken = sendChange({ about: 'x', send: () => Promise.reject(new Error('broken')) })
  const next = sendChange({ about: 'x', send: async () => accepted(1) })
  await expect(broken).rejects.toThrow('broken')
  expect(await next).toEqual(accepted(1))
})

it('goes out after the one before it, and not at all when its user has gone', async () => {
  const first = deferred<ServiceReply<number>>()
  const send = vi.fn(async () => accepted(2))
  const replies = [
    sendChange({ about: 'x', send: () => first.promise, onDone }),
    sendChange({ about: 'x', send, onDone }),
  ]
  await vi.advanceTimersByTimeAsync(0)
  expect(send).not.toHaveBeenCalled()
  endUsersOwn()
  first.resolve(accepted(1))
  expect((await Promise.all(replies)).map(reply => !reply.accepted && reply.text)).toEqual(['', ''])
  expect([send.mock.calls.length, onDone.mock.calls.length]).toEqual([0, 0])
})
