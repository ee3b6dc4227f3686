import { beforeEach, expect, it } from 'vitest'
import { type FakeHost, fakeHost } from '../../testing/fake_host'
import { resetApp } from '../../testing/reset_app'
import { OneKeyLoginManager, PreLoginStatus } from './one_key_login_manager'

const number = { code: 7000, phone: '138****1001', operator: 'CU' }
const jverify = (methods: Record<string, unknown>) => ({
  jverify: { setup: { code: 8000 }, checkVerifyEnable: { result: true }, preLogin: number, ...methods },
})

let host: FakeHost
let manager: OneKeyLoginManager

beforeEach(() => {
  resetApp()
  host = fakeHost(jverify({}))
  manager = new OneKeyLoginManager()
})

it('sets the kit up once and fetches the number', async () => {
  await Promise.all([manager.init('key', 'channel'), manager.init('key', 'channel')])
  expect(host.argsOf('setup')).toEqual([{ appKey: 'key', channel: 'channel', useIDFA: null, timeout: 5000 }])
  expect(host.argsOf('preLogin')).toEqual([{ timeOut: 5000 }])
  expect(manager).toMatchObject({
    available: true,
    phone: '138****1001',
    agreementTitle: '联通统⼀认证服务条款',
  })
})

it('needs no set-up where the kit runs already, and no number where that fails', async () => {
  host.answer(jverify({ isInitSuccess: { result: true } }))
  await manager.init('key', 'channel')
  expect(host.argsOf('setup')).toEqual([])
  expect(manager.available).toBe(true)

  host.answer(jverify({ isInitSuccess: null, setup: { code: 8001 } }))
  const other = new OneKeyLoginManager()
  await other.init('key', 'channel')
  expect([other.status, host.argsOf('preLogin').length]).toEqual([PreLoginStatus.preLoginfailed, 1])
  host.answer(jverify({}))
  expect(await other.preLogin()).toBe(true)
})

it.each([
  ['no number', { preLogin: { ...number, phone: '' } }, PreLoginStatus.preLoginfailed],
  ['a refusal', { preLogin: { code: 7001 } }, PreLoginStatus.preLoginfailed],
  ['no answer', { preLogin: null }, PreLoginStatus.preLoginfailed],
  ['no SIM card', { checkVerifyEnable: {} }, PreLoginStatus.verifyDisable],
])('is not available with %s', async (_, methods, status) => {
  host.answer(jverify(methods))
  expect(await manager.preLogin()).toBe(false)
  expect(manager.status).toBe(status)
})

it('runs one fetch at a time, and another one after a failure', async () => {
  host.answer(
    jverify({
      preLogin: () => {
        throw new Error('no kit')
      },
    }),
  )
  expect(await Promise.all([manager.preLogin(), manager.preLogin()])).toEqual([false, false])
  expect([host.argsOf('preLogin').length, manager.status]).toEqual([1, PreLoginStatus.preLoginfailed])
  host.answer(jverify({}))
  expect(await manager.preLogin()).toBe(true)
})
