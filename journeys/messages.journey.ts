import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** The count at the tab of the conversations; 0 without one. */
async function unread(phone: Phone): Promise<number> {
  const tab = await phone.app.getByRole('tab', { name: '消息' }).innerText()
  return Number.parseInt(tab, 10) || 0
}

async function write(phone: Phone, text: string): Promise<void> {
  await phone.write('发送消息', text)
  await phone.tap('发送')
}

it('writes from a profile, hears the answer on another page, and reads it', async () => {
  // Somebody new, with one notice.
  const profile = encodeURIComponent('lorvan://pname=personalhome&user=2003')
  const phone = await Phone.open(`?user=10345678&room=quiet&link=${profile}`)
  await phone.tap('聊天')
  await phone.write('发送消息', '周末有空吗')
  await phone.tap('表情')
  await phone.looksLike('chat_emoji')
  await phone.tap('😄')
  await phone.tap('发送')
  await phone.see('周末有空吗😄')
  await phone.tap('返回')
  await phone.tap('返回')
  await phone.seeTab('直播')
  await phone.host('message', '有空呀，一起去公园？', 2003)
  await phone.inFront(phone.app.getByRole('status').filter({ hasText: '阿澈弹吉他' })).waitFor()
  await expect.poll(() => unread(phone)).toBe(2)
  await phone.tap(phone.app.getByRole('tab', { name: '消息' }))
  await expect.poll(() => phone.app.locator('main li:visible').first().innerText()).toMatch(/^阿澈弹吉他/)
  await phone.tap('阿澈弹吉他')
  await phone.tap('返回')
  await phone.tap('好友')
  await phone.looksLike('nobody_to_write_to')
  await phone.tap('返回')
  await expect.poll(() => unread(phone)).toBe(1)
  await phone.tap('官方通知')
  await phone.reads('(返回) {back_icon} 系统消息 {')
  expect(phone.errors).toEqual([])
})

it('chats over a live room; what cannot be sent comes back into the field', async () => {
  const phone = await Phone.open('?user=1001')
  await phone.tap('晚风小鹿的直播间')
  await phone.tap('私信')
  await phone.looksLike('room_messages')
  await phone.tap('鼓点小姐')
  await phone.looksLike('chat')
  await phone.tap('返回')
  await phone.tap('官方通知')
  await phone.looksLike('notices')
  await phone.tap('返回')
  await phone.tap('打招呼')
  await phone.looksLike('greetings')
  await phone.tap('返回')
  await phone.tap('慢半拍')
  await phone.host('fault', 'USER_MESSAGE_SEND', 'fail')
  await write(phone, '你在哪里')
  await expect.poll(() => phone.app.getByLabel('发送消息').inputValue()).toBe('你在哪里')
  await phone.host('fault', 'USER_MESSAGE_SEND', null)
  await phone.tap('发送')
  const answer = /坐标|欢迎来玩|我在.*呀，你呢/
  await phone.see(answer)
  await phone.tap('返回')
  await phone.see(answer)
  expect(phone.errors).toEqual([])
})
