import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pause } from '../../platform/deferred'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { pickAndUploadPicture } from '../../ui/media/pick_picture'
import { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import { ShareSelectorState } from './start_live_share_selector'

vi.mock('../../ui/media/pick_picture', () => ({ pickAndUploadPicture: vi.fn() }))

const fine = { dm_error: 0 }
let host: FakeHost
let room: BroadcasterLivePageState

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
  logInAs(fakeUser({ id: 1001, live_cover: 'https://img/old' }))
  host = fakeHost({
    ...fakeServices({
      ROOM_LIVE_PRE: { ...fine, id: 'live7', publish_addr: 'rtmp://push/live7' },
      ROOM_LIVE_START: fine,
      ROOM_LIVE_STOP: fine,
      ROOM_LIVE_UPDATE: fine,
      USER_INFO: { ...fine, user: { id: 1001, live_cover: '' } },
      USER_UPDATE_PROFILE: { ...fine, user: { id: 1001 } },
    }),
    'kadu/stream_plugin': { createPusher: { id: 5 } },
  })
  room = startState(new BroadcasterLivePageState(fakePage('broadcast'), []))
  await vi.advanceTimersByTimeAsync(0)
})
afterEach(() => {
  room.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/** What the platform has heard of a live whose cover comes so many milliseconds after the tap that begins it. */
function startWithCoverAfter(milliseconds: number) {
  const upload = pause(milliseconds).then(() => 'https://img/new')
  vi.mocked(pickAndUploadPicture).mockReturnValue(upload)
  void room.preparation.changeCover()
  void room.preparation.startLive()
  return () => [host.paramsOf('ROOM_LIVE_START').length, host.paramsOf('USER_UPDATE_PROFILE')]
}

it.each([
  ['waits for a cover that is on its way', 4000, 0],
  ['begins without a cover that takes long, and saves it when it arrives', 15_000, 1],
])('%s', async (_, arrival, startsBefore) => {
  const heard = startWithCoverAfter(arrival)
  await vi.advanceTimersByTimeAsync(arrival - 1)
  expect(heard()).toEqual([startsBefore, []])
  await vi.advanceTimersByTimeAsync(1)
  expect(heard()).toEqual([1, [{ live_cover: 'https://img/new' }]])
})

it('takes the title along that is written while the live starts', async () => {
  const { preparation } = room
  preparation.titleText = '晚'
  void preparation.startLive()
  await vi.advanceTimersByTimeAsync(1000)
  preparation.titleText = '晚安'
  await vi.advanceTimersByTimeAsync(5000)
  const titles = (service: string) => host.paramsOf(service).map(params => (params as { name: string }).name)
  expect([titles('ROOM_LIVE_START'), titles('ROOM_LIVE_UPDATE')]).toEqual([['晚'], ['晚', '晚安']])
})

it('speaks of a cover that the platform has withdrawn, and shows it no longer', async () => {
  expect(room.preparation.coverUrl).toBe('https://img/old')
  await vi.advanceTimersByTimeAsync(2000)
  expect([room.preparation.coverUrl, room.context.navigator.stack.length]).toEqual(['', 2])
})

it('shares the live with one place, or with none again', () => {
  const selector = startState(new ShareSelectorState(room, room))
  const chosen = [1, 2, 2].map(target => {
    selector.toggleTarget(target as never, 'QQ')
    return [room.shareTarget, selector.tip?.text]
  })
  expect(chosen).toEqual([
    [1, 'QQ分享已打开'],
    [2, 'QQ分享已打开'],
    [null, 'QQ分享已关闭'],
  ])
})
