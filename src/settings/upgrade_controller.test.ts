import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast } from '../testing/fake_page'
import { resetApp } from '../testing/reset_app'
import { UpgradeController } from './upgrade_controller'

const offer = (data: object | null, dm_error = 0) =>
  fakeHost(fakeServices({ ADMIN_VERSION_POPUP: { dm_error, data } }))
const wait = async <T>(promise: T | Promise<T>) => promise
const optional = { typ: 0, version: '2.0', content: '更快|更稳|更好看' }
const forced = { ...optional, typ: 1 }

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
})
afterEach(() => {
  vi.useRealTimers()
})

it.each([
  ['an optional version', optional, 0, true],
  ['a refused request', optional, 1, false],
  ['no announcement', null, 0, false],
  ['a forced one without notes', { ...forced, content: '' }, 0, false],
  ['one without a version', { ...optional, version: null }, 0, false],
])('%s', async (_, data, code, shows) => {
  offer(data, code)
  expect(await new UpgradeController().shouldShow(wait)).toBe(shows)
})

it('says when the store does not open, and tries again at the next tap', async () => {
  const page = fakePage()
  const host = fakeHost({
    'kadu.base.bridge': { openAppStoreDetailPage: () => Promise.reject(new Error('失败')) },
  })
  await new UpgradeController().openStore(page)
  await new UpgradeController().openStore(page)
  expect(shownToast(page)).toBe('应用商店打开失败，请稍后再试')
  expect(host.argsOf('openAppStoreDetailPage')).toHaveLength(2)
})

it('offers an optional version once a day, a forced one always', async () => {
  const controller = new UpgradeController()
  offer(optional)
  await controller.markShownToday()
  expect(await controller.shouldShow(wait)).toBe(false)
  expect(controller.noteLines).toEqual(['更快', '更稳', '更好看'])
  vi.setSystemTime(Date.now() + 24 * 3_600_000)
  expect(await controller.shouldShow(wait)).toBe(true)
  await controller.markShownToday()
  offer(forced)
  expect(await controller.shouldShow(wait)).toBe(true)
})
