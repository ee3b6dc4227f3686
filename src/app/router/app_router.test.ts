/*
 * Follows links and taps through the router and reads the outcome from a page stack. A room link
 * either ends at once, in a toast, a return to the open room or a question, or it goes on to a
 * delayed push of '/roomPage'. Tests of that push therefore run the timers first, while the other
 * outcomes show without them. Which way a link takes depends on `CurrentRoom`, which the tests set
 * by hand.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { RoomSwitchEvent } from '../../base/events'
import { roomInfoForRoomId } from '../../models/room_info'
import { pageRoute } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, fakePages, shownToast } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import * as dialog from '../../ui/dialogs/confirm_dialog'
import { CurrentRoom } from '../session/current_room'
import { AppRouter } from './app_router'

// Vitest lifts this above the imports, so the router gets the mock as well. It returns undefined
// unless a test queues a route, and then there is no earlier question to close.
vi.mock('../../ui/dialogs/confirm_dialog', () => ({ showConfirmDialog: vi.fn() }))
const asked = vi.mocked(dialog.showConfirmDialog)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  fakeHost()
  // `mock.calls[0]` below must be the first question of its own test.
  asked.mockClear()
  fakePages('/roomPage', 'userProfile')
})
afterEach(() => {
  vi.useRealTimers()
})

it('opens one room page, however often a room is tapped', async () => {
  const page = fakePage('/main')
  AppRouter.openLiveRoom(page, 'a1', 'push')
  // The second tap supersedes the first during the 200 ms wait, so one push is left.
  AppRouter.openLiveRoom(page, 'a1', 'push')
  await vi.runAllTimersAsync()
  expect(page.navigator.stack.map(route => route.name)).toEqual(['/main', '/roomPage'])
})

it('stays where it is without a room id, in that room already, and during a broadcast', async () => {
  const page = fakePage('/main')
  AppRouter.openLiveRoom(page, '', 'push')
  shared(CurrentRoom).watchedRoom = roomInfoForRoomId('a1')
  AppRouter.openLiveRoom(page, 'a1', 'push')
  // 'a1' is still watched, so 'a2' would lead to the question if the broadcast were not looked at
  // first.
  shared(CurrentRoom).broadcastRoom = { dm_error: 0, error_msg: null, slot: 1, id: 'b1', publish_addr: '' }
  AppRouter.openLiveRoom(page, 'a2', 'push')
  expect(shownToast(page)).toBe('当前在直播中，无法跳转哦~')
  await vi.runAllTimersAsync()
  expect(page.navigator.stack).toHaveLength(1)
  expect(asked).not.toHaveBeenCalled()
})

it('asks before it changes the room, and shows the room that is open', async () => {
  const page = fakePage('/main')
  const names = () => page.navigator.stack.map(route => route.name)
  AppRouter.openRooms(page, { room: roomInfoForRoomId('a1'), source: 'hall' })
  await vi.runAllTimersAsync()
  AppRouter.openUserProfile(page, 7)
  const changed = vi.fn()
  AppEventBus.on(RoomSwitchEvent, changed)
  shared(CurrentRoom).watchedRoom = roomInfoForRoomId('a1')
  AppRouter.openLiveRoom(page, 'a2', 'push', { hostUid: 7 })
  expect(asked.mock.calls[0]?.[1]).toBe('是否切换直播间')
  expect(names()).toEqual(['/main', '/roomPage', 'userProfile'])
  // Plays the user's yes: the switch is told by an event and the profile is popped, with no second
  // room page pushed.
  asked.mock.calls[0]?.[2]?.onConfirm?.()
  await Promise.resolve()
  expect(changed).toHaveBeenCalledWith(new RoomSwitchEvent('a2', 7))
  expect(names()).toEqual(['/main', '/roomPage'])
  AppRouter.openUserProfile(page, 7)
  // Nothing here acted on the event, so 'a1' is still the watched room and the link merely returns
  // to it.
  AppRouter.openLiveRoom(page, 'a1', 'user_profile')
  expect(names()).toEqual(['/main', '/roomPage'])
})

it('takes no page away where something would be lost, and leads back to it', async () => {
  const page = fakePage('/main')
  // A page that must stay rules out both the return to the room and the question, though 'a1' is
  // watched.
  page.navigator.push(pageRoute({ name: 'profileEdit', build: () => null })).reasonsToStay.add(() => true)
  shared(CurrentRoom).watchedRoom = roomInfoForRoomId('a1')
  AppRouter.openLiveRoom(page, 'a1', 'push')
  await vi.runAllTimersAsync()
  const { stack, top } = page.navigator
  expect(stack.map(route => route.name)).toEqual(['/main', 'profileEdit', '/roomPage'])
  // `leadsHome` was true by default; `openRooms` turns it to false here.
  expect(top?.options.build(top)).toMatchObject({ props: { pageFlag: false } })
})

it('asks about the latest link alone', () => {
  const page = fakePage('/main')
  const questions = [1, 2].map(() => pageRoute({ build: () => null }))
  // The first link gets the first route as its question, and the second link closes that one
  // before it asks.
  for (const question of questions) asked.mockReturnValueOnce(page.navigator.push(question))
  shared(CurrentRoom).watchedRoom = roomInfoForRoomId('a1')
  AppRouter.openLiveRoom(page, 'a2', 'push')
  AppRouter.openLiveRoom(page, 'a3', 'push')
  expect(questions.map(({ alive }) => alive)).toEqual([false, true])
})

it('leaves no way back to a page that a profile replaces', () => {
  const page = fakePage('/main')
  AppRouter.openUserProfile(page, 7)
  AppRouter.openUserProfile(page, 8, { replace: true })
  // '/main' and profile 8: the replacement took the place of profile 7.
  expect(page.navigator.stack).toHaveLength(2)
  AppRouter.popToMain(page)
  expect(page.navigator.stack.map(route => route.name)).toEqual(['/main'])
})
