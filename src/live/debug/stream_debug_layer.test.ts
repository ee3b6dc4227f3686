import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom } from '../../testing/fake_room'
import { type StreamDebugPanelState, streamDebugLayer } from './stream_debug_layer'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it.each([
  ['test', true],
  ['release', false],
])('on a server of the kind "%s" it is there: %s', async (getEnvironment, visible) => {
  const fake = await enterFakeRoom<StreamDebugPanelState>(streamDebugLayer)
  fake.host.answer({ 'kadu.base.bridge': { getEnvironment } })
  await vi.advanceTimersByTimeAsync(3000)
  expect(fake.layer.entryVisible).toBe(visible)
  fake.leave()
})

it('says that there is no player yet, and looks again until it is closed', async () => {
  const fake = await enterFakeRoom<StreamDebugPanelState>(streamDebugLayer)
  const look = vi.spyOn(fake.layer, 'fetchPullInfo')
  fake.layer.toggle()
  await vi.advanceTimersByTimeAsync(4000)
  expect([fake.layer.pullInfo, look.mock.calls.length]).toEqual(['null', 3])
  fake.layer.toggle()
  await vi.advanceTimersByTimeAsync(4000)
  expect(look).toHaveBeenCalledTimes(3)
  fake.leave()
})
