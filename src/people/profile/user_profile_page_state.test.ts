import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppRouter } from '../../app/router/app_router'
import type { PageValues } from '../../app/router/pages'
import { CurrentRoom } from '../../app/session/current_room'
import { tellFollow } from '../../app/session/follow'
import { AppEventBus } from '../../base/app_event_bus'
import { LiveEndedEvent } from '../../base/events'
import { newRecord } from '../../models/record'
import { RoomInfo } from '../../models/room_info'
import { deferred } from '../../platform/deferred'
import { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { UserProfilePageState } from './user_profile_page_state'

let host: FakeHost
let profile: UserProfilePageState

const user = { id: 7, nick: '小鹿', portrait: 'https://img/7', num_followers: 9 }
const refusal = { dm_error: 12, error_msg: '服务繁忙' }
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const answer = (answers: Record<string, unknown> = {}) =>
  host.answer(
    fakeServices({
      USER_INFO: { dm_error: 0, user },
      USER_RELATION_RELATION: { dm_error: 0, relation: 'befollow' },
      USER_RELATION_FOLLOW: { dm_error: 0, relation: 'mutual' },
      HALL_PUBLISH_NOW: { dm_error: 0, live: { id: 'a1' } },
      ROOM_LIVE_BUTTON: { dm_error: 0, button: true },
      ...answers,
    }),
  )
const open = async (values: Partial<PageValues['userProfile']> = {}) => {
  const { navigator } = fakePage('/main')
  const page = new PageContext(navigator, navigator.push(pageRoute({ build: () => null })))
  profile = startState(new UserProfilePageState(page, { uid: 7, ...values }))
  await pass()
}
const tracked = () => host.argsOf('track').map(event => (event as { eid: string }).eid)

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  resetApp()
  host = fakeHost()
  answer()
  logInAs()
})

