/*
 * Checks both ways to delete an account, with a code from the bound phone and without one, against
 * a fake host that answers as each test tells it. The tests drive the page states directly,
 * without rendering, and look at toasts, the navigator, the session and the parameters that
 * reached the host. Time is faked, so it passes only when a test advances it, by settle or by a
 * longer step.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { UserManager } from '../../../app/session/user_manager'
import { shared } from '../../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../../testing/fake_page'
import { fakeUser, logInAs } from '../../../testing/fake_user'
import { resetApp } from '../../../testing/reset_app'
import { AccountDeletionNoticePageState } from './account_deletion_notice_page_state'
import { AccountDeletionVerifyPageState } from './account_deletion_verify_page_state'

const phone = '13800138000'

let host: FakeHost

const settle = () => vi.advanceTimersByTimeAsync(50)
const services = (answers: object) => host.answer(fakeServices(answers as Record<string, unknown>))
const isLoggedIn = () => shared(UserManager).hasPositiveUid()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
  logInAs()
  host = fakeHost()
  // The flows open these two: the code page from the notice, and the login page once the session
  // is over.
  fakePages('verifyDeletion', '/login')
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

// Only a binding with a number leads to verifyDeletion. An empty number and the error 2013 both
// end in the confirm dialog, whose route has no name, hence undefined.
it.each([
  ['with a phone', { dm_error: 0, bind: true, phone }, 'verifyDeletion'],
  ['with a number that is missing', { dm_error: 0, bind: true, phone: '' }, undefined],
  ['without one', { dm_error: 2013 }, undefined],
])('asks an account %s once more, and closes for whoever turns back', async (_, status, name) => {
  services({ USER_PHONE_IS_BIND: status })
  const page = startState(new AccountDeletionNoticePageState(fakePage()))
  await page.proceed()
  // The first proceed stopped at the missing acknowledgement, before it asked the service.
  expect(host.paramsOf('USER_PHONE_IS_BIND')).toEqual([])
  page.toggleAcknowledged()
  await page.proceed()
  const { stack, top } = page.context.navigator
  // The stack holds the notice and what was opened over it. proceed is no longer busy although
  // that second route is still open, because it does not wait for the visit to end.
  expect([stack.length, top?.name, page.proceed.busy]).toEqual([2, name, false])
  top?.close()
  await settle()
  expect(page.context.mounted).toBe(false)
})

it('deletes an account without a phone, or says why not', async () => {
  services({ USER_ACCOUNT_APPLY_WRITTENOFF: { dm_error: 8, error_msg: '还有未提现的收入' } })
  const page = startState(new AccountDeletionNoticePageState(fakePage()))
  await page.applyWithoutCode()
  expect([shownToast(page.context), isLoggedIn(), page.applyWithoutCode.busy]).toEqual([
    '还有未提现的收入',
    true,
    false,
  ])
  services({ USER_ACCOUNT_APPLY_WRITTENOFF: { dm_error: 0 } })
  await page.applyWithoutCode()
  expect(host.paramsOf('USER_ACCOUNT_APPLY_WRITTENOFF').at(-1)).toEqual({})
  expect([isLoggedIn(), page.context.navigator.top?.name]).toEqual([false, '/login'])
})

it('ends the session as well when the answer got lost, but not when the application did', async () => {
  const page = startState(new AccountDeletionNoticePageState(fakePage()))
  // The application gets no usable answer here, so the account status asked for next decides: with
  // 1 the session stays and the user reads a network error, with 2 it ends.
  services({ USER_ACCOUNT_APPLY_WRITTENOFF: '', USER_ACCOUNT_USER_STATUS: { dm_error: 0, status: 1 } })
  // Started without await, because the clock has to be advanced while it runs.
  void page.applyWithoutCode()
  await vi.advanceTimersByTimeAsync(5000)
  expect([shownToast(page.context), isLoggedIn()]).toEqual(['网络请求失败，请稍后再试', true])
  services({ USER_ACCOUNT_APPLY_WRITTENOFF: '', USER_ACCOUNT_USER_STATUS: { dm_error: 0, status: 2 } })
  await page.applyWithoutCode()
  expect(isLoggedIn()).toBe(false)
})

it('knows that without an id no code was sent', async () => {
  services({ USER_ACCOUNT_SEND_CODE: { dm_error: 0 } })
  const page = startState(new AccountDeletionVerifyPageState(fakePage(), phone))
  await page.requestCode()
  // The reply is accepted but has no sms_id, so it does not count as a sent code and another can
  // be requested at once.
  expect([page.canRequestCode, page.sentCount]).toEqual([true, 0])
  page.end()
})

it('ends the session with the code from the phone, also for a user who has gone back, but no other one', async () => {
  services({
    USER_ACCOUNT_SEND_CODE: { dm_error: 0, sms_id: 's' },
    USER_ACCOUNT_APPLY_WRITTENOFF: { dm_error: 0 },
  })
  /** Leaves the page while the service still thinks. */
  const applyAndLeave = async () => {
    const page = startState(new AccountDeletionVerifyPageState(fakePage(), phone))
    page.code = '12345'
    // Five digits do not fit the form, so this submit sends nothing; the six typed below do.
    await page.submit()
    expect(host.paramsOf('USER_ACCOUNT_APPLY_WRITTENOFF')).toEqual([])
    await page.requestCode()
    page.code = '123456'
    void page.submit()
    page.end()
    page.context.route.close()
  }
  await applyAndLeave()
  await settle()
  expect(host.paramsOf('USER_ACCOUNT_APPLY_WRITTENOFF')).toEqual([{ code: '123456', sms_id: 's' }])
  expect(isLoggedIn()).toBe(false)
  // The recorded calls are cleared so that the check for no early application inside applyAndLeave
  // can hold in the second round too.
  host.calls.length = 0
  logInAs()
  await applyAndLeave()
  // User 1002 has logged in before the answer arrives, and the deletion of the first account must
  // not end this session.
  logInAs(fakeUser({ id: 1002 }))
  await settle()
  expect(isLoggedIn()).toBe(true)
})
