import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

async function openPanel(phone: Phone) {
  await phone.tap('晚风小鹿的直播间')
  await phone.tap('礼物')
  await phone.see('发送')
}

const paid = async (phone: Phone) => {
  const { gold_num } = (await phone.host('callService', 'get', 'PAYMENT_BALANCE', null)) as {
    gold_num: number
  }
  return gold_num
}

it('gifts are sent in numbers, again by tap and by hold, and the balance is right', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await openPanel(phone)
  const first = await paid(phone)
  await phone.tap('数量')
  await phone.tap(phone.app.getByRole('option', { name: '188' }))
  await phone.see('本次188')
  await phone.tap('发送')
  await phone.see(String(first - 188))
  await phone.tap('连送')
  await phone.see(String(first - 2 * 188))
  await phone.hold('连送', 1000)
  const sent = (await phone.host('requests', 'BUSI_GIFT_SEND')) as { gift_num: number }[]
  expect(sent.length).toBeGreaterThan(3)
  expect(sent.every(({ gift_num }) => gift_num === 188)).toBe(true)
  await phone.see(String(first - sent.length * 188))
  expect(await paid(phone)).toBe(first - sent.length * 188)
  expect(phone.errors).toEqual([])
})

it('a gift from the bag goes out until there is none left, and the panel goes with the live', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await openPanel(phone)
  await phone.tap(phone.app.getByRole('tab', { name: '背包' }))
  await phone.doubleTap('四叶草')
  await phone.tap('发送')
  // Longer than there are any.
  await phone.hold('连送', 3000)
  await phone.unseen('四叶草')
  await phone.app.getByRole('button', { name: '连送' }).waitFor({ state: 'detached' })
  expect(await phone.host('count', 'BUSI_BAG_GOOD_OPER')).toBe(5)
  await phone.host('room', 'over')
  await phone.see('直播已结束')
  await phone.unseen('发送')
  expect(phone.errors).toEqual([])
})

it('whoever may not or cannot give something is told why', async () => {
  const phone = await Phone.open('?user=1001&room=quiet,poor')
  await openPanel(phone)
  await phone.tap(phone.app.getByRole('tab', { name: '贵族' }))
  await phone.tap('发送')
  await phone.tap('知道了')
  await phone.tap(phone.app.getByRole('tab', { name: '热门' }))
  await phone.tap('发送')
  await phone.see('钻石不足，请先充值哦')
  await phone.see('确认充值')
  expect(phone.errors).toEqual([])
})
