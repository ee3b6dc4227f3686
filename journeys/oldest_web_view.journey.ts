import { expect, it } from 'vitest'
import { oldestChromium } from '../scripts/install.mjs'
import { Phone } from './kit/phone'

const oldest = oldestChromium()
if (oldest) process.env.CHROMIUM = oldest
else console.warn('The journey in the oldest web view is left out: its browser runs on Linux only.')

it.skipIf(!oldest)('works in the oldest web view: a room, a profile and the own live', async () => {
  const phone = await Phone.open('?user=1001&room=quiet&build=test')
  expect(phone.context.browser()?.version()).toMatch(/^92\./)
  await phone.tap('晚风小鹿的直播间')
  await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  await phone.tap('说点什么吧…')
  await phone.write('聊天内容', '大家好')
  await phone.tap('发送')
  await phone.see('：大家好')
  // Above its lines and beside them, the chat is not there.
  await phone.tapAt(60, 580)
  await expect
    .poll(async () => (await phone.host('requests', 'sendMessage')) as { tp: string }[])
    .toContainEqual(expect.objectContaining({ tp: 'c.lk' }))
  await phone.tap('礼物')
  await phone.tap('发送')
  await phone.see('8887')
  await phone.page.keyboard.press('Escape')
  // It lies where 发送 was: whoever gives on means that for a second.
  await phone.page.waitForTimeout(1000)
  await phone.tap('离开直播间')
  await phone.host('open', 'lorvan://pname=personalhome&user=2003')
  await phone.see(/^\d+粉丝$/)
  await phone.page.keyboard.press('Escape')
  await phone.tap('开始直播')
  await phone.tap('确认')
  await phone.tap('开始直播')
  await phone.inFront(phone.app.getByRole('button', { name: '结束直播' })).waitFor()
  await phone.app.getByRole('img', { name: '我的画面' }).waitFor()
  expect(phone.errors).toEqual([])
})

it.skipIf(!oldest)('lets people apply to be a broadcaster there, too', async () => {
  const phone = await Phone.open('?user=3001&room=quiet')
  await phone.openTab('我的')
  await phone.tap('成为主播')
  await phone.tap('成为个人主播')
  await phone.tap('获取验证码')
  await phone.write(/验证码/, '123456')
  await phone.tap('下一步')
  await phone.tap('添加照片或视频')
  await phone.see('添加视频')
  expect(phone.errors).toEqual([])
})
