// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deferred } from '../platform/deferred'
// Read before the clock of a test runs.
import '../room/later_layers'
import { viewerLayers } from '../room/viewer_layers'
import { enterFakeRoom } from '../testing/fake_room'
import { LaterLayers } from './later_layers'
import { type Layer, LayerState, layer } from './layer'
import type { ItemTakers } from './room_messages'

class GiftCounter extends LayerState {
  readonly counts: unknown[] = []
  override readonly items: ItemTakers = { gift: ({ gift_num }) => this.counts.push(gift_num) }
}

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

it('brings layers what the room said before their code had come, once and in order', async () => {
  const code = [deferred<Layer[]>(), deferred<Layer[]>()] as const
  const load = vi.fn().mockReturnValueOnce(code[0].promise).mockReturnValueOnce(code[1].promise)
  const later = new LaterLayers(['gift'], load)
  const { room, say, leave } = await enterFakeRoom(later)
  await say({ tp: 'gift', gift_num: 1 }, { tp: 'gift', gift_num: 2 })

  vi.spyOn(console, 'error').mockReturnValue()
  code[0].reject(new Error('no network'))
  await vi.advanceTimersByTimeAsync(0)
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(0)
  code[1].resolve([layer(GiftCounter)])
  await vi.advanceTimersByTimeAsync(0)
  await say({ tp: 'gift', gift_num: 3 })
  expect(room.layer(GiftCounter)?.counts).toEqual([1, 2, 3])
  expect(room.layers).toHaveLength(1)
  leave()

  const next = await enterFakeRoom(later)
  expect(next.room.layer(GiftCounter)?.counts).toEqual([])
  expect(load).toHaveBeenCalledTimes(2)
  next.leave()
})

it('keeps everything that the later layers of a watched room take', async () => {
  const later = viewerLayers.filter(part => part instanceof LaterLayers)
  expect(later.length).toBeGreaterThan(0)
  for (const part of later) {
    const layers = await part.fetch()
    const { room, leave } = await enterFakeRoom(part)
    expect(room.layers).toHaveLength(layers.length)
    for (const { state } of room.layers) {
      expect(part.kinds).toEqual(expect.arrayContaining(Object.keys(state.items)))
      expect([Object.keys(state.events), state.others]).toEqual([[], undefined])
    }
    leave()
  }
})
