import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Opens the hall's first room and waits for its moving picture and what lies over it. */
async function watch(phone: Phone) {
  await phone.tap('晚风小鹿的直播间')
  await seeRoom(phone)
}

async function seeRoom(phone: Phone) {
  await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  // The door that is there from the first moment gives way to that of the overlay.
  await phone.inFront(phone.app.getByRole('button', { name: '离开直播间' })).waitFor()
}

const hostName = (phone: Phone) => phone.app.getByRole('heading', { level: 1 }).last()
const roomIds = async (phone: Phone, method: string) =>
  ((await phone.host('requests', method)) as { roomid: string }[]).map(({ roomid }) => roomid)

describe('a live room', () => {
  it('is liked, followed and left', async () => {
    const phone = await Phone.open('?user=1001')
    await watch(phone)
    await phone.reads('直播标题： 晚风里的情歌')
    await phone.tap('点赞')
    await phone.tap('关注')
    await phone.reads(/成功关注 晚风小鹿 \S+ \w+: ✓/)
    await phone.see('关注了主播')
    const sent = (await phone.host('requests', 'sendMessage')) as { tp: string }[]
    expect(sent.map(({ tp }) => tp)).toEqual(['c.jr', 'c.lk', 'c.fl'])
    await phone.tap('离开直播间')
    await phone.seeTab('直播')
    expect(phone.errors).toEqual([])
  })

  it('ends with a web view that is loaded anew, and has no old news for who comes back', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.app.locator('html').evaluate(() => setTimeout(() => location.reload()))
    // The old page can be seen for a moment yet.
    const running = () => phone.page.evaluate('[standInHost.pulled.size, standInHost.roomLink.liveId]')
    await expect.poll(running).toEqual([0, ''])
    await phone.seeTab('直播')
    // Some hosts stay in the room.
    const line = (words: string) => ({ b: { ev: 's.m' }, ms: [{ tp: 'pub', paragraph: [{ c: words }] }] })
    const missed = phone.host('callClient', 'kadu.room.link.bridge', 'onMessage', line('你错过了我'))
    await watch(phone)
    await missed
    await phone.host('roomMessage', line('我刚刚才说'))
    await phone.see('我刚刚才说')
    await phone.unseen('你错过了我')
    expect(phone.errors).toEqual([])
  })

  it('hears what the viewer writes, and to whom', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.looksLike('room')
    await phone.tap('说点什么吧…')
    await phone.looksLike('room_input')
    await phone.write('聊天内容', '大家好')
    await phone.tap('发送')
    await phone.see('：大家好')
    await phone.tap('说点什么吧…')
    await phone.tap('晚上好！')
    await phone.see('：晚上好！')
    const paragraph = [{ typ: 4, user: { id: 42, nick: '路过的阿澈' } }, { c: '：有人吗' }]
    await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [{ tp: 'pub', paragraph }] })
    await phone.tap('路过的阿澈')
    await phone.write('聊天内容', '@路过的阿澈 我在')
    await phone.tap('发送')
    await phone.see('：@路过的阿澈 我在')
    const sent = (await phone.host('requests', 'sendMessage')) as { tp: string; params: { to?: number } }[]
    expect(sent.filter(({ tp }) => tp === 'c.ch').map(({ params }) => params.to)).toEqual([
      undefined,
      undefined,
      42,
    ])
    expect(phone.errors).toEqual([])
  })

  it('lets a finger read back in the chat, which never leads to another room', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await phone.tap('梨涡的直播间')
    await seeRoom(phone)
    for (let line = 1; line <= 30; line++) {
      const paragraph = [{ c: `第${line}句` }]
      await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [{ tp: 'pub', paragraph }] })
    }
    await phone.see('第30句')
    const line = (words: string) => phone.app.getByText(words, { exact: true })
    expect(await line('第15句').count()).toBe(0)
    // On a line, and beside them.
    await phone.drag([40, 600], [40, 720])
    await phone.drag([200, 600], [200, 720])
    await line('第15句').waitFor()
    await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [{ tp: 'pub', paragraph: [{ c: '第31句' }] }] })
    await phone.tap('1条新消息')
    await phone.placeOf('第31句')
    // Past the newest line.
    await phone.drag([40, 740], [40, 400])
    await phone.swipe([40, 740], [40, 200])
    await phone.swipe([40, 650], [330, 650])
    await phone.see('LorVan号')
    expect(await roomIds(phone, 'enterRoom')).toHaveLength(1)
  })

  it('takes the second tap of a double tap for nothing else', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.doubleTap('说点什么吧…')
    await phone.write('聊天内容', '你好')
    await phone.doubleTap('发送')
    await phone.see('：你好')
    // Both lie in one place, which takes nothing but 发送 for a second.
    await phone.page.waitForTimeout(1200)
    await phone.doubleTap('离开直播间')
    await phone.app.getByRole('tab', { name: '直播', exact: true, selected: true }).first().waitFor()
    await phone.see('梨涡')
    await expect.poll(() => phone.host('count', 'leaveRoom')).toBe(1)
  })

  it('hides what lies over its picture, and shows it again', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    const close = phone.app.getByRole('button', { name: '离开直播间' })
    await phone.swipe([60, 300], [330, 300])
    await phone.see('LorVan号')
    await close.waitFor({ state: 'hidden' })
    await phone.swipe([330, 300], [60, 300])
    await close.waitFor()
  })

  it('gives way to the next one, thirty times', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    for (let turn = 1; turn <= 30; turn++) {
      const [from, to] = turn <= 20 ? [650, 150] : [150, 650]
      await phone.swipe([330, from], [330, to])
      await expect.poll(() => phone.host('count', 'enterRoom')).toBe(turn + 1)
    }
    const entered = await roomIds(phone, 'enterRoom')
    // Each was left, in the same order, before the next one was entered.
    expect(await roomIds(phone, 'leaveRoom')).toEqual(entered.slice(0, -1))
    expect(phone.errors).toEqual([])
  })

  it('is seen through the page of a host that draws beneath it', async () => {
    const phone = await Phone.open('?user=1001&room=quiet&pictures=beneath')
    await watch(phone)
    await expect.poll(() => phone.moves()).toBe(true)
    const before = await hostName(phone).textContent()
    await phone.swipe([330, 650], [330, 150])
    await expect.poll(() => hostName(phone).textContent()).not.toBe(before)
    await expect.poll(() => phone.moves()).toBe(true)
    await phone.host('open', 'lorvan://pname=personalhome&user=2002')
    await phone.see('粉丝')
    await expect.poll(() => phone.moves()).toBe(false)
    await phone.tap('返回')
    await expect.poll(() => phone.moves()).toBe(true)
    await phone.tap('离开直播间')
    await phone.seeTab('直播')
    await expect.poll(() => phone.page.locator('.beneath > *').count()).toBe(0)
  })

  it('stays after half a swipe and back', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.drag([330, 600], [330, 400])
    await phone.tap('点赞')
    expect(await roomIds(phone, 'enterRoom')).toHaveLength(1)
    expect(await roomIds(phone, 'leaveRoom')).toHaveLength(0)
  })

  it('says when the viewer is muted, sent away or may not come in', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.host('room', 'muted')
    await phone.looksLike('room_muted')
    await phone.tap('确定')
    await phone.host('room', 'kicked')
    await phone.looksLike('room_kicked')
    // A thumb that goes on sending hearts has not read it.
    await phone.tapBeside()
    await phone.tap('确定')
    await phone.seeTab('直播')
    await phone.host('room', 'refused')
    await phone.tap('梨涡的直播间')
    await phone.see('主播设置了进房限制，暂时无法进入')
    await phone.seeTab('直播')
  })

  it('offers others when it is over, and the way home', async () => {
    const phone = await Phone.open('?user=1001&room=quiet')
    await watch(phone)
    await phone.host('room', 'over')
    await phone.see('直播已结束')
    await phone.looksLike('room_over')
    // A card shows its host's age.
    const others = phone.app.getByRole('region', { name: '直播间' }).getByRole('button', { name: /\d/ })
    await expect.poll(() => others.count()).toBe(6)
    await phone.tap(others.first())
    await seeRoom(phone)
    await phone.host('room', 'over')
    await phone.see('直播已结束')
    // The next room is a swipe away, also over the cards.
    await phone.swipe([180, 650], [180, 100])
    await seeRoom(phone)
    await phone.host('room', 'over')
    await phone.see('直播已结束')
    await phone.tap('返回首页')
    await phone.seeTab('直播')
    // It knows that, too.
    await phone.inFront(phone.app.getByRole('button', { name: /的直播间$/ })).waitFor()
    expect(await phone.app.getByRole('button', { name: '晚风小鹿的直播间' }).count()).toBe(0)
  })
})
