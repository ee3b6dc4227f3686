import { describe, expect, it } from 'vitest'
import { Phone } from './kit/phone'

async function agree(phone: Phone) {
  await phone.see('一键登录')
  // On an iPhone it is ticked from the start.
  const box = phone.app.getByRole('checkbox')
  if (!(await box.isChecked())) await phone.tap(box)
}

describe('logging in', () => {
  it('by phone code, and staying logged in', async () => {
    const phone = await Phone.open()
    await agree(phone)
    await phone.looksLike('login')
    await phone.tap('其他手机号码登录')
    await phone.looksLike('login_by_phone')
    await phone.tap('返回')
    await phone.tap('其他手机号码登录')
    await phone.write(/手机号/, '13800001234')
    await phone.tap('发验证码')
    await phone.page.getByText('123456').waitFor()
    await phone.write(/验证码/, '000000')
    await phone.tap('登录')
    await phone.see('验证码错误')
    await phone.write(/验证码/, '123456')
    // The second one does not lead into somebody's live.
    await phone.doubleTap('登录', 600)
    await phone.see('我知道了')
    await phone.reopen()
    await phone.seeTab('直播')
    expect(phone.errors).toEqual([])
  })

  it.each([
    ['一键登录', '', '本机号码一键登录'],
    ['微信登录', '', '同意'],
    ['QQ登录', '', '同意'],
    ['Apple登录', '?platform=ios', '同意'],
  ])('by %s', async (button, settings, consent) => {
    const phone = await Phone.open(settings)
    await agree(phone)
    await phone.tap(button)
    await phone.tapHost(consent)
    await phone.seeTab('直播')
  })

  it('again, when the session has expired', async () => {
    const phone = await Phone.open('?user=1001')
    // Only a list that is there can be pulled.
    await phone.see('晚风小鹿')
    await phone.host('expireSession')
    await phone.swipe([180, 300], [180, 600])
    await phone.looksLike('session_expired')
    await phone.tap('确定')
    await phone.see('一键登录')
  })

  it('again, before a link opens, whatever else comes up around the dialog', async () => {
    const link = 'lorvan://pname=open_live&live=2001001&user=2001'
    const phone = await Phone.open(`?user=1001&session=expired&link=${encodeURIComponent(link)}`)
    await phone.see('登录过期')
    await phone.host('push', 'lorvan://pname=message')
    await phone.host('push', link)
    await phone.page.keyboard.press('Escape')
    await phone.tap('确定')
    await agree(phone)
    await phone.tap('一键登录')
    await phone.tapHost('本机号码一键登录')
    await phone.inFront(phone.app.getByRole('img', { name: '直播画面' })).waitFor()
    expect(phone.errors).toEqual([])
  })
})
