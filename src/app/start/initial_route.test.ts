import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shared } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { resetApp } from '../../testing/reset_app'
import { OneKeyLoginManager, PreLoginStatus } from '../session/one_key_login_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { chooseInitialRoute } from './initial_route'

const session = { current_uid: '1001', userinfo1001: JSON.stringify('{"id":1001}') }

beforeEach(() => {
  resetApp()
  fakeHost()
  vi.useFakeTimers()
  shared(YouthModeManager)
})
afterEach(() => vi.useRealTimers())

it.each([
  ['nothing', {}, '/login'],
  ['a user', session, '/main'],
  ['a user with a bound phone', { ...session, bind_state_1001: 'true' }, '/main'],
  ['a user whose phone is not bound', { ...session, bind_state_1001: 'false' }, '/login'],
  ['a damaged user', { ...session, userinfo1001: '"{\\"id\\":"' }, '/login'],
  ['a damaged user id', { ...session, current_uid: '{' }, '/login'],
  ['a guardian password and a user', { ...session, youngsters_mode_password: '"1234"' }, '/young'],
  ['an empty guardian password and a user', { ...session, youngsters_mode_password: '""' }, '/main'],
  ['a damaged guardian password', { youngsters_mode_password: '"12' }, '/login'],
])('with %s stored', async (_, stored, route) => {
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value)
  const chosen = chooseInitialRoute()
  await vi.advanceTimersByTimeAsync(2000)
  expect(await chosen).toBe(route)
})

it('gives the carrier two seconds for its number before the login page opens', async () => {
  const carrier = shared(OneKeyLoginManager)
  const opened = vi.fn()
  void chooseInitialRoute().then(opened)
  await vi.advanceTimersByTimeAsync(500)
  carrier.status = PreLoginStatus.preLoginfailed
  await vi.advanceTimersByTimeAsync(500)
  expect(opened).not.toHaveBeenCalled()
  carrier.status = PreLoginStatus.preLoginSuccess
  await vi.advanceTimersByTimeAsync(0)
  expect(opened).toHaveBeenCalledWith('/login')
})
