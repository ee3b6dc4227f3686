import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

it.each([
  ['android', 'wxPay'],
  ['ios', 'createApplePay'],
])('has no diamonds, buys some over the live and gives a gift, on %s', async (platform, method) => {
  const phone = await Phone.open(`?user=1001&room=poor,quiet&platform=${platform}`, {
    width: 320,
    height: 568,
  })
  await phone.tap('晚风小鹿')
  await phone.tap('礼物')
  await phone.tap('发送')
  await phone.looksLike(`recharge_${platform}`)
  await phone.tap(phone.app.getByRole('button', { name: /^300钻石/ }))
  await phone.tap('确认充值')
  await phone.tapHost('立即支付')
  await phone.see(/^300$/)
  await phone.tapBeside()
  await phone.unseen('确认充值')
  await phone.tap('发送')
  await phone.see(/^299$/)
  expect(await phone.host('count', method)).toBe(1)
  expect(phone.errors).toEqual([])
})

it('cancels a payment in the wallet, and pays in another way', async () => {
  const phone = await Phone.open('?user=1001&diamonds=100')
  await phone.openTab('我的')
  await phone.tap('去充值')
  await phone.looksLike('wallet')
  await phone.tap(phone.app.getByRole('button', { name: /^60钻石/ }))
  await phone.doubleTap('确认充值')
  await phone.tapHost('取消')
  await phone.unseen('正在购买，请不要离开')
  await phone.see(/^100$/)
  await phone.tap('更多支付方式')
  await phone.looksLike('ways_to_pay')
  await phone.tap('支付宝支付')
  await phone.tapHost('立即支付')
  await phone.see(/^160$/)
  const counts = await Promise.all(['wxPay', 'aliPay'].map(method => phone.host('count', method)))
  expect(counts).toEqual([1, 1])
})

it('reads the bill of another month, and what nobles are', async () => {
  const phone = await Phone.open('?user=1001&noble=6')
  await phone.openTab('我的')
  await phone.tap('查看特权')
  await phone.looksLike('noble')
  await phone.tap('贵族礼物')
  await phone.looksLike('noble_privilege')
  await phone.tap('知道了')
  await phone.tap('返回')
  await phone.tap('去充值')
  await phone.tap('账单')
  await phone.looksLike('bill')
  await phone.tap('钻石支出')
  await phone.looksLike('bill_of_spending')
  await phone.tap(phone.app.getByRole('button', { name: /月$/ }))
  await phone.looksLike('month')
  // In January only the year before has another one.
  for (const column of [120, 260]) await phone.swipe([column, 660], [column, 720])
  await phone.tap('确定')
  const months = async () => {
    const asked = (await phone.host('requests', 'PAYMENT_GOLD_LIST')) as { query_time: string }[]
    return new Set(asked.map(({ query_time }) => query_time)).size
  }
  await expect.poll(months).toBe(2)
  await phone.see(/^送出/)
  expect(phone.errors).toEqual([])
})
