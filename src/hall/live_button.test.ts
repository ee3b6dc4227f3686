import { beforeEach, expect, it, vi } from 'vitest'
import { LivePermission } from '../app/session/live_permission'
import { deferred } from '../platform/deferred'
import type { PageContext } from '../platform/pages/page_state'
import { pageRoute } from '../platform/pages/route'
import { forgetShared, usersOwn } from '../platform/shared'
import { fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, fakePages, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { LiveButtonState } from './live_button'

const verified = { dm_error: 0, data: { real_name: '林晓', cert_no: '310' } }

beforeEach(() => {
  resetApp()
  fakePages('broadcast', 'realName')
  logInAs()
})

it('comes as soon as the service has told, though its first answers were lost', async () => {
  vi.useFakeTimers()
  const ask = vi.fn((): object | null => ({ dm_error: 0, button: true })).mockReturnValueOnce(null)
  fakeHost(fakeServices({ ROOM_LIVE_BUTTON: ask }))
  const state = startState(new LiveButtonState(fakePage('/main')))
  await vi.advanceTimersByTimeAsync(5000)
  expect(state.canLive).toBe(true)
  vi.useRealTimers()
})

it('keeps its place free until somebody knows, and is there from the beginning at the next start', async () => {
  fakeHost(fakeServices({ ROOM_LIVE_BUTTON: { dm_error: 0, button: true } }))
  const first = startState(new LiveButtonState(fakePage('/main')))
  await usersOwn(LivePermission).restored
  expect([first.canLive, first.keepsPlace]).toEqual([false, true])
  await vi.waitFor(() => expect(first.canLive).toBe(true))
  forgetShared()
  logInAs()
  fakeHost(fakeServices({ ROOM_LIVE_BUTTON: null }))
  const next = startState(new LiveButtonState(fakePage('/main')))
  await vi.waitFor(() => expect([next.canLive, next.keepsPlace]).toEqual([true, false]))
})

it.each<[string, object, (page: PageContext) => void, string]>([
  ['to the camera', verified, () => {}, 'broadcast'],
  ['to the check of the name', { dm_error: 0, data: [] }, () => {}, 'realName'],
  [
    'nowhere after another page has opened',
    verified,
    ({ navigator }) => navigator.push(pageRoute({ name: 'room', build: () => null })),
    'room',
  ],
  ['nowhere from another tab', verified, ({ route }) => (route.part = 'conversations'), '/main'],
])('leads %s', async (_, certification, meanwhile, top) => {
  const host = fakeHost({
    ...fakeServices({ ROOM_LIVE_BUTTON: { dm_error: 0, button: true }, CERTIFICATION_DETAIL: certification }),
    'kadu.permission.bridge': { checkLivePermission: { opened: true } },
  })
  // A host that does not say whether this is a build for tests has none.
  host.answer({ 'kadu.base.bridge': { isStressTest: () => Promise.reject(new Error('unknown')) } })
  const page = fakePage('/main')
  const flow = startState(new LiveButtonState(page)).startLiveFlow()
  meanwhile(page)
  await flow
  await vi.waitFor(() => expect(page.navigator.top?.name).toBe(top))
})

it.each(['is allowed late', 'was closed and is asked again'])(
  'leads to the camera when the question %s',
  async how => {
    const certification = deferred<object>()
    const first = deferred<object>()
    // A phone may refuse a second question while the first is open.
    const answers = [first.promise, { opened: false }, { opened: true }]
    const host = fakeHost({
      ...fakeServices({ CERTIFICATION_DETAIL: () => certification.promise }),
      'kadu.permission.bridge': { checkLivePermission: () => answers.shift() },
    })
    const page = fakePage('/main')
    const { startLiveFlow } = startState(new LiveButtonState(page))
    for (let tap = 1; tap <= 3; tap++) void startLiveFlow()
    certification.resolve(verified)
    await vi.waitFor(() => expect(answers).toHaveLength(2))
    expect(host.paramsOf('CERTIFICATION_DETAIL')).toHaveLength(1)
    void startLiveFlow()
    await vi.waitFor(() => expect(host.argsOf('makeToast')).toHaveLength(1))
    if (how === 'is allowed late') first.resolve({ opened: true })
    else void startLiveFlow()
    await vi.waitFor(() => expect(page.navigator.top?.name).toBe('broadcast'))
  },
)
