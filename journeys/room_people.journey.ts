import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

const viewer = { id: 4005, nick: '南城旧梦', level: 9, is_manager: 1 }

async function watch(settings: string): Promise<Phone> {
  const phone = await Phone.open(`?user=1001&room=quiet${settings}`)
  await phone.tap('晚风小鹿的直播间')
  await phone.app.getByRole('button', { name: '在线列表' }).waitFor()
  return phone
}

/** Somebody writes, and is tapped beside the name. */
async function tapLine(phone: Phone, words: string) {
  const paragraph = [{ typ: 5, user: viewer }, { c: words }]
  await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [{ tp: 'pub', paragraph }] })
  await phone.reads('{room_manager}')
  await phone.tap(words)
  // The card comes before its figures.
  await expect.poll(() => fans(phone)).not.toBe('0')
}

/** The number over "粉丝" on the card in front. */
const fans = (phone: Phone) =>
  phone
    .inFront(phone.app.locator('dl > div', { hasText: '粉丝' }))
    .locator('dd')
    .textContent()

describe('the people in a room', () => {
  it('are found from a line, followed on their profile, and addressed', async () => {
    const phone = await watch('')
    await phone.tap('在线列表')
    // The numbers begin below the broadcaster.
    await phone.looksLike('online_users')
    await phone.tap('晚风小鹿')
    await phone.reads('ID：2001')
    await phone.tapBeside()
    await phone.tapBeside()
    await tapLine(phone, '：晚上好')
    await phone.looksLike('viewer_card')
    await phone.tap('举报')
    await phone.looksLike('report_reasons')
    await phone.tap('侮辱谩骂')
    await phone.see('感谢您的举报，我们会尽快做出处理')
    const before = Number(await fans(phone))
    await phone.tap('主页')
    await phone.tap('关注')
    await phone.tap('返回')
    await tapLine(phone, '：又见面了')
    await phone.see('已关注')
    await expect.poll(async () => Number(await fans(phone))).toBe(before + 1)
    await phone.tap('私信')
    await phone.inFront(phone.app.getByLabel('发送消息')).waitFor()
    await phone.tap('返回')
    await tapLine(phone, '：你还在呀')
    await phone.tap('@Ta')
    expect(await phone.app.getByLabel('聊天内容').inputValue()).toBe('@南城旧梦 ')
    expect(phone.errors).toEqual([])
  })

  it('are kept in order by those who may, and are let off again', async () => {
    const phone = await watch(',manager')
    await tapLine(phone, '：加群领红包')
    await phone.tap('管理')
    await phone.looksLike('viewer_managing')
    await phone.tap('禁言5分钟')
    await phone.see('禁言成功')
    await phone.tap('管理')
    await phone.tap('成员管理')
    await phone.tap('禁言列表')
    await phone.looksLike('muted_viewers')
    // The next row does not come under the finger.
    await phone.doubleTap('撤销 南城旧梦', 600)
    await phone.app.getByRole('button', { name: '撤销 南城旧梦' }).waitFor({ state: 'detached' })
    expect(await phone.host('count', 'KADU_MNG_DEL_CHAT')).toBe(1)
    await phone.host('room', 'kicked')
    await phone.tap('确定')
    // Nothing of the room is left over the home page.
    await phone.seeTab('直播')
    await phone.unseen('成员管理')
    expect(phone.errors).toEqual([])
  })
})
