import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { dialogRoute, pageRoute } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { type FakeHost, fakeHost } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { YouthModeManager } from '../session/youth_mode_manager'
import { AppContextHolder, CurrentTabHolder } from './app_context_holder'
import { AppRouter } from './app_router'
import { listenPushOpens } from './push_open'

const channel = 'kadu.pushwebopen.bridge'
let host: FakeHost
let stop: () => void
const profiles: number[] = []

const tap = (uid: number) =>
  host.call(channel, 'openPushPage', { link: `lorvan://pname=personalhome&user=${uid}` })

function openHome() {
  const home = fakePage('/main')
  shared(AppContextHolder).hold(home, new CurrentTabHolder())
  return home
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  host = fakeHost()
  profiles.length = 0
  vi.spyOn(AppRouter, 'openUserProfile').mockImplementation((_, uid) => void profiles.push(uid))
  stop = listenPushOpens()
})
afterEach(() => {
  stop()
  vi.useRealTimers()
})

describe('a tapped notification', () => {
  it('opens at once over a home page in use', async () => {
    logInAs()
    openHome()
    await tap(12)
    vi.runAllTimers()
    await host.call(channel, 'openSchemePage', 'kadu://pname=personalhome&user=13')
    vi.runAllTimers()
    await host.call(channel, 'openPushPage', '{"link":"kadu://pname=personalhome&user=14"}')
    vi.runAllTimers()
    const odd = { badge: 3, timestamp: 1767225600, alert: '在吗' }
    await host.call(channel, 'openPushPage', { ...odd, link: 'lorvan://pname=personalhome&user=15' })
    expect(profiles).toEqual([12, 13, 14, 15])
  })

  it('is the newest of many that come at once', async () => {
    logInAs()
    openHome()
    for (let uid = 1; uid <= 100; uid++) await tap(uid)
    expect(profiles).toEqual([1])
    vi.runAllTimers()
    expect(profiles).toEqual([1, 100])
  })

  it('that starts the app waits for the login and the home page; the latest counts, once', async () => {
    await tap(12)
    await tap(13)
    openHome()
    vi.runAllTimers()
    expect(profiles).toEqual([])
    logInAs()
    vi.runAllTimers()
    openHome()
    vi.runAllTimers()
    expect(profiles).toEqual([13])
  })

  it('after the log-out waits for the next home page', async () => {
    logInAs()
    const home = openHome()
    home.navigator.resetTo(pageRoute({ name: '/login', build: () => null }))
    await tap(12)
    vi.runAllTimers()
    expect(profiles).toEqual([])
    openHome()
    vi.runAllTimers()
    expect(profiles).toEqual([12])
  })

  it('in youth mode waits for its end', async () => {
    const youthMode = shared(YouthModeManager)
    logInAs()
    openHome()
    youthMode.enabled = true
    await tap(12)
    vi.runAllTimers()
    expect(profiles).toEqual([])
    youthMode.enabled = false
    vi.advanceTimersByTime(300)
    expect(profiles).toEqual([12])
  })

  it('waits for the answer to a dialog, also one that comes up just before it opens', async () => {
    const dialog = () => dialogRoute({ build: () => null, mustBeAnswered: true })
    logInAs()
    const { navigator } = openHome()
    const first = navigator.push(dialog())
    await tap(12)
    first.close()
    const second = navigator.push(dialog())
    vi.runAllTimers()
    expect(profiles).toEqual([])
    second.close()
    vi.runAllTimers()
    expect(profiles).toEqual([12])
  })

  it('waits for the end of a payment', async () => {
    logInAs()
    const home = openHome()
    shared(LoadingOverlay).show(home, '正在购买，请不要离开')
    await tap(12)
    vi.runAllTimers()
    expect(profiles).toEqual([])
    shared(LoadingOverlay).hide()
    vi.runAllTimers()
    expect(profiles).toEqual([12])
  })

  it('does not open for the next user, unless it came to nobody', async () => {
    logInAs()
    openHome().navigator.resetTo(pageRoute({ name: '/login', build: () => null }))
    await tap(12)
    logInAs(fakeUser({ id: 1002 }))
    openHome()
    vi.runAllTimers()
    expect(profiles).toEqual([])
  })

  it('with a malformed payload is refused', async () => {
    await expect(host.call(channel, 'openPushPage', { link: 5 })).rejects.toThrow()
  })
})
