/*
 * Runs the home page's state against a fake host and a fake navigator, with fake timers, to check
 * its tabs, its requests at the start and the queue of popups. Tests set the login and the
 * service's answers first and then call `open`, because the start sends its requests at once.
 * Popups are judged by the navigator's stack: how many routes lie above the page, which is on top,
 * and whether it must be answered.
 */
import type { ReactElement } from 'react'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { DiscoveryVisibleEvent, HomeTabChangedEvent, UserLoginEvent } from '../../base/events'
import { deferred } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { pageRoute, type Route } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { AppContextHolder } from '../router/app_context_holder'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { HomeMainPageState } from './home_main_page_state'
// The page fetches these later, which takes its time on a busy machine.
import './startup_popups'
import '../../settings/upgrade_dialog'

let host: FakeHost
let page: PageContext
let home: HomeMainPageState

const open = () => {
  home = startState(new HomeMainPageState(page, 'live'))
}
const leave = () => page.navigator.resetTo(pageRoute({ name: '/login', build: () => null }))
/**
 * The page itself is the bottom route and is not counted. Any other pushed route is, so a room
 * would count too.
 */
const popups = () => page.navigator.stack.length - 1

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  shared(YouthModeManager)
  vi.stubGlobal('navigator', { onLine: true })
  host = fakeHost()
  page = fakePage('/main')
})
afterEach(async () => {
  // The popups' queue outlives the page.
  leave()
  // The order matters: the popups are cleared first, then the fake clock lets the queue run out,
  // and real timers come back last, since the clock cannot be advanced by hand without the fake
  // ones.
  await vi.advanceTimersByTimeAsync(10_000)
  home.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('tabs', () => {
  it('announces each change, keeps the pages, and tells the first visit only to the statistics', async () => {
    logInAs()
    const events: unknown[] = []
    const stops = [HomeTabChangedEvent, DiscoveryVisibleEvent].map(type =>
      AppEventBus.on<object>(type, event => events.push(event)),
    )
    open()
    // Still empty, because the start puts the first tab into the route and not into the holder;
    // only `selectTab` fills that.
    expect(shared(AppContextHolder).currentTab).toBe('')
    home.selectTab(1)
    home.selectTab(2)
    // Gives the events a microtask to arrive before the listeners are taken off.
    await Promise.resolve()
    for (const stop of stops) stop()
    // Two selections give two events each, with the discovery one first. The first tab, `live`, is
    // missing here but appears in the tracked visits below.
    expect(events).toEqual([
      new DiscoveryVisibleEvent(true),
      new HomeTabChangedEvent('discovery'),
      new DiscoveryVisibleEvent(false),
      new HomeTabChangedEvent('conversations'),
    ])
    expect(shared(AppContextHolder).currentTab).toBe('conversations')
    expect([...home.builtTabs]).toEqual(['live', 'discovery', 'conversations'])
    expect(host.argsOf('track').map(event => (event as { tab_key: string }).tab_key)).toEqual([
      'live',
      'discovery',
      'conversations',
    ])
  })
})

describe('the start', () => {
  it('refreshes the user, and ends the live that an earlier run has left open', async () => {
    logInAs()
    // The key ends in the user's id and the value is the live's id, which must come back as the
    // parameter of the stop request.
    await settingsStore.set('open_live_1001', 'live7')
    host.answer(fakeServices({ USER_INFO: { dm_error: 0, user: { id: 1001, nick: '新名字' } } }))
    open()
    await vi.advanceTimersByTimeAsync(0)
    expect(shared(UserManager).currentUser?.nick).toBe('新名字')
    expect(host.paramsOf('ROOM_LIVE_STOP')).toEqual([{ id: 'live7' }])
  })

  it('loads the conversations at every login that comes after it', async () => {
    open()
    await vi.advanceTimersByTimeAsync(0)
    expect([host.paramsOf('USER_INFO'), host.paramsOf('USER_MESSAGE_LIST')]).toEqual([[], []])
    // Two logins must give two loads, which shows that the listener stays after the first event.
    for (const id of [1001, 1002]) {
      shared(UserManager).currentUser = { ...logInAs(), id }
      AppEventBus.fire(new UserLoginEvent())
      await vi.advanceTimersByTimeAsync(0)
    }
    expect(host.paramsOf('USER_MESSAGE_LIST')).toHaveLength(2)
  })

  it('shows its popups one after the other', async () => {
    logInAs()
    host.answer(
      fakeServices({
        ADMIN_VERSION_POPUP: { dm_error: 0, data: { typ: 1, version: '2.0', content: '更快' } },
        USER_ACCOUNT_USER_STATUS: { dm_error: 0, status: 2 },
      }),
    )
    open()
    // Upgrade, youth mode and pending deletion, whichever answer comes first.
    for (let closed = 0; closed < 3; closed++) {
      await vi.waitFor(() => expect(popups()).toBe(1), { timeout: 5000 })
      // The five further seconds show that the next popup waits for this one to be closed and does
      // not merely come later.
      await vi.advanceTimersByTimeAsync(5000)
      expect(popups()).toBe(1)
      page.navigator.top?.close()
    }
    await vi.advanceTimersByTimeAsync(5000)
    expect(popups()).toBe(0)
  })

  it('goes on with its popups when the user comes back from youth mode', async () => {
    logInAs()
    fakePages('youthMode')
    // Held back so that the notice of the deletion arrives only while the introduction to youth
    // mode is open.
    const status = deferred<object>()
    host.answer(fakeServices({ USER_ACCOUNT_USER_STATUS: () => status.promise }))
    open()
    await vi.advanceTimersByTimeAsync(3000)
    const reminder = page.navigator.top as Route
    // Nothing is rendered in this test, so the callback is taken from the props of the element
    // that the route builds.
    const { onEnter } = (reminder.options.build(reminder) as ReactElement<{ onEnter: () => void }>).props
    reminder.close()
    onEnter()
    const introduction = page.navigator.top
    status.resolve({ dm_error: 0, status: 2 })
    await vi.advanceTimersByTimeAsync(5000)
    expect(page.navigator.top).toBe(introduction)
    introduction?.close()
    await vi.advanceTimersByTimeAsync(600)
    expect(popups()).toBe(1)
    // Again one popup is open, but another one: the notice waited behind the introduction and came
    // within 600 ms of its closing.
    expect(page.navigator.top).not.toBe(introduction)
  })

  it('keeps a reminder until the user is back on the home page, but not what must be answered', async () => {
    logInAs()
    const room = page.navigator.push(pageRoute({ name: '/roomPage', build: () => null }))
    const status = deferred<object>()
    host.answer(fakeServices({ USER_ACCOUNT_USER_STATUS: () => status.promise }))
    open()
    await vi.advanceTimersByTimeAsync(5000)
    // The room is still on top after five seconds, so the reminder has been held back.
    expect(page.navigator.top).toBe(room)
    status.resolve({ dm_error: 0, status: 2 })
    await vi.advanceTimersByTimeAsync(1000)
    // The notice of the deletion does not wait for the home page and opens over the room.
    expect(page.navigator.mustBeAnswered).toBe(true)
    page.navigator.top?.close()
    room.close()
    await vi.advanceTimersByTimeAsync(1000)
    // Now that the room is closed the reminder comes, and it is one that need not be answered.
    expect([popups(), page.navigator.mustBeAnswered]).toEqual([1, false])
  })

  it('asks again for what a start without network did not hear', async () => {
    logInAs()
    open()
    await vi.advanceTimersByTimeAsync(8000)
    // The reminder of youth mode needs no network.
    expect([popups(), page.navigator.mustBeAnswered]).toEqual([1, false])
    page.navigator.top?.close()
    host.answer(
      fakeServices({
        ADMIN_VERSION_POPUP: { dm_error: 0, data: { typ: 1, version: '2.0', content: '更快' } },
        USER_ACCOUNT_USER_STATUS: { dm_error: 0, status: 2 },
      }),
    )
    // Two rounds, for the upgrade and the deletion. Neither was heard in the first try, so each
    // gets 30 seconds for the question to be asked again.
    for (let closed = 0; closed < 2; closed++) {
      await vi.advanceTimersByTimeAsync(30_000)
      expect(page.navigator.mustBeAnswered).toBe(true)
      page.navigator.top?.close()
    }
  })

  it('takes the notice of a deletion away with its user', async () => {
    logInAs()
    host.answer(fakeServices({ USER_ACCOUNT_USER_STATUS: { dm_error: 0, status: 2 } }))
    open()
    await vi.advanceTimersByTimeAsync(1000)
    expect(page.navigator.mustBeAnswered).toBe(true)
    // Another user logs in while the notice is open; it must go without being closed by hand.
    logInAs(fakeUser({ id: 1002 }))
    await vi.advanceTimersByTimeAsync(0)
    expect(page.navigator.mustBeAnswered).toBe(false)
  })

  it('shows nothing more when the page has gone', async () => {
    logInAs()
    open()
    // Leaves before the reminder of youth mode has come, so a queue that went on would show it in
    // the five seconds below.
    await vi.advanceTimersByTimeAsync(1000)
    leave()
    await vi.advanceTimersByTimeAsync(5000)
    expect(popups()).toBe(0)
  })
})
