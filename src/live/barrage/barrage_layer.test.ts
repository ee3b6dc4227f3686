import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { type BarrageLayerState, barrageLayer } from './barrage_layer'

const barrage = (c: string, fields = {}) => ({ tp: 'barrage', c, from: { id: 1002 }, ...fields })
let fake: FakeRoom<BarrageLayerState>
const texts = () => fake.layer.lanes.map(lane => lane?.message.c)

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(barrageLayer)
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

it('leads to the sender, or to the room from which it called out', async () => {
  await fake.say(
    barrage('来我这里', { tp: 'room_boardcast', type: 'big_speaker', liveid: 'live2' }),
    barrage('在这里', { type: 'big_speaker', liveid: 'live1' }),
    barrage('火箭', { liveid: 'live2' }),
  )
  const messages = fake.layer.lanes.flatMap(lane => lane?.message ?? [])
  const { navigator } = fake.room.context
  const showPerson = vi.spyOn(fake.room, 'showPerson')
  for (const message of messages) fake.layer.tap(message)
  expect([navigator.stack.length, showPerson.mock.calls.length]).toEqual([2, 2])
  expect(showPerson).toHaveBeenCalledWith(expect.objectContaining({ id: 1002 }))
})
