import { expect, it, vi } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { StreamPlugin } from './stream_plugin'

const CHANNEL = 'kadu/stream_plugin'

it('tells the first picture of a preview once, and that of a puller to its own listener', async () => {
  const host = fakeHost()
  const [preview, first, second] = [vi.fn(), vi.fn(), vi.fn()]
  await StreamPlugin.startPreview(1, 'rtmp://a', 'live1', preview)
  await host.call(CHANNEL, 'onPushPreviewFirstFrame')
  await host.call(CHANNEL, 'onPushPreviewFirstFrame')
  expect(preview).toHaveBeenCalledTimes(1)

  StreamPlugin.setFirstFrameListener(7, first)
  StreamPlugin.setFirstFrameListener(8, second)
  StreamPlugin.setFirstFrameListener(8, null)
  for (const id of [7, 8]) await host.call(CHANNEL, 'onFirstFrame', { id, videoW: 540, videoH: 960 })
  await host.call(CHANNEL, 'onFaceGiftPlayEnd', { id: 7 })
  expect(first.mock.calls).toEqual([[540, 960]])
  expect(second).not.toHaveBeenCalled()
})

it('sends strengths as parts of one, and a broadcast without a type as "live"', async () => {
  const host = fakeHost()
  StreamPlugin.setParamFilter(80, 1)
  await StreamPlugin.startPushVideoStream(1, 'rtmp://a', 'live1', { anchorUid: 1001 })
  expect(host.argsOf('setParamFilter')).toEqual([{ value: 0.8, id: 1 }])
  expect(host.argsOf('startPushVideoStream')).toEqual([
    { id: 1, stream: 'rtmp://a', roomid: 'live1', anchor: '1001', live_type: 'live', slot_id: 0 },
  ])
})

it('ends a puller quietly, and lets the failure of a pusher through', async () => {
  const fail = () => {
    throw new Error('no camera')
  }
  fakeHost({ [CHANNEL]: { releasePuller: fail, createPusher: fail } })
  expect(await StreamPlugin.releasePuller(1)).toBe(null)
  await expect(StreamPlugin.createPusher()).rejects.toThrow('no camera')
})
