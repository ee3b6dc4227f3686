import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { pause } from '../../platform/deferred'
import type { HostFacts } from '../../platform/host/host_port'
import { shared, usersOwn } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { Wallet } from '../session/wallet'
import { AppContextHolder, CurrentTabHolder } from './app_context_holder'
import { handleWebHostCall } from './web_page'

const offer = { product_id: 'd60', id: 1, pay_money: 600, kind: 4 }
const INCOMPLETE = { dm_error: -1, error_msg: '充值信息有误，请重新选择' }
const sell = async (platform: HostFacts['platform'], answer: unknown, ...offers: unknown[]) => {
  const host = fakeHost({ 'kadu.pay.bridge': { createApplePay: answer } }, { platform })
  usersOwn(Wallet)
  for (const one of offers) handleWebHostCall('Payment', one)
  await pause(10)
  return host
}

beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  resetApp()
  logInAs()
  shared(AppContextHolder).hold(fakePage(), new CurrentTabHolder())
})

afterEach(() => vi.useRealTimers())

it('lets an Android host sell what a page offers, as a map or as a text, once for a double tap', async () => {
  const host = await sell('android', null, {}, null, 'nonsense')
  host.answer({ 'kadu.base.bridge': { createAndroidPay: () => new Promise(() => {}) } })
  handleWebHostCall('Payment', offer)
  handleWebHostCall('Payment', offer)
  await vi.advanceTimersByTimeAsync(1000)
  handleWebHostCall('Payment', JSON.stringify(offer))
  await pause(10)
  const sold = { rechargeId: 1, money: 600, kind: 4 }
  expect(host.argsOf('createAndroidPay')).toEqual([sold, sold])
})

it.each([
  ['paid', { dm_error: 0, error_msg: 'ok', more: 1 }, offer, [{ dm_error: 0, error_msg: 'ok', more: 1 }]],
  ['without an answer', null, offer, []],
  ['incomplete', null, { id: 1 }, [INCOMPLETE]],
  ['without a word of it', null, { goods: 7 }, [INCOMPLETE]],
  ['empty', null, {}, []],
])('tells the page of an iPhone of a payment: %s', async (_, answer, offered, told) => {
  const host = await sell('ios', answer, offered, offered)
  expect(host.argsOf('sendJSMap')).toEqual(told.map(message => ({ ...message, type: 'paySuccess' })))
  const sales = 'product_id' in offered ? 1 : 0
  expect(host.argsOf('createApplePay')).toHaveLength(sales)
  // The wallet looks for what was paid.
  expect(host.paramsOf('PAYMENT_BALANCE')).toHaveLength(sales)
  expect(host.argsOf('removePayLoading')).toHaveLength(host.argsOf('showPayLoading').length)
})
