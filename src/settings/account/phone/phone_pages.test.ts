/*
 * Checks the states behind the pages for binding, changing and verifying a phone, along with the
 * account page that reflects them and the masking of numbers. Nothing is rendered: the tests
 * create states on fake pages, type by setting fields, and read toasts, the navigator and the
 * parameters that reached the fake host. The account and change states learn of a new phone
 * through the shared event bus. Time passes only when a test advances it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type FakeHost, fakeHost, fakeServices } from '../../../testing/fake_host'
import { fakePage, fakePages, shownToast, startState } from '../../../testing/fake_page'
import { logInAs } from '../../../testing/fake_user'
import { resetApp } from '../../../testing/reset_app'
import { AccountSecurityPageState } from '../account_security_page_state'
import { maskedDigits, maskedPhone } from './masked_phone'
import { PhoneBindPageState } from './phone_bind_page_state'
import { PhoneChangePageState } from './phone_change_page_state'
import { PhoneVerifyPageState } from './phone_verify_page_state'
import { SecurityVerifyPageState } from './security_verify_page_state'

const phone = '13800138000'
/**
 * An account whose phone may be changed; a can_update of 1 is what the account state turns into
 * mayChange.
 */
const bound = { dm_error: 0, bind: true, phone, can_update: 1, phone_status: 1 }

let host: FakeHost

const settle = () => vi.advanceTimersByTimeAsync(50)
const services = (answers: object) => host.answer(fakeServices(answers as Record<string, unknown>))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
  logInAs()
  host = fakeHost()
  fakePages('bindPhone', 'changePhone', 'verifyPhone', 'securityCheck')
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

// Without a token the request for a code carries action 1 and an empty token; with 't' it carries
// action 3 and that token.
it.each([
  [undefined, { action: 1, token: '' }],
  ['t', { action: 3, token: 't' }],
])('binds a phone, with the change token %s', async (changeToken, sent) => {
  services({ USER_ACCOUNT_SMS_SEND: { dm_error: 0, sms_id: 's' }, USER_ACCOUNT_SMS_CHECK: { dm_error: 0 } })
  const page = startState(new PhoneBindPageState(fakePage(), { changeToken }))
  page.phone = phone
  page.code = '123456'
  // No code has been requested yet, but any code that is not empty fits this form, so the check is
  // sent all the same, with the sms_id null that is expected first below.
  await page.submit()
  await page.requestCode()
  expect([page.secondsLeft, page.codeButtonLabel]).toEqual([59, '(59s)'])
  await page.submit()
  // The number travels with 86 in front, so 13800138000 is sent as 8613800138000.
  expect(host.paramsOf('USER_ACCOUNT_SMS_SEND')).toEqual([{ phone: `86${phone}`, region: 'cn', ...sent }])
  expect(host.paramsOf('USER_ACCOUNT_SMS_CHECK')).toMatchObject([{ sms_id: null }, { sms_id: 's' }])
  expect(page.context.mounted).toBe(false)
})

it('has bound a phone though the answer got lost', async () => {
  // Submits once while the check gets no answer; status is the reply to the question about the
  // binding that follows. Returns whether the page is still open, and its toast.
  const bind = async (status: unknown) => {
    services({ USER_ACCOUNT_SMS_CHECK: null, USER_PHONE_IS_BIND: status })
    const page = startState(new PhoneBindPageState(fakePage(), {}))
    Object.assign(page, { phone, code: '123456' })
    void page.submit()
    await vi.advanceTimersByTimeAsync(5000)
    return [page.context.mounted, shownToast(page.context)]
  }
  // The error 2013 means that nothing is bound, so the lost answer counts as a failure. With the
  // typed number bound, the page closes without a toast.
  expect(await bind({ dm_error: 2013 })).toEqual([true, '网络请求失败，请稍后再试'])
  expect(await bind(bound)).toEqual([false, undefined])
})

