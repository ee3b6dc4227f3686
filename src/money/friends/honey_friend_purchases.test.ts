import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Payments } from '../../app/session/payments'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { UNKNOWN_OUTCOME } from '../../channels/pay_channel'
import { newRecord } from '../../models/record'
import { PayMethod, RechargeLevel } from '../../net/money/payment_net_manager'
import type { PageContext } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { waitOut } from '../../testing/wait_out'
import { HoneyFriendPurchases } from './honey_friend_purchases'

const MONTH = 2_592_000

let host: FakeHost
let page: PageContext
/** Until when the platform has booked the tier of 2003. */
let until: number
/** What becomes of a purchase: it may be booked at once or not, and its answer may get lost. */
let purchase: () => object | null
const bought = vi.fn()
let stop: () => void

const book = () => {
  until += MONTH
  return { dm_error: 0, expire_time: until }
}
const buy = () => usersOwn(HoneyFriendPurchases).buy(page, 2003, 1)
const sent = () => host.paramsOf('BUSI_PVTFRIEND_BUY').length

beforeEach(() => {
  resetApp()
  logInAs()
  fakePages('recharge')
  until = 1000
  purchase = book
  bought.mockClear()
  stop = AppEventBus.on(HoneyFriendBoughtEvent, bought)
  page = fakePage()
  host = fakeHost(
    fakeServices({
      PAYMENT_BALANCE: { dm_error: 0, gold_num: 5 },
      BUSI_PVTFRIEND_FOLLOW_LIST: () => ({ dm_error: 0, data: [{ uid: 2003, expire_time: until }] }),
      BUSI_PVTFRIEND_BUY: () => purchase(),
    }),
  )
})
afterEach(() => stop())

it('buys once, however often that is tapped, and tells every page', async () => {
  await Promise.all([buy(), buy()])
  expect(host.paramsOf('BUSI_PVTFRIEND_BUY')).toEqual([{ receiver: 2003, typ: 1 }])
  expect(bought.mock.calls).toEqual([[new HoneyFriendBoughtEvent(2003, 1000 + MONTH)]])
  expect(host.toasts()).toEqual(['充值成功'])
})

it('leads to the recharge for want of diamonds', async () => {
  purchase = () => ({ dm_error: 3004, error_msg: '钻石不足' })
  await buy()
  expect([host.toasts(), page.navigator.top?.name, bought.mock.calls]).toEqual([['钻石不足'], 'recharge', []])
})

it('sees in the list what an answer that got lost has not told', async () => {
  purchase = () => book() && null
  await buy()
  expect([host.toasts(), bought.mock.calls.length]).toEqual([['充值成功'], 1])
  // The platform books it a moment after it has given up.
  purchase = () => {
    setTimeout(book, 3000)
    return null
  }
  await waitOut(buy)
  expect([host.toasts(), bought.mock.calls.length]).toEqual([['充值成功', '充值成功'], 2])
})

it('does not call a purchase failed while nobody knows', async () => {
  purchase = () => {
    host.answer(fakeServices({}))
    return null
  }
  await waitOut(buy)
  expect(host.toasts()).toEqual([UNKNOWN_OUTCOME])
})

it('does not sell what a first charge has opened whose outcome the host has not told', async () => {
  until = Math.round(Date.now() / 1000) + MONTH
  const level = newRecord(RechargeLevel, { id: 3, num: 600 })
  const onPaid = vi.fn()
  void usersOwn(Payments).pay(page, { level, method: PayMethod.apple, suid: 2003, onPaid })
  await buy()
  expect([sent(), host.toasts(), onPaid.mock.calls.length]).toEqual([0, ['充值成功'], 1])
})

it('does not pay again for what was booked only later', async () => {
  purchase = () => null
  await waitOut(buy)
  expect([host.toasts(), bought.mock.calls]).toEqual([['网络请求失败，请稍后再试'], []])
  purchase = () => ({ dm_error: 7, error_msg: '服务繁忙' })
  await buy()
  purchase = book
  book()
  await buy()
  expect([sent(), host.toasts().slice(1), bought.mock.calls.length]).toEqual([2, ['服务繁忙', '充值成功'], 1])
  await buy()
  expect([sent(), until]).toEqual([3, 1000 + 2 * MONTH])
})

it('extends what a first charge has opened since a purchase got lost', async () => {
  purchase = () => null
  await waitOut(buy)
  book()
  AppEventBus.fire(new HoneyFriendBoughtEvent(2003))
  purchase = book
  await buy()
  expect([sent(), until]).toEqual([2, 1000 + 2 * MONTH])
})

it('sells to somebody who has no tier yet, and whom the list refuses; but not after a purchase without an answer', async () => {
  host.answer(fakeServices({ BUSI_PVTFRIEND_FOLLOW_LIST: { dm_error: 404, error_msg: '没有记录' } }))
  await waitOut(buy)
  await buy()
  expect([sent(), host.toasts()]).toEqual([1, [UNKNOWN_OUTCOME, '没有记录']])
})

it('buys nothing without a network', async () => {
  host.answer(fakeServices({}))
  await buy()
  expect([sent(), host.toasts()]).toEqual([0, ['网络请求失败，请稍后再试']])
})
