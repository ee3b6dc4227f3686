import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom } from '../../testing/fake_room'
import { lightUpLayer } from './light_up_layer'
import { LightUpLayerState } from './light_up_layer_state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('shows every like, and tells the room of one a second', async () => {
  const { room, layer, say, sent, leave } = await enterFakeRoom<LightUpLayerState>(lightUpLayer)
  layer.sendLike()
  layer.sendLike()
  expect(layer.hearts).toHaveLength(2)
  vi.advanceTimersByTime(1000)
  layer.sendLike()
  const id = expect.any(Number)
  expect(sent('c.lk')).toEqual([
    { liveid: 'live1', id, sys: 1 },
    { liveid: 'live1', id, sys: 0 },
  ])
  await say({ tp: 'like', id: 3 }, { tp: 'like', id: 4 }, { tp: 'like' })
  expect(layer.hearts).toHaveLength(4)
  expect(layer.hearts.at(-1)).toMatchObject({ imageKey: 3, size: 25 })
  // Another room has been open above this one.
  room.suspend()
  room.activate()
  await vi.advanceTimersByTimeAsync(300)
  room.layer(LightUpLayerState)?.sendLike()
  expect(sent('c.lk').at(-1)).toMatchObject({ sys: 0 })
  leave()
})
