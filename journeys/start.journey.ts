import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** The first broadcaster's first live. */
const LIVE = '2001001'

describe('starting the app', () => {
  it('shows what it has to say one thing at a time', async () => {
    const phone = await Phone.open('?user=1001&upgrade=offered&deletion=pending')
    await phone.looksLike('upgrade')
    await phone.unseen('撤销注销申请')
    await phone.page.keyboard.press('Escape')
    await phone.looksLike('account_deletion_pending')
    await phone.tap('撤销注销申请')
    await phone.unseen('撤销注销申请')
    await phone.seeTab('直播')
  })

  it('is locked to one page by a guardian, until the password opens it', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.seeTab('直播')
    await phone.storage('youngsters_mode_password', '1357')
    await phone.reopen('?user=1001')
    await phone.see('青少年模式已开启')
    await phone.host('open', `lorvan://pname=open_live&live=${LIVE}&user=2001`)
    await phone.tap('关闭青少年模式')
    const boxes = phone.app.getByRole('textbox').first()
    await boxes.pressSequentially('2468')
    await phone.see('监护密码不正确')
    // The first box is touched, and still the last digit goes first.
    const { x, y } = await phone.placeOf(boxes)
    await phone.tapAt(x + 10, y + 20)
    for (let digit = 0; digit < 4; digit++) await phone.page.keyboard.press('Backspace')
    await phone.page.keyboard.type('1357')
    await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  })

  it.each([
    ['a damaged user', 'userinfo1001', '{broken', '一键登录'],
    ['damaged youth-mode text', 'youngsters_mode_user_time', '][', '我知道了'],
  ])('works with %s', async (_, key, value, seen) => {
    const phone = await Phone.open('?user=1001')
    await phone.seeTab('直播')
    await phone.storage(key, value)
    await phone.reopen()
    await phone.see(seen)
    expect(phone.errors).toEqual([])
  })

  it('lets a finger from the left edge take a page away, on an iPhone', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.seeTab('直播')
    await phone.storage('youngsters_mode_user_time', '')
    await phone.reopen('?platform=ios')
    await phone.tap('进入青少年模式')
    await phone.see('未开启')
    await phone.swipe([4, 400], [300, 400])
    await phone.unseen('未开启')
  })
})

describe('messages from outside', () => {
  it('open the room of a tapped link that starts the app', async () => {
    const phone = await Phone.open(
      `?user=1001&link=${encodeURIComponent(`lorvan://pname=open_live&live=${LIVE}&user=2001`)}`,
    )
    await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  })

  it('raise the count and show a notice', async () => {
    const phone = await Phone.open('?user=1001')
    await phone.seeTab('直播')
    await phone.host('message', '今晚来看我直播吗？', 2001)
    await phone.reads(/\{p01\} 晚风小鹿 今晚来看我直播吗？.* 查看/)
    await phone.app.getByRole('tab', { name: '消息' }).getByText('1').waitFor()
  })
})
