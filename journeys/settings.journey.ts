import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

async function openSettings(phone: Phone) {
  await phone.openTab('我的')
  await phone.tap('设置')
}

const reminder = (phone: Phone, name: string, checked: boolean) =>
  phone.inFront(phone.app.getByRole('switch', { name, checked }))

it('changes what one user is told of, and nothing for the next one', async () => {
  const phone = await Phone.open('?user=1001')
  await openSettings(phone)
  await phone.tap('推送提醒')
  await phone.tap('消息提醒')
  await phone.tap(reminder(phone, '打招呼', true))
  await phone.host('fault', 'USER_MESSAGE_RECEIVE_REMIND', 'refuse')
  await phone.tap(reminder(phone, '聊天消息', true))
  await phone.see('服务繁忙，请稍后再试')
  await reminder(phone, '聊天消息', true).waitFor()
  await phone.tap('返回')
  await phone.tap('返回')
  await phone.tap('退出登录')
  await phone.see('一键登录')
  await phone.reopen('?user=1002')
  await openSettings(phone)
  await phone.tap('推送提醒')
  await phone.tap('消息提醒')
  await reminder(phone, '打招呼', true).waitFor()
  expect(phone.errors).toEqual([])
})

it('locks the app with a password that was entered twice', async () => {
  const phone = await Phone.open('?user=1001')
  await openSettings(phone)
  await phone.tap('青少年模式')
  await phone.tap('开启青少年模式')
  await phone.write('请输入监护密码', '2580')
  await phone.see('请再次输入监护密码')
  await phone.write('请再次输入监护密码', '2508')
  await phone.see('两次密码输入不一致，请重试')
  await phone.write('请再次输入监护密码', '2580')
  await phone.see('已开启')
  await phone.page.keyboard.press('Escape')
  await phone.reopen()
  await phone.tap('关闭青少年模式')
  await phone.write('请输入监护密码', '2580')
  await phone.seeTab('直播')
  expect(phone.errors).toEqual([])
})
