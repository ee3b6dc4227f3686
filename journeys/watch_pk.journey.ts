import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

const ROOM = encodeURIComponent('lorvan://pname=open_live&live=2007001&user=2007')

it('comes into a PK, gives and sees it count, looks at who gives, and goes over to the other room', async () => {
  const phone = await Phone.open(`?user=1001&pk=900&room=quiet,pk&link=${ROOM}`)
  const pullers = async () =>
    Number(await phone.host('count', 'createPuller')) - Number(await phone.host('count', 'releasePuller'))
  await phone.see(/PK 1\d:/)
  await phone.reads(/小北同学 我方 \{pk_v\} \{pk_red_info_bg\} \S+ \S+ 对方 \{pk_s\}/)
  await phone.reads('{pk_icon_big}')
  await phone.looksLike('pk', /PK \d\d:\d\d|\(.*的直播间\)/g)
  await phone.tap('礼物')
  await phone.tap('发送')
  // Above the open panel.
  await phone.app.getByText('我方 1').waitFor()
  await phone.page.keyboard.press('Escape')
  await phone.unseen('发送')
  await phone.tap('我方贡献榜')
  await phone.looksLike('pk_contributors')
  await phone.tap('下班的苏苏')
  await phone.reads('ID：1001')
  await phone.tapBeside()
  await phone.page.keyboard.press('Escape')
  await phone.unseen('本场PK贡献')

  await phone.host('room', 'pkover')
  await phone.looksLike('pk_over', /惩罚 \d\d:\d\d|\(.*的直播间\)/g)
  await phone.tap(phone.app.getByRole('button', { name: /的直播间$/ }))
  await phone.tap('确认')
  // The same one from the other side.
  await phone.see('1 对方')
  await expect.poll(pullers).toBe(2)
  await phone.host('room', 'linkover')
  await phone.unseen('1 对方')
  await expect.poll(pullers).toBe(1)
  expect(phone.errors).toEqual([])
})
