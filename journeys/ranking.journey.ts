import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Who gave the broadcaster 2001 most in a period. */
async function bestOf(phone: Phone, subtyp: string): Promise<string> {
  const request = { id: 2001, type: 'day', subtyp, start: 0, count: 1 }
  const { data } = (await phone.host('callService', 'get', 'BUSI_BILLBOARD_LIST', request)) as {
    data: { user: { nick: string } }[]
  }
  return data[0]?.user.nick ?? ''
}

describe('those who give most', () => {
  it('are on the ranking of each period, and lead to their profiles', async () => {
    const phone = await Phone.open('?user=1001&given=160')
    await phone.tap('土豪榜')
    // The own place in the day, below the list.
    await phone.see('下班的苏苏')
    await phone.reopen('?user=1001')
    await phone.tap('土豪榜')
    await phone.looksLike('ranking')
    await phone.tap('如何上榜')
    await phone.looksLike('ranking_rules')
    await phone.tap('关闭')
    await phone.tap('月榜')
    await phone.tap('柚子皮')
    await phone.tap('关注')
    await phone.tap('返回')
    await phone.tap(phone.inFront(phone.app.getByRole('button', { name: /^4/ })))
    await phone.see(/^\d+粉丝$/)
    await phone.tap('返回')
    await phone.see('月榜')
    expect(phone.errors).toEqual([])
  })

  it('are on the board of a room, in the periods that run and those before', async () => {
    const phone = await Phone.open('?user=1001&room=quiet&given=20')
    await phone.tap('晚风小鹿的直播间')
    await phone.tap('榜单')
    await phone.looksLike('room_board')
    await phone.tap('历史榜')
    await phone.tap('上月榜')
    await phone.see(await bestOf(phone, 'lastm'))
    await phone.looksLike('room_board_history')
    await phone.unseen('距离前一名差')
    await phone.tap('贡献榜')
    await phone.tap(await bestOf(phone, 'day'))
    await phone.see('聊天')
    await phone.tap('返回')
    await phone.tap('返回')
    // The room goes on.
    await phone.see('说点什么吧…')
    expect(phone.errors).toEqual([])
  })
})
