import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { RefreshEvent } from '../../base/events'
import { UNKNOWN_OUTCOME } from '../../channels/pay_channel'
import { newRecord } from '../../models/record'
import { PayMethod, RechargeLevel } from '../../net/money/payment_net_manager'
import { type Deferred, deferred } from '../../platform/deferred'
import type { HostFacts } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { endUsersOwn, shared, usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { Payments } from './payments'
import { Wallet } from './wallet'

const level = newRecord(RechargeLevel, { id: 3, num: 60, pay_money: 600, product_id: 'd60' })
const order = {
  dm_error: 0,
  order: 'A1',
  sign: 'secret',
  data: 'secret',
  timestamp: 5,
  prepayid: 'secret id',
}
const { wechat, alipay, apple } = PayMethod

let host: FakeHost
const start = (platform: HostFacts['platform'] = 'android') => {
  const kit = () => said.promise
  host = fakeHost(
    fakeServices({ PAYMENT_CREATE: order, PAYMENT_BALANCE: () => ({ dm_error: 0, gold_num: gold }) }),
    { platform },
  )
  host.answer({ 'kadu.base.bridge': { wxPay: kit, aliPay: kit }, 'kadu.pay.bridge': { createApplePay: kit } })
}
/** What the host's kits say, when they say it. */
let said: Deferred<unknown>
let gold: number
const onPaid = vi.fn()
const pay = (method: PayMethod = wechat, { context = fakePage(), suid = null as number | null } = {}) =>
  usersOwn(Payments).pay(context, { level, method, suid, onPaid })
/** In the dialog on top. */
const agree = ({ navigator: { top } }: PageContext) => {
  const dialog = top?.options.build(top) as { props: { options: { onConfirm: () => void } } }
  dialog.props.options.onConfirm()
  top?.close()
}
const tick = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  said = deferred()
  gold = 5
  onPaid.mockClear()
  start()
})
afterEach(() => vi.useRealTimers())

it.each([
  ['WeChat', wechat, { result: true }, '充值成功'],
  ['WeChat, as a text', wechat, '{"result":true}', '充值成功'],
  ['WeChat, cancelled', wechat, { result: false }, '充值失败'],
  ['WeChat, cancelled without a word', wechat, null, '充值失败'],
  ['Alipay', alipay, { result: true }, '充值成功'],
  ['Alipay, with nonsense', alipay, '<html>', UNKNOWN_OUTCOME],
  ['the store', apple, { dm_error: 0 }, '充值成功'],
  ['the store, cancelled', apple, { dm_error: 2, error_msg: '已取消支付' }, '已取消支付'],
  ['the store, without an answer', apple, null, UNKNOWN_OUTCOME],
])('tells what became of a payment by %s', async (_, method, answer, told) => {
  const isPaid = told === '充值成功'
  const kits = ['createApplePay', 'wxPay', 'aliPay']
  const refreshed = vi.fn()
  const stop = AppEventBus.on(RefreshEvent, refreshed)
  start(method === apple ? 'ios' : 'android')
  await usersOwn(Wallet).load()
  const paying = pay(method)
  await tick()
  expect(shared(LoadingOverlay).showing).toBe(true)
  expect(kits.filter(kit => host.argsOf(kit).length > 0)).toEqual([kits[method]])
  // The platform books it a moment later.
  if (isPaid) setTimeout(() => (gold = 65), 500)
  said.resolve(answer)
  await vi.advanceTimersByTimeAsync(5000)
  await paying
  stop()
  expect(host.toasts()).toEqual([told])
  expect([refreshed, onPaid].map(({ mock }) => mock.calls.length)).toEqual(isPaid ? [1, 1] : [0, 0])
  expect(usersOwn(Wallet).gold).toBe(isPaid ? 65 : 5)
  const types = host.paramsOf('PAYMENT_BALANCE').map(params => (params as { type: number }).type)
  if (isPaid) expect(types.includes(1)).toBe(method === apple)
  expect(shared(LoadingOverlay).showing).toBe(false)
  expect(JSON.stringify(host.calls.filter(({ channel }) => channel === 'norta_log'))).not.toContain('secret')
})