afterEach(() => {
  profile.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('shows what the opener knows, then the whole profile', async () => {
  answer({ USER_INFO: () => new Promise(() => {}) })
  const known = fakeUser({ id: 7, nick: '小鹿' })
  await open({ known, source: 'msg_view' })
  expect([profile.face?.nick, profile.user, profile.unanswered]).toEqual(['小鹿', null, false])
  expect(tracked()).toEqual(['user_profile'])
  answer({ USER_INFO: { dm_error: 0, user: { ...user, albums: ['a'], videos: [{ url: 'v' }] } } })
  await profile.loadUserInfo()
  expect(profile.profileMediaList).toMatchObject([
    { kind: 1, video: { url: 'v' } },
    { kind: 0, url: 'a' },
  ])
})

it('counts a follow once, wherever it was made, and tells the opener of its own', async () => {
  const onFollowed = vi.fn()
  await open({ onFollowed })
  const { followBar } = profile
  expect([followBar.visible, followBar.followed]).toEqual([true, false])
  answer({ USER_RELATION_FOLLOW: refusal })
  await followBar.followUser()
  expect([followBar.followed, profile.card.followersText, host.toasts()]).toEqual([false, '9', ['服务繁忙']])
  answer()
  void followBar.followUser()
  await followBar.followUser()
  await pass()
  expect([followBar.followed, profile.card.followersText]).toEqual([true, '10'])
  expect(onFollowed.mock.calls).toEqual([[true]])
  tellFollow(7, true)
  tellFollow(8, false)
  await pass()
  expect(profile.card.followersText).toBe('10')
  const older = deferred<object>()
  answer({ USER_RELATION_RELATION: () => older.promise })
  void profile.loadRelation()
  tellFollow(7, false)
  older.resolve({ dm_error: 0, relation: 'mutual' })
  await pass()
  expect([followBar.followed, profile.card.followersText]).toEqual([false, '9'])
})

it.each([
  ['refused', refusal, false, '服务繁忙 12'],
  ['unanswered', null, true, undefined],
  ['empty', { dm_error: 0 }, true, undefined],
])('ends with a profile that is %s, unless one is shown', async (_, failure, stays, told) => {
  answer({ USER_INFO: failure })
  await open()
  expect([profile.context.mounted, profile.unanswered]).toEqual([stays, stays])
  expect(shownToast(profile.context)).toBe(told)

  answer()
  await open()
  answer({ USER_INFO: failure })
  await profile.loadUserInfo()
  expect([profile.context.mounted, profile.unanswered, profile.face?.nick]).toEqual([true, false, '小鹿'])
})

it('loads by itself when the network is back', async () => {
  answer({ USER_INFO: null })
  await open()
  answer()
  window.dispatchEvent(new Event('online'))
  await pass()
  expect([profile.unanswered, profile.face?.nick]).toEqual([false, '小鹿'])
})

it('offers to follow and to write also when the first answers got lost', async () => {
  answer({ USER_RELATION_RELATION: null, ROOM_LIVE_BUTTON: null })
  await open()
  expect([profile.followBar.visible, profile.canGoLive]).toEqual([false, false])
  answer()
  await pass(5000)
  expect([profile.followBar.visible, profile.canGoLive]).toEqual([true, true])
})

it('says that an account is cancelled, and leaves the page only then', async () => {
  answer({ USER_INFO: { dm_error: 0, user: { ...user, updated: 2 } } })
  await open()
  expect([profile.isCancelled, profile.user, profile.context.navigator.stack.length]).toEqual([true, null, 3])
})

it('leads to the live of another user, unless the viewer is there already or live', async () => {
  await open()
  const current = shared(CurrentRoom)
  expect(profile.isLive).toBe(true)
  current.watchedRoom = newRecord(RoomInfo, { userInfo: fakeUser({ id: 7 }) })
  expect(profile.isLive).toBe(false)
  current.watchedRoom = null
  current.broadcastRoom = { dm_error: 0, error_msg: null, slot: 1, id: 'b', publish_addr: '' }
  expect(profile.isLive).toBe(false)
  current.broadcastRoom = null
  answer({ HALL_PUBLISH_NOW: null })
  void profile.loadLiveNow()
  await pass(0)
  expect([profile.isLive, shownToast(profile.context)]).toEqual([true, '获取直播信息失败'])
  answer({ HALL_PUBLISH_NOW: refusal })
  await pass(5000)
  expect(profile.isLive).toBe(false)
})

it('leads to no live that has been seen to its end, whatever an older answer says', async () => {
  await open()
  const older = deferred<object>()
  answer({ HALL_PUBLISH_NOW: () => older.promise })
  void profile.loadLiveNow()
  const told = vi.fn()
  profile.on(AppEventBus, LiveEndedEvent, told)
  answer({ HALL_PUBLISH_NOW: { dm_error: 0, live: null } })
  AppEventBus.fire(new LiveEndedEvent(7, 'a0'))
  AppEventBus.fire(new LiveEndedEvent(7, 'a1'))
  older.resolve({ dm_error: 0, live: { id: 'a1' } })
  await pass()
  expect([profile.isLive, told.mock.lastCall]).toEqual([false, [new LiveEndedEvent(7, null)]])
})

it('is full at once on the own profile, and guides to the private album once', async () => {
  fakePages('privateAlbum')
  logInAs(fakeUser({ id: 7, nick: '我', albums: ['a', 'b', 'c', 'd', 'e'] }))
  answer({ USER_INFO: { dm_error: 0, user: { ...user, albums: ['a', 'b', 'c', 'd', 'e', 'f'] } } })
  const opened = open({ source: 'me' })
  expect([profile.card.nick, profile.canAddMedia]).toEqual(['我', true])
  await opened
  expect([profile.card.nick, profile.canAddMedia, tracked()]).toEqual(['小鹿', false, []])
  await pass(300)
  expect(profile.showGuide).toBe(true)
  await pass(4700)
  expect(profile.showGuide).toBe(false)
  profile.end()
  await open()
  await pass(300)
  expect(profile.showGuide).toBe(false)
})

it("lets nobody but the owner change a profile's photos", async () => {
  fakePages('mediaPreview')
  const openMedia = vi.spyOn(AppRouter, 'openPage')
  const albums = { USER_INFO: { dm_error: 0, user: { ...user, albums: ['a'] } } }
  answer(albums)
  await open()
  profile.openMediaAt(0)
  logInAs(fakeUser({ id: 7, albums: ['a'] }))
  await open()
  profile.openMediaAt(0)
  profile.openAvatar()
  const opened = openMedia.mock.calls.map(([, , values]) => (values as PageValues['mediaPreview']).save)
  expect(opened.map(Boolean)).toEqual([false, true, false])
})
