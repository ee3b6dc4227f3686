import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { settingsStore } from '../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { LoginBindPhoneController } from './login_bind_phone_controller'
import type { PhoneLoginController } from './phone_login_controller'
import { SmsLoginController } from './sms_login_controller'

const fails = () => {
  throw new Error('失败')
}

let host: FakeHost
let panel: PhoneLoginController

function open(create: typeof SmsLoginController | typeof LoginBindPhoneController, services: object) {
  host = fakeHost(fakeServices({ USER_INFO: { dm_error: 0, user: { id: 1001 } }, ...services }))
  panel = startState(new create(fakePage('/login')))
  panel.phone = '13800138000'
}

const toast = () => shownToast(panel.context)
const home = () => panel.context.navigator.top?.name === '/main'

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
})
afterEach(() => {
  panel.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('asking for a login code', () => {
  it.each([
    ['an accepted request', { dm_error: 0, request_id: 'r' }, '验证码已发送', 60],
    ['a refused one', { dm_error: 9, error_msg: '请求太频繁' }, '请求太频繁', 0],
    ['a refused one without words', { dm_error: 9 }, '网络请求失败，请稍后再试', 0],
    ['an empty answer', {}, '获取验证码失败', 0],
    ['a failing call', fails, '获取验证码失败', 0],
  ])('tells the outcome of %s', async (_, answer, message, secondsLeft) => {
    open(SmsLoginController, { USER_ACCOUNT_PHONECODE: answer })
    await panel.requestCode()
    expect(toast()).toBe(message)
    expect(panel.secondsLeft).toBe(secondsLeft)
  })
})

describe('logging in by code', () => {
  const session = { dm_error: 0, uid: 1001, session: 's' }

  it('sends what the code request gave, once for two taps, and goes home', async () => {
    open(SmsLoginController, {
      USER_ACCOUNT_PHONECODE: { dm_error: 0, request_id: 'r' },
      USER_ACCOUNT_PHONELOGIN: session,
    })
    await panel.requestCode()
    panel.code = '123456'
    await Promise.all([panel.submit(), panel.submit()])
    expect(host.paramsOf('USER_ACCOUNT_PHONELOGIN')).toEqual([
      { request_id: 'r', phone: '8613800138000', code: '123456' },
    ])
    expect(home()).toBe(true)
  })

  it.each([
    ['a wrong code', { dm_error: 5, error_msg: '验证码错误' }, '验证码错误'],
    ['a refusal without words', { dm_error: 5 }, '验证失败'],
    ['no answer', fails, '网络请求失败，请稍后再试'],
  ])('stays alive after %s, also without a code request', async (_, answer, message) => {
    open(SmsLoginController, { USER_ACCOUNT_PHONELOGIN: answer })
    const submission = panel.submit()
    await vi.advanceTimersByTimeAsync(500)
    await submission
    expect(host.paramsOf('USER_ACCOUNT_PHONELOGIN')[0]).toMatchObject({ request_id: null, code: '' })
    expect(toast()).toBe(message)
    expect(panel.submit.busy).toBe(false)
    expect(home()).toBe(false)
  })
})

describe('binding a phone', () => {
  it('binds with the checked code, and remembers it for the next start', async () => {
    open(LoginBindPhoneController, {
      USER_ACCOUNT_SMS_SEND: { dm_error: 0 },
      USER_ACCOUNT_SMS_CHECK: { dm_error: 0 },
    })
    logInAs()
    await panel.requestCode()
    panel.code = '123456'
    await panel.submit()
    expect(host.paramsOf('USER_ACCOUNT_SMS_CHECK')).toEqual([
      { phone: '8613800138000', sms_id: '', code: '123456' },
    ])
    expect(await settingsStore.getBool('bind_state_1001')).toBe(true)
    expect(home()).toBe(true)
  })

  it.each([
    [{ dm_error: 5, error_msg: '号码已被绑定' }, '号码已被绑定'],
    [fails, '网络请求失败，请稍后再试'],
  ])('says why it failed, and lives again', async (answer, message) => {
    open(LoginBindPhoneController, { USER_ACCOUNT_SMS_SEND: answer, USER_ACCOUNT_SMS_CHECK: answer })
    await panel.requestCode()
    expect([toast(), panel.canRequestCode]).toEqual([message, true])
    void panel.submit()
    await vi.advanceTimersByTimeAsync(answer === fails ? 5000 : 0)
    expect([toast(), panel.submit.busy, home()]).toEqual([message, false, false])
  })
})
