// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { type Answer, logIn, me } from './testing/log_in'
import { dayText } from './world/days'

beforeEach(() => localStorage.clear())

/** Somebody who buys diamonds. `call` asks the host as a client does. */
function shop(search = '', uid = me) {
  // A real login, with the client's side of the link replaced by a port that the test holds.
  const phone = logIn(search, uid)
  const answer = vi.spyOn(phone.host.screens, 'ask')
  const { port1, port2 } = new MessageChannel()
  phone.host.link.connect(port1)
  // Each call has the id 1 and replaces the handler of the one before, so calls must be awaited
  // one by one. Two at once would mix up their answers.
  const call = (method: string, args: object, channel = 'kadu.base.bridge') =>
    new Promise<Answer>(answered => {
      port2.onmessage = ({ data }) => answered(JSON.parse(data))
      port2.postMessage(JSON.stringify({ t: 'call', id: 1, channel, method, args }))
    })
  // Looks up the pack by its number of diamonds and creates an order for it. `more` goes into both
  // requests, and a number that is not on offer makes the promise fail.
  const order = (num: number, manner = 'weixin', more = {}) =>
    phone.get('PAYMENT_INFO', more).then(({ payments }: Answer) => {
      const { id } = payments.find((one: Answer) => one.num === num)
      return phone.get('PAYMENT_CREATE', { channel: 0, charge_id: id, manner, ...more })
    })
  const diamonds = async () => (await phone.get('PAYMENT_BALANCE', { type: 0 })).gold_num
  return { ...phone, answer, call, order, diamonds }
}

test('an order is booked once when it is paid, and never when it is not', async () => {
  const { get, answer, call, order, diamonds, host } = shop('?room=poor')
  expect(await diamonds()).toBe(0)
  expect(await get('PAYMENT_FIRST_CHARGE')).toMatchObject({ is_first_charge: true })
  const wanted = await order(300)
  expect(await call('wxPay', { ...wanted, prepayid: null })).toMatchObject({ value: { result: false } })
  // Refuses the next question only, so the same order can be tried again below.
  answer.mockResolvedValueOnce(false)
  expect(await call('wxPay', wanted)).toMatchObject({ value: { result: false } })
  // The client gets an error here although the payment went through: the balance is 300
  // afterwards. Paying the same order again must then fail, or it would be booked twice.
  host.fault('wxPay', 'lost')
  expect(await call('wxPay', wanted)).toMatchObject({ t: 'error' })
  host.fault('wxPay', null)
  expect(await diamonds()).toBe(300)
  expect(await call('wxPay', wanted)).toMatchObject({ value: { result: false } })
  expect(await call('aliPay', await order(60, 'alipay'))).toMatchObject({ value: { result: true } })
  expect(await call('aliPay', await order(19_980, 'alipay'))).toMatchObject({ value: { result: false } })
  const product = { productId: 'lorvan.diamonds.980', rechargeId: 3, money: 9800, kind: 0 }
  expect(await call('createApplePay', product, 'kadu.pay.bridge')).toMatchObject({ value: { dm_error: 0 } })
  // 300 + 60 + 980 = 1340, so the refused order for 19,980 added nothing.
  expect(await diamonds()).toBe(1340)
  expect(await get('PAYMENT_FIRST_CHARGE')).toMatchObject({ is_first_charge: false })
  // The month is the first seven characters of the day, and the latest booking comes first.
  const bill = await get('PAYMENT_GOLD_LIST', { query_time: dayText().slice(0, 7), offset: 0, bill_type: 1 })
  expect(bill.data.gold_list[0]).toMatchObject({ gold: '+980', source_typecn: '充值' })
})

test('the bill of a month comes in pages and holds that month alone', async () => {
  const { get } = logIn()
  const month = dayText(40).slice(0, 7)
  const lines: Answer[] = []
  // `more` begins at 1 so that the first page is fetched; after that the host's answer gives the
  // next offset and says whether to go on.
  for (let offset = 0, more = 1; more === 1; ) {
    const { data } = await get('PAYMENT_GOLD_LIST', { query_time: month, offset, bill_type: 2 })
    lines.push(...data.gold_list)
    ;({ offset, has_more: more } = data)
  }
  expect(lines.length).toBeGreaterThan(20)
  // Times that are all different show that no line came twice where one page ends and the next
  // begins.
  expect(new Set(lines.map(({ trans_time }) => trans_time)).size).toBe(lines.length)
  // The lines carry no year, so only the part after "2024-" of a month like "2024-05" is compared.
  expect(lines.every(({ gold, trans_time }) => gold < 0 && trans_time.startsWith(month.slice(5)))).toBe(true)
})

test('a close friend is one until the end of what was paid, also by the first purchase', async () => {
  const { get, post, call, order, diamonds } = shop('?diamonds=1000')
  const status = async (zuid: number) =>
    (await get('BUSI_PVTFRIEND_RELATION', { zuid, ids: me })).data[0].status
  // One is a close friend from the beginning, the other is not, so the change below comes from the
  // purchase.
  expect([await status(2005), await status(2003)]).toEqual([1, 0])
  const { data: prices } = await get('BUSI_PVTFRIEND_CFG')
  const month = prices.find(({ typ }: Answer) => typ === 1)
  const { expire_time } = await post('BUSI_PVTFRIEND_BUY', { receiver: 2003, typ: 1 })
  // The end is given in seconds, the clock in milliseconds. Asking for more than 29 days leaves a
  // margin below a full month.
  expect(expire_time).toBeGreaterThan(Date.now() / 1000 + 29 * 86_400)
  expect([await status(2003), await diamonds()]).toEqual([1, 1000 - month.gold])
  // While the paid time runs, the same friend cannot be bought again.
  expect(await post('BUSI_PVTFRIEND_BUY', { receiver: 2003, typ: 1 })).toMatchObject({ dm_error: 3004 })
  expect(await call('wxPay', await order(600, 'weixin', { kind: 10, suid: 2004 }))).toMatchObject({
    value: { result: true },
  })
  // The second such order is refused when it is created, before there is anything to pay.
  expect(await order(600, 'weixin', { kind: 10, suid: 2001 })).toMatchObject({ dm_error: 1 })
  // A new login still sees both purchases, the latest first and the older friend after them.
  const { data: opened } = await logIn().get('BUSI_PVTFRIEND_FOLLOW_LIST', { id: me, start: 0, count: 100 })
  expect(opened.slice(0, 3)).toMatchObject([{ uid: 2004 }, { uid: 2003, expire_time }, { uid: 2005 }])
  expect(
    (await get('BUSI_PVTFRIEND_FANS_LIST', { uid: me, id: me, start: 0, count: 20 })).total,
  ).toBeGreaterThan(3)
})
