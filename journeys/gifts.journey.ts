/*
 * Sends gifts in numbers, from the bag and without the means to, and checks each against the
 * host's requests or the balance. The tests open the panel the same way, and two of them use
 * sendOn to hold the button that sends again. A hold sends an unknown number of gifts, so the
 * expected balance is worked out from the requests recorded.
 */
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

async function openPanel(phone: Phone) {
  await phone.tap('晚风小鹿的直播间')
  await phone.tap('礼物')
  await phone.see('发送')
}

/** The button that sends again. */
const again = (phone: Phone) => phone.app.getByRole('button', { name: '连送', exact: true })

/** Sends, and again: that button comes under the finger, and stays for five seconds. */
async function sendOn(phone: Phone, milliseconds: number) {
  // Measured before the first tap, while 发送 is still there to be found. The long press then goes
  // to this spot, where the other button has come.
  const { x, y, width, height } = await phone.placeOf('发送')
  await phone.doubleTap('发送')
  await again(phone).waitFor()
  await phone.tapAt(x + width / 2, y + height / 2, milliseconds)
}

/**
 * Gives the balance that is left, not a sum that was paid.
 */
const paid = async (phone: Phone) => {
  const { gold_num } = (await phone.host('callService', 'get', 'PAYMENT_BALANCE', null)) as {
    gold_num: number
  }
  return gold_num
}

it('gifts are sent in numbers, again by tap and by hold, and the balance is right', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await openPanel(phone)
  await phone.looksLike('gifts')
  await phone.tap('棒棒糖，5钻石')
  // The amount is price times number: 5 × 1 here, and 1 × 188 for the roses below.
  await phone.see('本次5')
  await phone.tap('玫瑰，1钻石')
  const first = await paid(phone)
  await phone.tap('数量 1')
  await phone.looksLike('gift_numbers')
  await phone.tap(phone.app.getByRole('option', { name: '188' }))
  await phone.see('本次188')
  await sendOn(phone, 2000)
  const sent = async () =>
    ((await phone.host('requests', 'BUSI_GIFT_SEND')) as { gift_num: number }[]).map(gift => gift.gift_num)
  // Balance and requests are read one after the other, so they may disagree while gifts are still
  // going out. Once it is quiet, four sendings of 188 would leave the balance 752 below first.
  await expect.poll(async () => (await paid(phone)) + (await sent()).length * 188).toBe(first)
  await phone.see(String(await paid(phone)))
  // The double tap alone could not give this many, so the hold must have repeated.
  expect((await sent()).length).toBeGreaterThan(3)
  // A set drops duplicates, so this holds only if each request carried 188.
  expect(new Set(await sent())).toEqual(new Set([188]))
  expect(phone.errors).toEqual([])
})

it('a gift from the bag goes out until there is none left, and the panel goes with the live', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await openPanel(phone)
  await phone.tap(phone.app.getByRole('tab', { name: '背包' }))
  await phone.looksLike('gifts_bag')
  await phone.doubleTap('四叶草')
  // Longer than there are any.
  await sendOn(phone, 3000)
  await phone.unseen('四叶草')
  await again(phone).waitFor({ state: 'detached' })
  // The hold goes on after the last one, and the count must still end at exactly five.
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
  await phone.looksLike('gifts_noble')
  await phone.tap('发送')
  await phone.looksLike('noble_wanted')
  await phone.tap('知道了')
  await phone.tap(phone.app.getByRole('button', { name: '贵族等级' }))
  await phone.see('贵族说明')
  await phone.tap('返回')
  await phone.tap(phone.app.getByRole('tab', { name: '热门' }))
  await phone.tap('发送')
  // Being short of diamonds brings both the reason and the offer to recharge.
  await phone.see('钻石不足，请先充值哦')
  await phone.see('确认充值')
  expect(phone.errors).toEqual([])
})