it('leads back to the account page when a phone was changed, which shows it, also by a late answer', async () => {
  services({
    USER_PHONE_IS_BIND: bound,
    USER_ACCOUNT_SMS_SEND: { dm_error: 0, sms_id: 's' },
    USER_ACCOUNT_SMS_CHECK: { dm_error: 0, token: 't' },
  })
  const account = startState(new AccountSecurityPageState(fakePage()))
  await settle()
  expect(account.phoneStatus?.phone).toBe(phone)
  // Each state sits on a fake page of its own, so closing one cannot take another with it.
  const change = startState(new PhoneChangePageState(fakePage(), { phone, mayChange: true }))
  const verify = startState(new PhoneVerifyPageState(fakePage(), phone))
  await verify.submit()
  expect(host.paramsOf('USER_ACCOUNT_SMS_CHECK')).toEqual([])
  await verify.requestCode()
  verify.code = '123456'
  await verify.submit()
  expect(verify.context.navigator.top?.name).toBe('bindPhone')
  // What has been used stays nowhere.
  expect(verify.code).toBe('')
  const bind = startState(new PhoneBindPageState(fakePage(), { changeToken: 't' }))
  bind.phone = '13900000001'
  bind.code = '123456'
  services({
    USER_PHONE_IS_BIND: { ...bound, phone: '13900000001', can_update: 0 },
    USER_ACCOUNT_SMS_CHECK: { dm_error: 0 },
  })
  const checked = bind.submit()
  // The page ends while its submission is still running; the binding has to take effect and reach
  // the other pages nonetheless.
  bind.end()
  await checked
  await settle()
  // Nothing has asked for a reload in between, so the new number came with PhoneBoundEvent.
  expect(account.phoneStatus?.phone).toBe('13900000001')
  expect([change, verify].map(({ context }) => context.mounted)).toEqual([false, false])
  account.openPhoneRow()
  // The event set bind to true, so the row leads to changing the phone and not to binding one.
  expect(account.context.navigator.top?.name).toBe('changePhone')
})

it('keeps what it knows of the account when the service fails, and asks again', async () => {
  const account = startState(new AccountSecurityPageState(fakePage()))
  // No answers have been set up, so the load begun by the start fails and leaves the status null.
  await settle()
  expect([account.phoneStatus, account.failed, shownToast(account.context)]).toEqual([
    null,
    true,
    '网络似乎开小差了~',
  ])
  // Nothing bound is an answer.
  services({ USER_PHONE_IS_BIND: { dm_error: 2013 } })
  await account.loadSecurityInfo()
  expect([account.phoneStatus?.bind, account.failed]).toEqual([false, false])
  services({ USER_PHONE_IS_BIND: { dm_error: 5, error_msg: '服务繁忙' } })
  await account.loadSecurityInfo()
  // The refusal with error 5 is shown as a toast, and bind is still the false from the reply
  // before it.
  expect([account.phoneStatus?.bind, shownToast(account.context)]).toEqual([false, '服务繁忙'])
})

it('says when a phone cannot be changed yet', () => {
  const page = startState(new PhoneChangePageState(fakePage(), { phone, mayChange: false }))
  page.startChange()
  expect(shownToast(page.context)).toBe('每30个自然日只能更换一次手机号')
  // The one route is the page itself, so nothing was opened.
  expect(page.context.navigator.stack).toHaveLength(1)
})

it('passes the check of a live room with any phone at hand', async () => {
  services({
    KADU_SMS_SEND_MSG: { dm_error: 0, request_id: 'r' },
    KADU_SMS_CHECK_CODE: { dm_error: 7, error_msg: '验证码错误' },
  })
  const page = startState(new SecurityVerifyPageState(fakePage()))
  // Eleven digits, but with a 2 in front: for this form the right length is not enough.
  page.phone = '23800138000'
  await page.requestCode()
  expect(shownToast(page.context)).toBe('请输入有效的手机号码')
  page.phone = phone
  await page.requestCode()
  // A single digit is enough to be submitted here, and the service is the one to refuse it.
  page.code = '1'
  await page.submit()
  expect([page.verifyFailed, shownToast(page.context), page.context.mounted]).toEqual([
    true,
    '验证码错误',
    true,
  ])
  // Sending would now be answered without a request_id, but no code is requested again, so the
  // check still carries the 'r' from before.
  services({ KADU_SMS_SEND_MSG: { dm_error: 0 }, KADU_SMS_CHECK_CODE: { dm_error: 0 } })
  await page.submit()
  expect(host.paramsOf('KADU_SMS_CHECK_CODE').at(-1)).toEqual({
    userId: 1001,
    requestId: 'r',
    phone: `86${phone}`,
    code: '1',
  })
  expect(page.context.mounted).toBe(false)
})

// Eleven digits keep the first three and the last two around six stars, so 13812345678 becomes
// 138******78. Ten digits or none come back unchanged, and without the prefix.
it.each([
  ['13812345678', '138******78', '+86  138******78'],
  ['1381234567', '1381234567', '1381234567'],
  ['', '', ''],
])('shows %j as %j', (number, digits, whole) => {
  expect([maskedDigits(number), maskedPhone(number)]).toEqual([digits, whole])
})
