import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

const openEditing = async (phone: Phone) => {
  await phone.openTab('我的')
  await phone.tap('编辑个人资料')
}
const saved = (phone: Phone) => phone.host('requests', 'USER_UPDATE_PROFILE') as Promise<object[]>

it('changes a face, a name and a height, and the home page shows them at once', async () => {
  const phone = await Phone.open('?user=1001')
  await openEditing(phone)
  await phone.looksLike('profile_editing')
  await phone.tap('更换头像')
  await phone.looksLike('portrait_sheet')
  await phone.tap('从相册选择')
  await phone.tapHost('照片 3')
  await phone.looksLike('crop')
  await phone.tap('完成')
  await phone.tap('昵称')
  await phone.looksLike('nickname')
  await phone.write(/^填写昵称/, '早起的苏苏')
  await phone.tap('保存')
  await phone.see('早起的苏苏')
  await phone.tap('身高')
  await phone.looksLike('height')
  await phone.swipe([187, 740], [187, 640])
  await phone.tap(phone.app.getByRole('option', { name: '170cm' }))
  // The wheel has no button: what lies in its middle counts.
  await phone.inFront(phone.app.getByRole('option', { name: '170cm', selected: true })).waitFor()
  await phone.tapBeside()
  await phone.tap('现居')
  await phone.looksLike('home_region')
  await phone.tap(phone.app.getByRole('option', { name: '江苏省' }))
  await phone.inFront(phone.app.getByRole('option', { name: '玄武区', selected: true })).waitFor()
  await phone.tap('确定')
  await phone.tap('添加我的标签')
  await phone.looksLike('tags')
  await phone.tap('看海')
  await phone.tap('删除潜水')
  await phone.tap('保存')
  await phone.looksLike('profile_edited')
  await phone.tap('保存')
  await phone.unseen('编辑资料')
  await phone.see('早起的苏苏')
  expect((await saved(phone)).at(-1)).toMatchObject({ height: 170, portrait: expect.stringMatching(/^http/) })
  expect(phone.errors).toEqual([])
})

it('loses nothing when a save fails, or a letter comes', async () => {
  const phone = await Phone.open('?user=1001&room=quiet&fault=USER_UPDATE_PROFILE:fail')
  await openEditing(phone)
  await phone.tap('签名')
  await phone.looksLike('signature')
  await phone.write(/^有趣的签名/, '今天也要早点下班')
  await phone.tap('保存')
  await phone.see('网络请求失败，请稍后再试')
  // A stray key does not throw it away either.
  await phone.page.keyboard.press('Escape')
  await phone.host('message', '在吗', 2003)
  await phone.tap(phone.app.getByRole('button', { name: /在吗$/ }))
  await phone.see('打招呼')
  await phone.tapBeside()
  await phone.host('fault', 'USER_UPDATE_PROFILE', null)
  await phone.tap('保存')
  await phone.unseen('编辑资料')
  expect((await saved(phone)).at(-1)).toEqual({ optype: 'add', description: '今天也要早点下班' })
})

it('has each page with a tap after the network was away', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.openTab('我的')
  // News that come too late for the first look are there for the second.
  await phone.openTab('消息')
  await phone.openTab('我的')
  await phone.looksLike('me')
  for (const [way, ...parts] of [
    ['编辑个人资料', '昵称 下班的苏苏'],
    ['查看特权', '您当前还不是尊贵贵族', '贵族礼物'],
    ['去充值', '60钻石 6.0元 300钻石 30.0元'],
  ] as const) {
    await phone.host('fault', '*', 'fail')
    await phone.tap(way)
    await phone.see('刷新')
    await phone.host('fault', '*', null)
    for (const part of parts) {
      await phone.tap('刷新')
      await phone.reads(part)
    }
    await phone.tap('返回')
  }
  expect(phone.errors).toEqual([])
})
