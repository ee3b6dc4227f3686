import { beforeEach, expect, it, vi } from 'vitest'
import { Wallet } from '../../app/session/wallet'
import { usersOwn } from '../../platform/shared'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { priceText, type RechargeOptions, RechargeState } from './recharge_state'

const payments = [
  { id: 1, num: 60, pay_money: 600 },
  { id: 2, num: 300, pay_money: 3000 },
]
const balance = { dm_error: 0, gold_num: 5 }

beforeEach(() => {
  resetApp()
  logInAs()
})

async function open(options: RechargeOptions, services = {}) {
  const host = fakeHost(
    fakeServices({ PAYMENT_INFO: { dm_error: 0, payments }, PAYMENT_BALANCE: balance, ...services }),
  )
  const state = startState(new RechargeState(fakePage(), options))
  await vi.waitFor(() => expect(state.loadLevels.busy || usersOwn(Wallet).load.busy).toBe(false), 3000)
  return { host, state }
}

it.each([
  [1, '0.01'],
  [600, '6.0'],
  [648, '6.48'],
  [1998, '19.98'],
  [64800, '648.0'],
])('shows %i fen as %s', (fen, text) => expect(priceText(fen)).toBe(text))

it('sells nothing that was not chosen', async () => {
  const { host, state } = await open({ asSheet: true })
  state.confirm()
  expect(shownToast(state.context)).toBe('请选择充值钻石数~')
  expect(host.paramsOf('PAYMENT_CREATE')).toEqual([])
  state.selectLevel(state.levels?.[1] as never)
  state.confirm()
  await vi.waitFor(() =>
    expect(host.paramsOf('PAYMENT_CREATE')).toMatchObject([{ charge_id: 2, manner: 'weixin' }]),
  )
})

it('says why there is nothing to choose, and loads it when asked again', async () => {
  const { host, state } = await open({ asSheet: false }, { PAYMENT_INFO: null })
  expect([state.levels, state.failure?.text]).toEqual([null, '网络请求失败，请稍后再试'])
  host.answer(fakeServices({ PAYMENT_INFO: { dm_error: 0, payments } }))
  await state.loadLevels()
  expect([state.levels?.length, state.failure]).toEqual([2, null])
})

it('sells the bundle, and closes when it was bought', async () => {
  const onDone = vi.fn()
  const { host, state } = await open(
    { asSheet: true, suid: 2001, onDone },
    { PAYMENT_CREATE: { dm_error: 0 } },
  )
  expect(host.paramsOf('PAYMENT_INFO')).toEqual([{ kind: 10 }])
  host.answer({ 'kadu.base.bridge': { wxPay: { result: true } } })
  state.selectLevel(state.levels?.[0] as never)
  state.confirm()
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledWith(5))
  expect(state.context.mounted).toBe(false)
})

it('asks again for a balance that did not come', async () => {
  const { host, state } = await open({ asSheet: false }, { PAYMENT_BALANCE: null })
  expect([state.balance, state.isBalanceMissing]).toEqual([null, true])
  host.answer(fakeServices({ PAYMENT_BALANCE: balance }))
  state.loadBalance()
  await vi.waitFor(() => expect([state.balance, state.isBalanceMissing]).toEqual([5, false]))
})
