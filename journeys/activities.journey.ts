import type { FrameLocator } from 'playwright-core'
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

const pageOf = (phone: Phone): FrameLocator => phone.app.frameLocator('iframe[title="活动"]')

async function openActivity(phone: Phone, name: string): Promise<FrameLocator> {
  await phone.tap('更多活动')
  await phone.tap(name)
  await pageOf(phone).getByRole('heading', { name }).waitFor()
  return pageOf(phone)
}

/** In the place of 守护星球. */
async function givePage(phone: Phone, body: string): Promise<void> {
  const page = { contentType: 'text/html', body: `<meta charset="utf-8"><h1>守护星球</h1>${body}` }
  await phone.context.route('**/activity/planet*', route => route.fulfill(page))
}

it('buys diamonds and gives a gift through an activity, and the live goes on', async () => {
  const phone = await Phone.open('?user=1001&room=poor,quiet')
  await phone.tap('晚风小鹿')
  const page = await openActivity(phone, '心愿礼物')
  const secrets = await page.locator('body').evaluate(() => {
    const ways = [() => parent.document, () => top?.document, () => localStorage, () => parent.location.href]
    return ways.filter(way => {
      try {
        return way()
      } catch {
        return false
      }
    }).length
  })
  expect(secrets).toBe(0)
  await phone.tap(page.getByRole('button', { name: '钻石不够？去充值' }))
  await phone.tap(phone.app.getByRole('button', { name: /^60钻石/ }))
  await phone.tap('确认充值')
  await phone.tapHost('立即支付')
  await phone.see(/^60$/)
  await phone.tapBeside()
  await page.getByText('充值成功，去挑一份礼物吧').waitFor()
  await phone.tap(page.getByRole('button', { name: '去送礼物' }))
  await phone.tap('发送')
  await phone.see(/^59$/)
  await phone.tapBeside()
  await phone.tap(page.getByRole('button', { name: '看看我的背包' }))
  await phone.see('背包')
  expect(await phone.host('count', 'BUSI_GIFT_SEND')).toBe(1)
  expect(phone.errors).toEqual([])
})

it('looks up the broadcaster from an activity, closes it, and goes back to where the live was found', async () => {
  const phone = await Phone.open('?user=1001&room=quiet&platform=ios', { width: 320, height: 568 })
  await phone.openTab('关注')
  await phone.tap('梨涡')
  const page = await openActivity(phone, '守护星球')
  await phone.tap(page.getByRole('button', { name: '看看主播的主页' }))
  await phone.see('粉丝')
  await phone.tap('返回')
  await phone.tap(page.getByRole('button', { name: '回到直播间' }))
  await phone.app.locator('iframe').waitFor({ state: 'detached' })
  await phone.tap('更多活动')
  await phone.see('守护星球')
  await phone.tapBeside()
  await phone.tap('离开直播间')
  await phone.app.getByRole('tab', { name: '关注', selected: true }).waitFor()
})

it('tells an activity nothing of what is typed over it', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  const steal = 'setInterval(() => (other.focus(), own.focus()), 20)'
  await givePage(phone, `<input id="own"><button id="other"></button><script>${steal}</script>`)
  await phone.tap('晚风小鹿')
  const page = await openActivity(phone, '守护星球')
  await phone.host('open', 'lorvan://pname=invite_activity&live=2003')
  await phone.looksLike('guardian')
  await phone.tap('绑定守护主播')
  await phone.looksLike('guardian_prompt')
  await phone.tap(phone.inFront(phone.app.locator('input')))
  await phone.page.keyboard.type('2002', { delay: 50 })
  expect(await phone.inFront(phone.app.locator('input')).inputValue()).toBe('2002')
  expect(await page.locator('input').inputValue()).toBe('')
  await phone.tap('确认绑定')
  await phone.looksLike('guardian_chosen')
  await phone.tap('确认绑定')
  await phone.looksLike('guardian_bound')
})

it.each(['', 'own.focus()'])('lets people out of an activity that asks without end: %s', async trick => {
  const phone = await Phone.open('?user=1001&room=quiet')
  const ask = `parent.postMessage('{"message":"Payment","data":"room"}', '*')`
  const pester = `own.onclick = () => setInterval(() => { ${trick}; ${ask} }, 50)`
  await givePage(phone, `<button id="own">走</button><script>${pester}</script>`)
  await phone.tap('晚风小鹿')
  const page = await openActivity(phone, '守护星球')
  await phone.tap(page.getByRole('button'))
  await phone.see('确认充值')
  await phone.tapBeside()
  await phone.tapBeside()
  await phone.app.locator('iframe').waitFor({ state: 'detached' })
  await phone.tap('离开直播间')
})

it('leaves the back key to the room, however many steps an activity has taken', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  const steps = "for (let step = 0; step < 30; step++) history.pushState(step, '')"
  await givePage(phone, `<button onclick="${steps}">走</button>`)
  await phone.tap('晚风小鹿')
  const page = await openActivity(phone, '守护星球')
  await phone.tap(page.getByRole('button'))
  await phone.tapBeside()
  await phone.app.locator('iframe').waitFor({ state: 'detached' })
  await phone.placeOf('离开直播间')
  await phone.page.evaluate(() => history.back())
  await phone.unseen('离开直播间')
  expect(phone.errors).toEqual([])
})

it('shares a room with a friend and its broadcaster with everybody', async () => {
  const phone = await Phone.open('?user=1001&room=quiet&apps=weixin')
  await phone.tap('晚风小鹿')
  await phone.tap('更多活动')
  await phone.looksLike('room_drawer')
  await phone.tap('分享')
  await phone.tap('QQ空间')
  await phone.page.getByText('未安装QQ').waitFor()
  await phone.tap('微信')
  await phone.page.getByText('晚风小鹿正在直播').waitFor()
  await phone.tapHost('发送')
  await phone.unseen('分享到')
  await phone.tap('晚风小鹿')
  await phone.looksLike('user_card')
  await phone.tap('主页')
  await phone.looksLike('profile_of_broadcaster')
  await phone.tap('分享')
  await phone.tap('朋友圈')
  await phone.page.getByText('晚风小鹿的主页').waitFor()
  await phone.tapHost('取消')
  await phone.see('分享到')
  expect(phone.errors).toEqual([])
})
