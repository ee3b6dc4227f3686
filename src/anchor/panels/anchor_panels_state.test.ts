import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { anchorPanelsLayer } from './anchor_panels_layer'
import type { AnchorPanelsState } from './anchor_panels_state'

const gift = (gift_id: number) => ({
  tp: 'gift',
  gift_num: 1,
  gift: { gift_id, gift_name: `礼物${gift_id}` },
})
const figures = vi.fn((): object | null => ({ dm_error: 0, gold_num: 54_900, give_num: 1, list: [] }))
let fake: FakeRoom<AnchorPanelsState>
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom<AnchorPanelsState>(anchorPanelsLayer as never, { ROOM_LIVE_STATISTIC: figures })
  figures.mockClear()
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('keeps the newest ten thousand gifts', async () => {
  await fake.say(...Array.from({ length: 10_001 }, (_, place) => gift(place + 1)))
  await pass(1000)
  const { gifts } = fake.layer
  expect([gifts.length, gifts[0]?.name, gifts.at(-1)?.name]).toEqual([10_000, '礼物2', '礼物10001'])
})

it('asks for the income again after gifts, while it is seen, at most every five seconds', async () => {
  await fake.say(gift(1))
  await pass(10_000)
  expect(figures).not.toHaveBeenCalled()
  fake.layer.switchPanel('gift')
  for (let second = 0; second < 12; second++) {
    await fake.say(gift(1))
    await pass(1000)
  }
  expect(figures).toHaveBeenCalledTimes(3)
  await pass(60_000)
  expect(figures).toHaveBeenCalledTimes(4)
})

it('does not take an income that did not come for none', async () => {
  figures.mockReturnValueOnce(null).mockReturnValueOnce(null).mockReturnValueOnce(null)
  fake.layer.switchPanel('gift')
  await pass(2000)
  const { contributors } = fake.layer
  expect([contributors.standIn, contributors.answers]).toEqual(['offline', []])
  contributors.restart()
  await pass(0)
  expect([contributors.standIn, contributors.answers[0]?.gold_num]).toEqual(['empty', 54_900])
})

it('shows an income that takes longer than until the next question', async () => {
  figures.mockImplementation(
    () => new Promise(done => setTimeout(done, 7000, { dm_error: 0, gold_num: figures.mock.calls.length })),
  )
  fake.layer.switchPanel('gift')
  for (let second = 0; second < 20; second++) {
    await fake.say(gift(1))
    await pass(1000)
  }
  expect(fake.layer.contributors.answers[0]?.gold_num).toBe(2)
})
