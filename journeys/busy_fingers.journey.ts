/*
 * Checks that taps which go on while the screen changes beneath them do not buy, send or leave by
 * accident, and that quick taps on something that stays do all count. Most tests enter a quiet
 * room first, then tap with a set number and gap. The proof is in the host's counts of requests
 * and calls, since the screen alone would not show a second purchase.
 */
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Eight taps a second. */
const BUSY = { times: 16, gap: 85 }

async function watch(): Promise<Phone> {
  const phone = await Phone.open('?user=1001&room=quiet')
  await phone.tap('晚风小鹿的直播间')
  await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  return phone
}

const given = (phone: Phone) => phone.host('count', 'BUSI_GIFT_SEND')

it('buy nothing when an activity opens the gifts under them', async () => {
  const phone = await watch()
  await phone.tap('更多活动')
  await phone.tap('心愿礼物')
  const page = phone.app.frameLocator('iframe[title="活动"]')
  await page.getByRole('button', { name: '去送礼物' }).evaluate(star => {
    star.style.cssText = 'position:fixed;right:20px;bottom:12px;width:70px'
    let taps = 0
    // For taps 1 to 4, ++taps < 5 holds, and they are stopped in the capture phase before the
    // button's other handlers. The fifth is the first to open the gifts, which leaves 11 of the 16
    // to fall on whatever comes up.
    star.addEventListener('click', event => ++taps < 5 && event.stopImmediatePropagation(), { capture: true })
  })
  await phone.tapOn(page.getByRole('button', { name: '去送礼物' }), BUSY)
  // This one tap is meant. A total of 1 below therefore shows that none of the earlier ones sent a
  // gift.
  await phone.tap('发送')
  await expect.poll(() => given(phone)).toBe(1)
})

it('give and write once, and stay in the room, where the page goes under a calm second tap', async () => {
  const phone = await watch()
  await phone.tap('礼物')
  await phone.tap(phone.app.getByRole('tab', { name: '豪华' }))
  await phone.tapOn('发送', { times: 2, gap: 900 })
  await phone.tap('说点什么吧…')
  await phone.write('聊天内容', '大家好')
  await phone.tapOn('发送', { times: 2, gap: 500 })
  await phone.see('：大家好')
  await phone.tap('礼物')
  // Two taps on each send button may give one gift only, and no leaveRoom means that neither
  // second tap hit the way out.
  expect([await given(phone), await phone.host('count', 'leaveRoom')]).toEqual([1, 0])
})

it('stay in the room when news of a great prize comes under their hearts', async () => {
  const phone = await watch()
  await phone.tap('点赞')
  // Not awaited yet, so that the taps overlap the news. With a press of 40 ms and a gap of 260
  // they begin 300 ms apart, the sixth about 1500 ms after the first, close to when the prize is
  // announced.
  const hearts = phone.tapOn('点赞', { times: 6, gap: 260 })
  await phone.page.waitForTimeout(1500)
  await phone.host('room', 'winner')
  await hearts
  await phone.see('的直播间中得超大奖')
  await phone.unseen('的直播间中得超大奖')
  expect(await phone.host('count', 'leaveRoom')).toBe(0)
})

it('are heard with each tap on what stays', async () => {
  const phone = await watch()
  await phone.tap('礼物')
  await phone.tapOn('发送', BUSY)
  await expect.poll(() => given(phone)).toBe(BUSY.times)
})

it('give nothing twice where 连送 comes while they are on their way to the next gift', async () => {
  const phone = await watch()
  await phone.tap('礼物')
  await phone.placeOf('发送')
  // Started before the gift is sent, because the observer must already be watching when the button
  // is added.
  const whatIsHit = phone.app.locator('body').evaluate(
    body =>
      new Promise<[before: boolean, after: boolean]>(resolve => {
        const find = () => body.querySelector('button[aria-label="连送"]')
        const isHit = () => {
          // Without a button the empty DOMRect gives zeros and the result is false.
          const { x, y, width, height } = find()?.getBoundingClientRect() ?? new DOMRect()
          return find()?.contains(document.elementFromPoint(x + width / 2, y + height / 4)) ?? false
        }
        const changes = new MutationObserver(() => {
          if (!find()) return
          // Later changes to the page would otherwise start further measurements.
          changes.disconnect()
          const atFirst = isHit()
          setTimeout(() => resolve([atFirst, isHit()]), 2000)
        })
        changes.observe(body, { childList: true, subtree: true })
      }),
  )
  await phone.tap('发送')
  // At first a touch at that point misses the button, and two seconds later it reaches it.
  expect(await whatIsHit).toEqual([false, true])
})

it('do not pay for a close friend with a calm second tap on the way there', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await phone.seeTab('直播')
  await phone.host('open', 'lorvan://pname=personalhome&user=2003')
  await phone.tap('私密档案')
  const offer = phone.inFront(phone.app.getByRole('button', { name: '开通蜜友', exact: true }))
  // Right-handed people touch its end, where the next button comes.
  await offer.evaluate(button => {
    button.style.transform = 'translateX(110px)'
  })
  await phone.tapOn(offer, { times: 2, gap: 600 })
  await phone.see('蜜友充值')
  // Counted before the deliberate tap, so a purchase by the second tap would show up here and not
  // be taken for the wanted one.
  expect(await phone.host('count', 'BUSI_PVTFRIEND_BUY')).toBe(0)
  await phone.tap('确认充值')
  await expect.poll(() => phone.host('count', 'BUSI_PVTFRIEND_BUY')).toBe(1)
})
