import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

const profileOf = (uid: number) => `&link=${encodeURIComponent(`lorvan://pname=personalhome&user=${uid}`)}`

it('follows somebody who was found, who then counts one more fan and is followed in the list', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.tap('搜索')
  await phone.write(/昵称/, '云边小卖部')
  await phone.tap('云边小卖部')
  const fans = () => phone.inFront(phone.app.getByText(/^\d+粉丝$/)).innerText()
  await phone.looksLike('profile')
  const before = Number.parseInt(await fans(), 10)
  await phone.tap('关注')
  await expect.poll(fans).toBe(`${before + 1}粉丝`)
  await phone.tap('返回')
  await phone.see('已关注')
})

it('unfollows in the list, looks in on somebody until they are no longer live, and comes back to the same place', async () => {
  const phone = await Phone.open('?user=1001&fans=600')
  await phone.openTab('我的')
  const followings = phone.inFront(phone.app.getByRole('button', { name: /^\d+\s*关注$/ }))
  const count = async () => Number.parseInt(await followings.innerText(), 10)
  await expect.poll(count).toBeGreaterThan(50)
  const before = await count()
  await phone.tap(followings)
  await phone.looksLike('followings')
  await phone.tap('已关注 晚安玛卡')
  await phone.inFront(phone.app.getByRole('button', { name: '关注 晚安玛卡', exact: true })).waitFor()
  const live = phone.inFront(phone.app.getByRole('button', { name: /，直播中$/ }))
  for (let page = 1; (await live.count()) === 0; page++) {
    expect(page).toBeLessThan(10)
    await phone.swipe([187, 700], [187, 300])
  }
  // The list may still be rolling.
  const place = await phone.placeOf(live)
  await phone.tap(live)
  await phone.tap('离开直播间')
  await expect.poll(() => live.boundingBox()).toEqual(place)
  const name = (await live.getAttribute('aria-label'))?.replace('，直播中', '的头像') ?? ''
  await phone.tap(live)
  await expect.poll(() => phone.host('count', 'enterRoom')).toBe(2)
  await phone.host('room', 'over')
  await phone.see('直播已结束')
  await phone.page.keyboard.press('Escape')
  await phone.placeOf(name)
  await phone.tap('返回')
  await expect.poll(count).toBe(before - 1)
})

it('blocks somebody and takes it back', async () => {
  const phone = await Phone.open(`?user=1001${profileOf(2003)}`)
  for (const [action, told] of [
    ['拉黑', '拉黑成功'],
    ['取消拉黑', '取消拉黑成功'],
  ] as const) {
    await phone.tap('更多')
    await phone.reads(`blue:${action} blue:举报 blue:取消`)
    await phone.tap(action)
    await phone.see(told)
  }
})

it('shows who it is without the network, and the rest as soon as it is back', async () => {
  const phone = await Phone.open(`?user=1001&fault=USER_INFO:fail${profileOf(2003)}`)
  await phone.looksLike('profile_without_network')
  await phone.host('fault', 'USER_INFO', null)
  await phone.tap('刷新')
  await phone.see('阿澈弹吉他')
})
