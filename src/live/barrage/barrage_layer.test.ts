import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { BroadcastBannerController, broadcastBannerLayer } from '../banner/broadcast_banner_layer'
import { crossingsLayer } from '../crossings'
import { type BarrageState, barrageLayer } from './barrage_layer'

const barrage = (c: string, fields = {}) => ({ tp: 'barrage', c, from: { id: 1002 }, ...fields })
let fake: FakeRoom<BarrageState>
const texts = () => fake.layer.lanes.map(lane => lane?.message.c)
const banner = { tp: 'bcst', sty: 1, cont: [{ typ: 1, c: '喜报' }] }
const shownBanner = () => fake.room.layer(BroadcastBannerController)?.current?.cont?.[0]?.c

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(barrageLayer, {}, broadcastBannerLayer, crossingsLayer)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('lets three lines cross at once and the next one in the first free lane', async () => {
  await fake.say(barrage('一'), barrage('二'))
  await vi.advanceTimersByTimeAsync(1000)
  await fake.say(barrage('三'), barrage('四'), { ...barrage('五'), from: 'nobody' })
  expect(texts()).toEqual(['一', '二', '三'])
  await vi.advanceTimersByTimeAsync(8000)
  expect(texts()).toEqual(['四', undefined, '三'])
  await vi.advanceTimersByTimeAsync(9000)
  expect(texts()).toEqual([undefined, undefined, undefined])
})

it('leads to the room from which it called out to everybody', async () => {
  await fake.say(
    barrage('来我这里', { tp: 'room_boardcast', type: 'big_speaker', liveid: 'live2' }),
    barrage('在这里', { type: 'big_speaker', liveid: 'live1' }),
    barrage('火箭', { liveid: 'live2' }),
  )
  const messages = fake.layer.lanes.flatMap(lane => lane?.message ?? [])
  expect(messages.map(message => fake.layer.leadsElsewhere(message))).toEqual([true, false, false])
})

it('leaves the first lane to banners, which wait for whoever is in it', async () => {
  const shown = () => [shownBanner(), ...texts()]
  await fake.say(barrage('一'), banner, barrage('二'))
  expect(shown()).toEqual([undefined, '一', '二', undefined])
  await vi.advanceTimersByTimeAsync(9000)
  await fake.say(barrage('三'), barrage('四'), barrage('五'))
  expect(shown()).toEqual(['喜报', undefined, '三', '四'])
  await vi.advanceTimersByTimeAsync(10_000)
  await fake.say(barrage('六'))
  expect(shown()).toEqual([undefined, '六', '五', undefined])
})

it('keeps nothing for whoever comes back to the app later', async () => {
  appLifecycle.change('paused')
  await fake.say(banner, barrage('一'))
  appLifecycle.change('resumed')
  await fake.say(barrage('二'))
  expect([shownBanner(), texts()[0]]).toEqual([undefined, undefined])
  await vi.advanceTimersByTimeAsync(500)
  await fake.say(barrage('三'))
  expect(texts()[0]).toBe('三')
})
