import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AnchorApplyStore } from '../../app/session/anchor_apply_store'
import { newRecord } from '../../models/record'
import { AnchorApplyInfo } from '../../net/anchor/anchor_apply_info'
import { deferred } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { AnchorApplyPhoneStepState } from './anchor_apply_phone_step_state'

const phone = '13800138000'
const services = {
  USER_PHONE_IS_BIND: { dm_error: 0, bind: true, phone },
  USER_ACCOUNT_SMS_SEND: { dm_error: 0, sms_id: 's' },
  USER_ACCOUNT_SMS_CHECK: { dm_error: 0 },
  RI_GMS_SUBMIT_ANCHOR: { dm_error: 0 },
}

let host: FakeHost

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  resetApp()
  logInAs()
  host = fakeHost(fakeServices(services))
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

async function open(onNext?: () => void) {
  const step = startState(new AnchorApplyPhoneStepState(fakePage(), onNext))
  await vi.advanceTimersByTimeAsync(50)
  return step
}

it('goes on with the proven phone, and asks for no second code when the application fails', async () => {
  const onNext = vi.fn()
  const step = await open(onNext)
  expect([step.phone, step.phoneLocked, step.canRequestCode]).toEqual([phone, true, true])
  await step.requestCode()
  expect(step.codeButtonLabel).toBe('获取验证码 (60s)')
  step.code = '123456'
  host.answer(fakeServices({ ...services, RI_GMS_SUBMIT_ANCHOR: null }))
  void step.submit()
  await vi.advanceTimersByTimeAsync(5000)
  expect([shownToast(step.context), onNext.mock.calls.length]).toEqual(['网络请求失败，请稍后再试', 0])
  host.answer(fakeServices(services))
  await step.submit()
  expect(onNext).toHaveBeenCalledTimes(1)
  expect(host.paramsOf('USER_ACCOUNT_SMS_CHECK')).toHaveLength(1)
  expect(host.paramsOf('RI_GMS_SUBMIT_ANCHOR').at(-1)).toEqual({ uid: 1001, mobile: phone, step: 1 })
  expect(usersOwn(AnchorApplyStore).record).toMatchObject({ mobile: phone, step: 1 })
})

it('hands in nothing in the name of the next user', async () => {
  const check = deferred<unknown>()
  host.answer(fakeServices({ ...services, USER_ACCOUNT_SMS_CHECK: () => check.promise }))
  const step = await open()
  step.code = '123456'
  void step.submit()
  await vi.advanceTimersByTimeAsync(0)
  logInAs(fakeUser({ id: 1002 }))
  check.resolve({ dm_error: 0 })
  await vi.advanceTimersByTimeAsync(0)
  expect(host.paramsOf('RI_GMS_SUBMIT_ANCHOR')).toEqual([])
})

it.each([
  ['an answer without a phone', { dm_error: 2013 }, false],
  ['no answer', null, true],
])('keeps the stored number after %s', async (_, answer, locked) => {
  host.answer(fakeServices({ ...services, USER_PHONE_IS_BIND: answer }))
  usersOwn(AnchorApplyStore).setRecord(newRecord(AnchorApplyInfo, { mobile: '13900000001' }))
  const step = await open()
  expect([step.phone, step.phoneLocked]).toEqual(['13900000001', locked])
})
