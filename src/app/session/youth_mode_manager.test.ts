import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { settingsStore } from '../../platform/storage/settings_store'
import { fakeHost } from '../../testing/fake_host'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { YouthModeManager } from './youth_mode_manager'

beforeEach(() => {
  resetApp()
  fakeHost()
})
afterEach(() => vi.useRealTimers())

it('stays on over a restart, and only the right password ends it', async () => {
  expect(await new YouthModeManager().enable('')).toBe(false)
  await new YouthModeManager().enable('1234')
  expect(await settingsStore.getText('youngsters_mode_password')).toMatch(/^pbkdf2\$/)

  const restarted = new YouthModeManager()
  expect(await restarted.loadState()).toBe(true)
  expect(await restarted.disable('4321')).toBe(false)
  expect(restarted.enabled).toBe(true)
  expect(await restarted.disable('1234')).toBe(true)
  expect(await new YouthModeManager().loadState()).toBe(false)
})

it.each(['13', '13579', 'abcd', 'pbkdf2$0$ab$cd'])(
  'takes %j in the store, which nobody can type, as off',
  async text => {
    await settingsStore.set('youngsters_mode_password', text)
    expect(await new YouthModeManager().loadState()).toBe(false)
  },
)

it('accepts a password that an older version stored as it was typed', async () => {
  await settingsStore.set('youngsters_mode_password', '0007')
  const manager = new YouthModeManager()
  expect(await manager.loadState()).toBe(true)
  expect(await manager.disable('0008')).toBe(false)
  expect(await manager.disable('0007')).toBe(true)
})

it.each(['""', '"pbkdf2$1000"', '"12', '[1]'])('is off for the stored text %s', async text => {
  localStorage.setItem('youngsters_mode_password', text)
  expect(await new YouthModeManager().loadState()).toBe(false)
})

it('reminds each user once a day, whatever the store holds', async () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9) })
  const manager = new YouthModeManager()
  expect(await manager.checkPromptShownToday()).toBe(true)

  await settingsStore.set('youngsters_mode_user_time', '{"1001":')
  logInAs()
  expect(await manager.checkPromptShownToday()).toBe(false)
  expect(await manager.checkPromptShownToday()).toBe(true)
  logInAs(fakeUser({ id: 1002 }))
  expect(await manager.checkPromptShownToday()).toBe(false)
  expect(await settingsStore.getText('youngsters_mode_user_time')).toBe('{"1001":"202435","1002":"202435"}')

  vi.setSystemTime(new Date(2024, 2, 6, 9))
  vi.spyOn(localStorage, 'setItem').mockImplementationOnce(() => {
    throw new Error('QuotaExceededError')
  })
  expect(await manager.checkPromptShownToday()).toBe(false)
})
