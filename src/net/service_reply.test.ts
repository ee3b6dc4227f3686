import { beforeEach, expect, it, vi } from 'vitest'
import { makeToast } from '../channels/base_channel'
import { type Field, int, record } from '../models/record'
import { ReplyStatus, replyStatus } from '../models/reply_status'
import { Lifetime } from '../platform/lifetime'
import { type FakeHost, fakeHost } from '../testing/fake_host'
import { fakePage } from '../testing/fake_page'
import { resetApp } from '../testing/reset_app'
import { CertificationReply } from './account/certification_detail'
import { LoginNetManager } from './account/login_net_manager'
import { BaseBridge } from './base_bridge'
import { BagSendReply } from './gift/bag_gift_model'
import { HallLivesResponse } from './hall/hall_item'
import { LiveNetManager } from './live/live_net_manager'
import { BalanceReply } from './money/payment_net_manager'
import { askService, askUntilHeard, readReply } from './service_reply'

const Balance = record({ ...replyStatus, gold: int })
const FAILED = '网络请求失败，请稍后再试'
const fails = () => {
  throw new Error('no network')
}
const unanswered = { accepted: false, answered: false, text: FAILED }

let host: FakeHost
const answerWith = (ntHttpGet: unknown) =>
  host.answer({ 'kadu.base.bridge': { ntHttpGet, ntHttpPost: ntHttpGet } })

beforeEach(() => {
  resetApp()
  host = fakeHost()
  vi.spyOn(console, 'error').mockReturnValue()
})

it.each([
  ['a map', { dm_error: 0, gold: 5 }, { accepted: true, record: { gold: 5 } }],
  ['its JSON text', '{"dm_error":0,"gold":5}', { accepted: true, record: { gold: 5 } }],
  ['a refusal', { dm_error: 7, error_msg: '余额不足' }, { answered: true, code: 7, text: '余额不足' }],
  [
    'a refusal with an odd record',
    { dm_error: 7, error_msg: '余额不足', gold: '' },
    { code: 7, text: '余额不足' },
  ],
  ['a refusal without words', { dm_error: 7 }, { answered: true, message: '', text: FAILED }],
  ['no code', { gold: 5 }, { accepted: false, answered: true, code: -1 }],
  ['an odd record', { dm_error: 0, gold: 'many' }, unanswered],
  ['nothing', null, unanswered],
  ['an empty text', '', unanswered],
  ['a list', '[1]', unanswered],
  ['nonsense', '<html>502</html>', unanswered],
  ['a failing call', fails, unanswered],
])('reads %s, by GET and by POST', async (_, answer, expected) => {
  answerWith(answer)
  expect(await askService('get', 'PAYMENT_BALANCE', Balance)).toMatchObject(expected)
  expect(await askService('post', 'PAYMENT_BALANCE', Balance)).toMatchObject(expected)
})

it.each([
  ['the id of a code', () => LoginNetManager.sendPhoneCode('8613800138000'), { request_id: 'r' }],
  ['whether a live runs', () => LiveNetManager.fetchLiveStat('9'), { alive: 0 }],
])('takes %s from a service that says no more', async (_, ask, answer) => {
  answerWith(answer)
  expect(await ask()).toMatchObject({ accepted: true, record: answer })
  answerWith({ message: 'bad gateway' })
  expect(await ask()).toMatchObject({ accepted: false })
  const odd = Object.fromEntries(Object.keys(answer).map(name => [name, {}]))
  for (const rest of [answer, odd]) {
    answerWith({ ...rest, dm_error: 7, error_msg: '服务繁忙' })
    expect(await ask()).toMatchObject({ accepted: false, answered: true, text: '服务繁忙' })
  }
})

it.each([
  ['a balance', BalanceReply, { gold_num: 5, exchange_rate: 0.5 }],
  ['a page of the hall', HallLivesResponse, { data: [], offset: '20' }],
  ['a gift that was sent', BagSendReply, { num: 2, expire_time: 'tomorrow' }],
  ['a certification', CertificationReply, { data: { cert_no: '1', front_view: 2 } }],
  ['a line without words', ReplyStatus, { error_msg: 0 }],
])('reads %s beside an odd detail', (_, reader: Field<unknown>, answer) => {
  expect(readReply({ dm_error: 0, ...answer }, reader)).toMatchObject({ accepted: true })
})

it('names the service and its parameters, and lets the host find the address', async () => {
  await askService('post', 'PAYMENT_BALANCE', Balance, { params: { id: 1 } })
  expect(host.argsOf('ntHttpPost')).toEqual([
    { key: 'PAYMENT_BALANCE', url: null, headers: null, params: { id: 1 } },
  ])
})

it('does not wait for ever for a host that forgets a request', async () => {
  vi.useFakeTimers()
  answerWith(() => new Promise(() => {}))
  const reply = askService('post', 'PAYMENT_BALANCE', Balance)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await reply).toMatchObject(unanswered)
  vi.useRealTimers()
})

it('takes the codes, or the test, that a caller names as success', async () => {
  answerWith({ dm_error: 2013, gold: 5 })
  expect(await askService('get', 'X', Balance, { accepts: [0, 2013] })).toMatchObject({ accepted: true })
  expect(await askService('get', 'X', Balance, { accepts: ({ gold }) => gold === 5 })).toMatchObject({
    accepted: true,
  })
  expect(await askService('get', 'X', Balance, { accepts: ({ gold }) => gold === 6 })).toMatchObject({
    code: 2013,
  })
})

it('tells of an expired session once for each login, and only to a page that is still open', async () => {
  const shown = vi.fn()
  BaseBridge.onLoginExpired = shown
  const context = fakePage()
  for (const dm_error of [6040, '604 ']) {
    answerWith({ dm_error })
    await BaseBridge.get('X', { context })
  }
  answerWith({ dm_error: '604' })
  await BaseBridge.get('X')
  const gone = fakePage()
  gone.navigator.resetTo(fakePage().route)
  await BaseBridge.get('X', { context: gone })
  expect(shown).not.toHaveBeenCalled()

  answerWith({ dm_error: 604, error_msg: '登录已过期' })
  const replies = await Promise.all([
    askService('get', 'X', Balance, { context }),
    askService('post', 'Y', Balance, { context }),
  ])
  expect(shown).toHaveBeenCalledTimes(1)
  expect(replies).toMatchObject([{ text: '' }, { text: '' }])
  BaseBridge.loginExpiredDialogArmed = true
  await BaseBridge.get('X', { context })
  expect(shown).toHaveBeenCalledTimes(2)
})

it('asks until it is heard, soon after the network is back, and not for a run that has ended', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  const ask = vi.fn(() => askService('get', 'X', Balance))
  const heard = vi.fn()
  class Asker extends Lifetime {
    readonly load = this.latest(async wait => heard(await askUntilHeard(wait, ask)))
  }
  const asker = new Asker()
  asker.begin()
  answerWith(fails)
  void asker.load()
  await vi.advanceTimersByTimeAsync(5000)
  expect(ask).toHaveBeenCalledTimes(2)
  void asker.load()
  await vi.advanceTimersByTimeAsync(0)
  answerWith({ dm_error: 7 })
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(600_000)
  expect([ask.mock.calls.length, heard.mock.calls]).toEqual([4, [[expect.objectContaining({ code: 7 })]]])
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('has no toast for nothing', async () => {
  for (const label of ['', 'null', null, undefined]) await makeToast(label)
  await makeToast('已保存', { type: 1 })
  expect(host.argsOf('makeToast')).toEqual([{ label: '已保存', type: 1 }])
})
