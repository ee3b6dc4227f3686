import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { enterFakeRoom } from '../../testing/fake_room'
import { FollowButtonState } from '../../ui/people/follow_button'
import { type HostBarState, hostBarLayer } from './host_bar_layer'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 5, 1, 23, 59, 45) }))
afterEach(() => void vi.useRealTimers())

it('counts the income of the day', async () => {
  const ask = vi.fn((): object | null => ({ dm_error: 0, total: 300 })).mockReturnValueOnce(null)
  const { layer, say, host, leave } = await enterFakeRoom<HostBarState>(hostBarLayer, {
    BUSI_BILLBOARD_LIST: ask,
  })
  // Not known is not nothing.
  expect(layer.dayIncome.income).toBeNull()
  await vi.advanceTimersByTimeAsync(5000)
  expect(layer.dayIncome.income).toBe(300)
  const requests = host.calls.length
  await say({ tp: 'day_income', income: 420 }, { tp: 'day_income' })
  expect(layer.dayIncome.income).toBe(420)
  expect(host.calls).toHaveLength(requests)
  await vi.advanceTimersByTimeAsync(11_000)
  expect(layer.dayIncome.income).toBe(0)
  ask.mockReturnValue({ dm_error: 0, total: 12 })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(layer.dayIncome.income).toBe(12)

  appLifecycle.change('paused')
  vi.setSystemTime(new Date(2025, 5, 3, 7))
  await vi.advanceTimersByTimeAsync(60_000)
  ask.mockReturnValueOnce(null).mockReturnValue({ dm_error: 0, total: 980 })
  appLifecycle.change('resumed')
  await vi.advanceTimersByTimeAsync(1000)
  expect(layer.dayIncome.income).toBeNull()
  await vi.advanceTimersByTimeAsync(5000)
  expect(layer.dayIncome.income).toBe(980)
  leave()
})

it('follows the host, and offers it again when the service refuses', async () => {
  const follow = vi.fn((): object => ({ dm_error: 0, relation: 'following' }))
  follow.mockReturnValueOnce({ dm_error: 1, error_msg: '关注人数已达上限' })
  const { layer, room, sent, leave } = await enterFakeRoom<HostBarState>(hostBarLayer, {
    USER_RELATION_RELATION: { dm_error: 0, relation: 'befollow' },
    USER_RELATION_FOLLOW: follow,
  })
  const button = new FollowButtonState(layer, room.hostUid, () => room.followHost())
  button.begin()
  await vi.advanceTimersByTimeAsync(0)
  await button.follow()
  expect([button.showFollow, sent('c.fl'), room.context.navigator.stack.length]).toEqual([true, [], 1])
  await button.follow()
  expect([button.showFollow, sent('c.fl')]).toEqual([false, [{ liveid: 'live1' }]])
  // The notice with the switch of the live reminder.
  expect(room.context.navigator.stack).toHaveLength(2)
  leave()
})