describe('a payment of which the host does not say what became', () => {
  /** What the service of close friends says of 2001. */
  let status: number | null
  const load = async (balance: number) => {
    gold = balance
    await usersOwn(Wallet).load()
    await tick()
  }
  const payWithoutWord = async (suid: number | null = null) => {
    const paying = pay(wechat, { suid })
    await tick()
    await vi.advanceTimersByTimeAsync(5000)
    await paying
  }

  beforeEach(async () => {
    status = 0
    const loseAnswer = () => {
      throw new Error('no network')
    }
    host.answer({ 'kadu.base.bridge': { wxPay: loseAnswer } })
    host.answer(
      fakeServices({
        PAYMENT_CREATE: order,
        PAYMENT_BALANCE: () => ({ dm_error: gold < 0 ? 1 : 0, gold_num: gold }),
        BUSI_PVTFRIEND_RELATION: () => status !== null && { dm_error: 0, data: [{ uid: 1001, status }] },
      }),
    )
    await load(5)
  })

  it('was made when its diamonds come at once', async () => {
    setTimeout(() => (gold = 65), 500)
    await payWithoutWord()
    expect([host.toasts(), onPaid.mock.calls.length]).toEqual([['充值成功'], 1])
  })

  it('stays open until a balance shows its own amount, whatever else comes and goes', async () => {
    gold = -1
    await payWithoutWord()
    expect(host.toasts()).toEqual([UNKNOWN_OUTCOME])
    await load(15)
    usersOwn(Wallet).pay(8)(7)
    await load(7)
    expect(onPaid).not.toHaveBeenCalled()
    const context = fakePage()
    void pay(wechat, { context })
    await tick()
    agree(context)
    await vi.advanceTimersByTimeAsync(5000)
    const settle = usersOwn(Wallet).pay(2)
    await load(7)
    settle(125)
    await load(125)
    expect([host.toasts().at(-1), onPaid.mock.calls.length]).toEqual(['充值成功', 2])
    await load(185)
    expect(onPaid).toHaveBeenCalledTimes(2)
  })

  it('is not proven by the diamonds of another one that was paid', async () => {
    await payWithoutWord()
    host.answer({ 'kadu.base.bridge': { wxPay: { result: true } } })
    const context = fakePage()
    const paying = pay(wechat, { context })
    await tick()
    agree(context)
    await paying
    expect(onPaid).toHaveBeenCalledTimes(1)
    await load(65)
    expect(onPaid).toHaveBeenCalledTimes(1)
    await load(125)
    expect(onPaid).toHaveBeenCalledTimes(2)
  })

  it('opens a tier when its service says so, not when diamonds come', async () => {
    await payWithoutWord(2001)
    status = null
    await load(65)
    expect(onPaid).not.toHaveBeenCalled()
    status = 1
    await load(65)
    expect([host.toasts().at(-1), onPaid.mock.calls.length]).toEqual(['充值成功', 1])
  })

  it('is told once when its sheet closes by that', async () => {
    status = 1
    const context = fakePage()
    onPaid.mockImplementationOnce(() => context.route.close())
    const paying = pay(wechat, { context, suid: 2001 })
    await vi.advanceTimersByTimeAsync(5000)
    await paying
    expect(host.toasts()).toEqual(['充值成功'])
  })
})

it('pays nothing for an order that is refused, or that the user has turned away from', async () => {
  host.answer(fakeServices({ PAYMENT_CREATE: { dm_error: 9, error_msg: '今日充值已达上限' } }))
  await pay()
  expect(host.toasts()).toEqual(['今日充值已达上限'])
  const created = deferred<object>()
  host.answer(fakeServices({ PAYMENT_CREATE: () => created.promise }))
  const context = fakePage()
  const paying = pay(wechat, { context })
  context.route.close()
  await paying
  created.resolve(order)
  await tick()
  expect(host.argsOf('wxPay')).toEqual([])
})

it('orders once for a double tap, and asks before it pays beside a payment without an outcome', async () => {
  const context = fakePage()
  const paying = pay(wechat, { context })
  void pay(wechat, { context })
  await tick()
  expect(host.paramsOf('PAYMENT_CREATE')).toHaveLength(1)
  expect(host.argsOf('wxPay')).toMatchObject([{ order: 'A1', prepayid: 'secret id', timestamp: '5' }])
  context.navigator.back()
  await paying
  expect(host.toasts()).toEqual(['支付结果确认中，请稍后查看'])

  const again = pay(wechat, { context })
  await tick()
  expect(context.navigator.canPop).toBe(true)
  context.navigator.top?.close()
  await again
  expect(host.paramsOf('PAYMENT_CREATE')).toHaveLength(1)
  said.resolve({ result: true })
  await tick()
  expect(host.toasts().at(-1)).toBe('充值成功')
  expect(onPaid).toHaveBeenCalledTimes(1)
  await pay(wechat, { context })
  expect(host.paramsOf('PAYMENT_CREATE')).toHaveLength(2)
})

it('says nothing to the next user, and leaves nothing over the app', async () => {
  const context = fakePage()
  const paying = pay(apple, { context })
  await tick()
  endUsersOwn()
  context.navigator.resetTo(fakePage().route)
  said.resolve({ dm_error: 0 })
  await paying
  expect(host.toasts()).toEqual([])
  expect(onPaid).not.toHaveBeenCalled()
  expect(shared(LoadingOverlay).showing).toBe(false)
})

it('names the broadcaster whose close friend the user becomes', async () => {
  said.resolve({ result: true, dm_error: 0 })
  await pay(alipay, { suid: 2001 })
  await pay(apple, { suid: 2001 })
  await pay(apple)
  expect(host.paramsOf('PAYMENT_CREATE')).toEqual([
    { channel: 0, charge_id: 3, manner: 'alipay', kind: 10, suid: 2001, type: 2 },
  ])
  const bought = { productId: 'd60', rechargeId: 3, money: 600 }
  expect(host.argsOf('createApplePay')).toEqual([
    { ...bought, kind: 9, suid: 2001, type: 2 },
    { ...bought, kind: 0 },
  ])
})
