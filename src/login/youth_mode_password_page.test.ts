import { beforeEach, expect, it, vi } from 'vitest'
import { YouthModeManager } from '../app/session/youth_mode_manager'
import { shared } from '../platform/shared'
import { fakeHost } from '../testing/fake_host'
import { fakePage, fakePages, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { YouthModePasswordPageState } from './youth_mode_password_page'

let manager: YouthModeManager

beforeEach(() => {
  resetApp()
  fakeHost()
  fakePages('youthPassword')
  manager = shared(YouthModeManager)
})

const open = (props: { turnOff: boolean; firstPassword?: string }) =>
  startState(new YouthModePasswordPageState(fakePage('/password'), props))

/** Types sign by sign, as a person does, and waits for what follows. */
async function type(page: YouthModePasswordPageState, code: string) {
  for (let length = 1; length <= code.length; length++) page.changeCode(code.slice(0, length))
  while (page.onCodeChanged.busy && page.context.navigator.stack.length === 1) {
    await new Promise(resolve => setTimeout(resolve))
  }
}

const names = (page: YouthModePasswordPageState) => page.context.navigator.stack.map(route => route.name)

it('asks for a new password twice, and anew for who comes back', async () => {
  const page = open({ turnOff: false })
  await type(page, '123')
  expect(names(page)).toHaveLength(1)
  await type(page, '1234')
  expect(names(page)).toHaveLength(2)
  page.context.navigator.back()
  await expect.poll(() => page.code).toBe('')
  expect(manager.enabled).toBe(false)
})

it('switches the mode on with the same password only', async () => {
  const page = open({ turnOff: false, firstPassword: '1234' })
  await type(page, '1235')
  expect([manager.enabled, page.code, names(page)]).toEqual([false, '1235', ['/password']])
  await type(page, '1234')
  expect([manager.enabled, names(page)]).toEqual([true, ['/young']])
})

it('says when the phone has no room to keep the change', async () => {
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError')
  })
  const page = open({ turnOff: false, firstPassword: '1234' })
  await type(page, '1234')
  await expect.poll(() => names(page)).toEqual(['/young', undefined])
  vi.restoreAllMocks()
})

it('switches the mode off with its password only', async () => {
  logInAs()
  await manager.enable('1234')
  const page = open({ turnOff: true })
  await type(page, '0000')
  expect([manager.enabled, page.code, names(page)]).toEqual([true, '0000', ['/password']])
  await type(page, '1234')
  expect([manager.enabled, names(page)]).toEqual([false, ['/main']])
})

it('leads to the login page where the stored user could not be read', async () => {
  await manager.enable('1234')
  const page = open({ turnOff: true })
  await type(page, '1234')
  expect(names(page)).toEqual(['/login'])
})
