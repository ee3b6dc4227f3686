/*
 * Follows close friendship from both sides: a viewer who pays to see a private album, an owner who
 * fills one, and a user who looks through the lists and renews. Each test works through the screen
 * and then checks the requests that reached the host. Later steps rest on earlier purchases and
 * edits, so they can't be reordered.
 */
import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

// The second value is the host call by which that platform has to pay. It is counted once the
// purchase is through.
it.each([
  ['android', 'wxPay'],
  ['ios', 'createApplePay'],
])('becomes a close friend without a diamond, and sees the album, on %s', async (platform, method) => {
  const phone = await Phone.open(`?user=1001&room=poor,quiet&platform=${platform}`, {
    width: 320,
    height: 568,
  })
  await phone.tap('晚风小鹿')
  await phone.tap('说点什么吧…')
  await phone.tap(phone.app.getByRole('radio', { name: '蜜友弹幕' }))
  await phone.looksLike('close_friends_offer')
  await phone.tap('关闭')
  await phone.host('room', 'album')
  await phone.tap('瞧瞧主播私密档案 ›')
  await phone.looksLike('private_album_locked')
  await phone.tap('私密档案')
  await phone.tap('开通蜜友')
  await phone.doubleTap('确认充值')
  await phone.tap(phone.app.getByRole('button', { name: /^980钻石/ }))
  await phone.tap('确认充值')
  await phone.tapHost('立即支付')
  // The diamonds have to be credited before the sheet is closed, or the second attempt would find
  // too few again.
  await phone.see(/^980$/)
  await phone.tapBeside()
  await phone.see('蜜友充值')
  // This is the second double tap on the button, and the host may have only two purchase requests
  // afterwards, so each double tap has to count as one.
  await phone.doubleTap('确认充值')
  await phone.unseen('蜜友充值')
  await phone.tap('照片2')
  await phone.see(/^2\/\d/)
  expect(await phone.host('count', method)).toBe(1)
  // The first one found no diamonds.
  expect(await phone.host('count', 'BUSI_PVTFRIEND_BUY')).toBe(2)
  await phone.tap('返回')
  await phone.tap('返回')
  // What offered the album has gone with the purchase.
  await phone.tap('说点什么吧…')
  await phone.tap(phone.app.getByRole('radio', { name: '蜜友弹幕' }))
  await phone.write('聊天内容', '晚上好')
  await phone.tap('发送')
  await phone.looksLike('close_friends_line')
  expect(phone.errors).toEqual([])
})

it('keeps an album for close friends', async () => {
  const phone = await Phone.open('?user=1001')
  const pick = async (name: string) => {
    await phone.tapHost(name)
    await phone.tap('完成')
  }
  // With exact, 照片1 does not also match a longer name such as 照片10.
  const item = (name: string) => phone.inFront(phone.app.getByRole('button', { name, exact: true })).waitFor()
  await phone.seeTab('直播')
  await phone.host('open', 'kadu://pname=personalhome&user=1001')
  await phone.tap('私密档案')
  await phone.looksLike('private_album_empty')
  for (const place of [1, 2]) {
    await phone.tap('添加照片')
    await phone.see('取消')
    await phone.tap('添加照片')
    await pick(`照片 ${place}`)
    await item(`照片${place}`)
  }
  await phone.tap('照片1')
  await phone.tap('编辑')
  await phone.tap('从相册选择')
  await pick('照片 3')
  await phone.tap('编辑')
  await phone.tap('删除照片')
  await phone.unseen('1/2')
  await phone.tap('返回')
  await item('照片1')
  const saved = async () => {
    const changes = (await phone.host('requests', 'USER_UPDATE_PROFILE')) as { private_albums: string[] }[]
    return changes.map(({ private_albums }) => private_albums)
  }
  // One length for each saved change: the first photo added, the second added, one replaced, one
  // deleted. Polling allows for the last update arriving after the screen has changed.
  await expect.poll(async () => (await saved()).map(album => album.length)).toEqual([1, 2, 2, 1])
  // Takes the second and the fourth save. If the second was [a, b], replacing the first gives [c,
  // b] and deleting it leaves [b], which is both.slice(1).
  const [, both, , left] = await saved()
  expect(left).toEqual(both?.slice(1))
  expect(phone.errors).toEqual([])
})

it('sees who its close friends are, and renews a tier', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.openTab('我的')
  await phone.tap('蜜友')
  await phone.looksLike('close_friends_ways')
  await phone.tap('我的蜜友')
  await phone.looksLike('close_friends')
  await phone.tap('一只荔枝的头像')
  await phone.see(/^\d+粉丝$/)
  await phone.tap('返回')
  await phone.tap('返回')
  await phone.tap('我开通的蜜友')
  // parseInt stops at the first character that is no digit, so only the year at the start of the
  // text is left.
  const expiry = async () =>
    Number.parseInt(await phone.inFront(phone.app.getByText(/到期$/)).innerText(), 10)
  const year = await expiry()
  await phone.looksLike('close_friend_of')
  await phone.tap('续费星野的蜜友')
  await phone.looksLike('close_friend_tiers')
  await phone.tap('6000/年')
  await phone.tap('确认充值')
  await phone.unseen('蜜友充值')
  // A yearly tier moves the expiry on by one year. The text may follow a little after the sheet
  // has closed, hence the polling.
  await expect.poll(expiry).toBe(year + 1)
  // toMatchObject also compares the length of an array, so a second purchase would fail here.
  expect(await phone.host('requests', 'BUSI_PVTFRIEND_BUY')).toMatchObject([{ receiver: 2005, typ: 2 }])
  expect(phone.errors).toEqual([])
})
