import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom } from '../../testing/fake_room'
import { audienceLayer } from './audience_layer'
import type { RoomAudienceState } from './audience_state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('asks every 5 seconds, and once a second after a burst of changes', async () => {
  const ask = vi.fn(() => ({ dm_error: 0, list: [{ gold_num: 5, users: { id: 8 } }] }))
  const { layer, say, leave } = await enterFakeRoom<RoomAudienceState>(audienceLayer, {
    ROOM_LIVE_STATISTIC: ask,
  })
  expect(ask).toHaveBeenCalledTimes(1)
  expect(layer.audience).toMatchObject([{ rank: 1, users: { id: 8 } }])
  const change = { tp: 'room_realtime_icon_list' }
  await say(change, change)
  await vi.advanceTimersByTimeAsync(500)
  await say(change)
  await vi.advanceTimersByTimeAsync(999)
  expect(ask).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(ask).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(5000)
  expect(ask).toHaveBeenCalledTimes(3)
  leave()
})

it('keeps the last good list when the service refuses', async () => {
  const ask = vi.fn((): object => ({ dm_error: 500, error_msg: '服务繁忙' }))
  ask.mockReturnValueOnce({ dm_error: 0, list: [{ gold_num: 5, users: { id: 8 } }] })
  const { layer, leave } = await enterFakeRoom<RoomAudienceState>(audienceLayer, { ROOM_LIVE_STATISTIC: ask })
  await vi.advanceTimersByTimeAsync(5000)
  expect(ask).toHaveBeenCalledTimes(2)
  expect(layer.audience).toHaveLength(1)
  leave()
})

it('shows answers that take longer than the next pull, and none that is older than what is shown', async () => {
  const answers: ((uid: number) => void)[] = []
  const ask = () => new Promise(done => answers.push(id => done({ dm_error: 0, list: [{ users: { id } }] })))
  const { layer, leave } = await enterFakeRoom<RoomAudienceState>(audienceLayer, { ROOM_LIVE_STATISTIC: ask })
  await vi.advanceTimersByTimeAsync(10_000)
  const shown = []
  for (const pull of [0, 2, 1]) {
    answers[pull]?.(pull + 1)
    await vi.advanceTimersByTimeAsync(0)
    shown.push(layer.audience[0]?.users?.id)
  }
  expect(shown).toEqual([1, 3, 3])
  leave()
})
