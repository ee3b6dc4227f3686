import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shared } from '../../platform/shared'
import { type FakeHost, fakeHost } from '../../testing/fake_host'
import { resetApp } from '../../testing/reset_app'
import { EnvironmentSwitcher } from './environment_switcher'

let host: FakeHost
const reload = vi.fn()

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
  vi.stubGlobal('location', { reload })
  host = fakeHost()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('asks the host until it says that this is a build for tests', async () => {
  expect(await shared(EnvironmentSwitcher).loadEnvironment()).toBe(false)
  host.answer({ 'kadu.base.bridge': { isStressTest: true, getEnvironment: 'test' } })
  expect(await shared(EnvironmentSwitcher).loadEnvironment()).toBe(true)
  expect(shared(EnvironmentSwitcher).isTest).toBe(true)
  await shared(EnvironmentSwitcher).loadEnvironment()
  expect(host.argsOf('isStressTest')).toHaveLength(2)
})

it('starts the app again on the other servers, also where nobody is logged in', async () => {
  shared(EnvironmentSwitcher).isTest = true
  const done = shared(EnvironmentSwitcher).switchEnvironment()
  await vi.advanceTimersByTimeAsync(999)
  expect(host.argsOf('switchEnvironment')).toEqual([{ value: false }])
  expect(host.argsOf('makeToast')).toEqual([{ label: '切换成功,请重启', type: 0 }])
  expect(reload).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  await done
  expect(reload).toHaveBeenCalledTimes(1)
})
