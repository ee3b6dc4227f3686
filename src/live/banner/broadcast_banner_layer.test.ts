import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { crossingsLayer } from '../crossings'
import { type BroadcastBannerController, broadcastBannerLayer } from './broadcast_banner_layer'

let fake: FakeRoom<BroadcastBannerController>
const banner = (c: string, fields = {}) => ({ tp: 'bcst', sty: 1, cont: [{ typ: 1, c }], ...fields })
const toLive = (url: string, tip = '去看看') => banner(url, { sty: 2, tip, url, urlt: 2 })
const text = () => fake.layer.current?.cont?.[0]?.c
const tracked = () => (fake.host.argsOf('track') as { eid: string }[]).filter(({ eid }) => /broad/.test(eid))

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(broadcastBannerLayer, {}, crossingsLayer)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('shows one banner after the other, ten seconds each', async () => {
  await fake.say(banner('一'), banner('二'))
  await vi.advanceTimersByTimeAsync(9000)
  expect([text(), fake.layer.leaving]).toEqual(['一', true])
  await vi.advanceTimersByTimeAsync(1000)
  expect([text(), fake.layer.leaving]).toEqual(['二', false])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(text()).toBeUndefined()
  await fake.say(banner('三'))
  expect(text()).toBe('三')
  expect(tracked()).toEqual([])
})

it('leads to another room, and has no button for the present one or without a text for it', async () => {
  const goToRoom = vi.spyOn(fake.room, 'goToRoom').mockImplementation(() => {})
  const looks = []
  for (const message of [toLive('live2'), toLive('live1'), toLive('live2', '')]) {
    await fake.say(message)
    const { layer } = fake
    const { current } = layer
    if (!current) throw new Error('No banner')
    looks.push([layer.isTappable(current), layer.hasButton(current)])
    if (layer.isTappable(current)) layer.onBannerTap(current)
    await vi.advanceTimersByTimeAsync(10_000)
  }
  expect(looks).toEqual([
    [true, true],
    [true, false],
    [false, false],
  ])
  expect(goToRoom.mock.calls).toEqual([['live2', 'broadcast']])
  const place = { live_id: 'live1', live_uid: '1' }
  expect(tracked()).toMatchObject([
    { etype: 'visit', eid: 'live_broad_show', ...place },
    { etype: 'click', eid: 'live_broad_click', ...place, type: 1 },
    { eid: 'live_broad_show' },
    { eid: 'live_broad_click' },
    { eid: 'live_broad_show' },
  ])
})
