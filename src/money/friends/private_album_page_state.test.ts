import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { REQUEST_FAILED } from '../../net/service_reply'
import { type Deferred, deferred } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { PrivateAlbumPageState } from './private_album_page_state'

const urls = (state: PrivateAlbumPageState) => state.items?.map(item => item.kind === 0 && item.url)
const tick = () => vi.advanceTimersByTimeAsync(0)

let host: FakeHost
let page: PageContext
/** What the service keeps of the album. */
let kept: string[]
/** Answers that are late. */
let profile: Deferred<void>
let relation: Deferred<void>
/** Whether the user is a close friend, for the service: 1, or 0. */
let status: number | null
let refusal: object | null

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  kept = ['a', 'b']
  refusal = null
  status = 0
  profile = deferred()
  relation = deferred()
  page = fakePage()
  host = fakeHost({
    ...fakeServices({
      USER_INFO: async ({ id }: { id: number }) => {
        const user = { ...fakeUser({ id }).raw, private_albums: kept }
        await profile.promise
        return refusal ?? { dm_error: 0, user }
      },
      BUSI_PVTFRIEND_RELATION: () =>
        relation.promise.then(() => status !== null && { dm_error: 0, data: [{ uid: 1001, status }] }),
      USER_UPDATE_PROFILE: ({ private_albums }: { private_albums: string[] }) => {
        kept = private_albums
        return { dm_error: 0, user: { ...fakeUser().raw, private_albums } }
      },
    }),
    'lvlive.media': { pick: { path: '/p.png', url: 'p' }, save: { path: '/n.jpg' } },
    norta_uploader: { upload: 'new' },
  })
})
afterEach(() => void vi.useRealTimers())

const open = (uid: number) => startState(new PrivateAlbumPageState(page, { uid }))

async function add(state: PrivateAlbumPageState) {
  const added = state.addPhoto()
  await tick()
  page.navigator.top?.close('data:image/jpeg;base64,QUJD')
  await tick()
  return { added }
}

it('opens as soon as the tier was bought, whatever an older answer says, with what is for friends', async () => {
  const album = open(7)
  profile.resolve()
  await tick()
  expect([album.canView, album.isOffered, urls(album)]).toEqual([false, false, ['a', 'b']])
  AppEventBus.fire(new HoneyFriendBoughtEvent(8))
  expect(album.canView).toBe(false)
  kept = ['clear']
  AppEventBus.fire(new HoneyFriendBoughtEvent(7))
  relation.resolve()
  await tick()
  expect([album.canView, album.isOffered, urls(album)]).toEqual([true, false, ['clear']])
})

it('offers the tier to those who are no close friends', async () => {
  const album = open(7)
  profile.resolve()
  relation.resolve()
  await tick()
  expect([album.canView, album.isOffered, album.canAdd]).toEqual([false, true, false])
})

it('offers nothing while nobody says who is a close friend, and asks when a locked picture is tapped', async () => {
  const album = open(7)
  status = null
  profile.resolve()
  relation.resolve()
  await tick()
  album.openItem(0)
  await tick()
  expect([album.canView, album.isOffered, shownToast(page)]).toEqual([false, false, REQUEST_FAILED])
  status = 1
  fakePages('mediaPreview')
  album.openItem(0)
  await tick()
  expect([album.canView, page.navigator.top?.name]).toEqual([true, 'mediaPreview'])
})

it('adds to what the service has, also when the album comes late', async () => {
  const album = open(1001)
  const { added } = await add(album)
  expect(kept).toEqual(['a', 'b'])
  profile.resolve()
  await tick()
  await added
  expect([kept, urls(album)]).toEqual([
    ['a', 'b', 'new'],
    ['a', 'b', 'new'],
  ])
})

it('saves nothing over an album that it does not know', async () => {
  refusal = { dm_error: 7, error_msg: '服务繁忙' }
  profile.resolve()
  const album = open(1001)
  await (await add(album)).added
  expect([host.paramsOf('USER_UPDATE_PROFILE'), shownToast(page)]).toEqual([[], '服务繁忙'])
})
