/*
 * Plays gifts into a fake room on a fake clock and reads the two places back as short texts. Each
 * case enters a room of its own, so no bubble or waiting gift passes from one to the next.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { type GiftBubbleController, giftBubbleLayer } from './gift_bubble_layer'

let fake: FakeRoom<GiftBubbleController>
const pass = (time: number) => vi.advanceTimersByTimeAsync(time)

/**
 * Gift and number are the same by default, so the sender alone tells one row from another.
 * `fields` comes last and can replace any of them.
 */
const give = (sender: number, consecutive = 1, fields = {}) =>
  fake.say({
    tp: 'gift',
    gift: { gift_id: 7, res_type: 1 },
    gift_num: 1,
    consecutive,
    sender: { id: sender },
    ...fields,
  })

/** Each bubble as its sender and its count, from below. */
const bubbles = () =>
  fake.layer.slots.map(({ isFree, shown, current }) =>
    isFree ? '' : `${current?.sender?.id} x${current?.consecutive}${shown ? '' : ' leaves'}`,
  )

beforeEach(async () => {
  // The clock is replaced before the room is entered, so that the slots' timers and `Date.now()`
  // follow it together.
  vi.useFakeTimers()
  fake = await enterFakeRoom(giftBubbleLayer)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

describe('gift bubbles', () => {
  it('come two at a time, and the next one in the place that becomes free', async () => {
    await give(1)
    await pass(100)
    await give(2)
    await give(3)
    await give(9, 1, { gift: { gift_id: 8, res_type: 3 } })
    expect(bubbles()).toEqual(['1 x1', '2 x1'])
    // The first bubble stays 400 + 3000 and leaves at 3400, the second, 100 later, at 3500. The
    // first place is free at 4400 and takes sender 3; the gift of `res_type` 3 never came into the
    // queue.
    await pass(3300)
    expect(bubbles()).toEqual(['1 x1 leaves', '2 x1'])
    await pass(1000)
    expect(bubbles()).toEqual(['3 x1', '2 x1 leaves'])
    await pass(5000)
    expect(bubbles()).toEqual(['', ''])
  })

  it('count on while others wait, each count long enough to be seen', async () => {
    await Promise.all([give(1), give(2), give(3)])
    await Promise.all([
      give(1, 2),
      give(1, 3),
      give(1, 4, { prize_middle: { c: '喜中', show: 1 } }),
      give(1, 5),
    ])
    const counts = []
    // Count 2 shows at once, 3 at 350, 4 at 700. The prize holds 4 until 3700, so it is still
    // there at 3600 and 5 is seen at 3800. That last count renews the stay until 8700.
    for (const time of [0, 350, 350, 2900, 200]) {
      await pass(time)
      counts.push(bubbles()[0])
    }
    expect(counts).toEqual(['1 x2', '1 x3', '1 x4', '1 x4', '1 x5'])
    await pass(4800)
    expect(bubbles()[0]).toBe('1 x5')
    await pass(200)
    expect(bubbles()[0]).toBe('1 x5 leaves')
  })

  it('are not kept for whoever comes back to the app later', async () => {
    appLifecycle.change('paused')
    await give(1)
    appLifecycle.change('resumed')
    await pass(500)
    await give(2)
    expect(bubbles()).toEqual(['2 x1', ''])
  })

  it('come back from their way out when the row goes on', async () => {
    await give(1)
    await pass(3600)
    expect(bubbles()[0]).toBe('1 x1 leaves')
    // The place would be free at 4400. The further gift at 3600 stops that timer and shows the
    // bubble for another 5000.
    await give(1, 2)
    await pass(3000)
    expect(bubbles()).toEqual(['1 x2', ''])
  })

  it('bring a row that had to wait with its whole count and its prize', async () => {
    await Promise.all([give(1), give(2), give(3)])
    await give(3, 2, { prize_total: { c: '中奖 50 钻', show: 1 } })
    await give(3, 3)
    await pass(4500)
    expect(bubbles()[0]).toBe('3 x3')
    expect(fake.layer.slots[0]?.current?.prize_total?.c).toBe('中奖 50 钻')
  })

  it('reach the last count soon when gifts come faster than they can be counted', async () => {
    // Count 2 runs while ten steps wait; all later gifts merge into the tenth. Ten times 350 makes
    // 3500 until 500 shows.
    await Promise.all(Array.from({ length: 500 }, (_, index) => give(1, index + 1)))
    await pass(4500)
    expect(bubbles()).toEqual(['1 x500', ''])
  })

  it('let everybody have a turn, though two never stop giving', async () => {
    const seen = new Set<string>()
    for (let count = 1; count < 150; count++) {
      await Promise.all([give(1, count), give(2, count)])
      // Both places are taken from the first round. Once their 15 seconds are over, the waiting 3
      // and 4 make senders 1 and 2 leave and queue behind them.
      if (count === 10) await Promise.all([give(3), give(4)])
      await pass(350)
      for (const { current } of fake.layer.slots) seen.add(String(current?.sender?.id))
    }
    expect(seen).toEqual(new Set(['1', '2', '3', '4']))
  })
})
