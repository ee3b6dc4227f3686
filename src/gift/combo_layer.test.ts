/*
 * Checks on a fake clock which rows of gifts the reporter uploads, when, and with which `action`.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../testing/fake_room'
import { type GiftComboReporter, giftComboLayer } from './combo_layer'

let fake: FakeRoom<GiftComboReporter>
beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(giftComboLayer)
})
afterEach(() => void vi.useRealTimers())

/**
 * The default sender has to be the room's own user, since gifts of others are not reported.
 */
const gift = (consecutive: number, { num = 1, sender = 1001, kind = 1 } = {}) =>
  fake.say({
    tp: 'gift',
    gift: { gift_id: 7, res_type: kind },
    gift_num: num,
    consecutive,
    sender: { id: sender },
    receiver: { id: 1 },
  })
const reports = () => fake.host.paramsOf('BUSI_GIFT_LOG_UPLOAD')

it('reports a row of gifts once, with its highest count, 5 seconds after the last one', async () => {
  await gift(1)
  vi.advanceTimersByTime(4000)
  // This restarts the wait at 4000, so both rows are due at 9000. The later 2 doesn't lower the 3,
  // and ten at once form a row of their own.
  await gift(3)
  await gift(2)
  await gift(1, { num: 10 })
  await gift(9, { sender: 5 })
  await gift(9, { kind: 3 })
  vi.advanceTimersByTime(4999)
  expect(reports()).toEqual([])
  vi.advanceTimersByTime(1)
  const row = { gift_id: 7, receiver: 1, liveid: 'live1', action: 0 }
  expect(reports()).toEqual([
    { ...row, gift_num: 1, consecutive: 3 },
    { ...row, gift_num: 10, consecutive: 1 },
  ])
  fake.leave()
})

it('reports at once when the room is left, and not again', async () => {
  await gift(2)
  // Leaving reports the row with action 1 and removes it along with its timer, so nothing follows.
  fake.leave()
  vi.advanceTimersByTime(5000)
  expect(reports()).toMatchObject([{ consecutive: 2, action: 1 }])
})
