import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Any of the friends. */
const INVITING = /\{p\d+\}|\S+ \{zlevel\d\} \d+/g

it('invites a friend who is live, fights a PK, and ends it without ending the live', async () => {
  const phone = await Phone.open('?user=1001&build=test&room=quiet')
  await phone.tap('开始直播')
  await phone.tap('确认')
  await phone.tap('开始直播')
  await phone.see('连线玩法')
  await phone.tap(phone.app.getByRole('tab', { name: '直播工具' }))
  await phone.looksLike('live_tools')
  // A second tap begins nothing, nor does it end anything.
  await phone.doubleTap('连线玩法', 600)
  await phone.looksLike('link_ways')
  await phone.tap(phone.app.getByRole('button', { name: /好友连线/ }))
  await phone.looksLike('link_friends')
  await phone.tap('梨涡')
  await phone.tap('发起连线')
  await phone.see(/连线 0\d:/)
  await phone.looksLike('link', /连线 \d\d:\d\d/g)
  await expect.poll(() => phone.host('count', 'startPullStream')).toBe(1)

  await phone.host('room', 'challenged')
  await phone.looksLike('pk_invitation')
  await phone.tap('拒绝')
  await phone.tap('邀请PK')
  await phone.see('等待对方确认邀请...')
  await phone.reads('即将开始，尽情展示你的才艺')
  await phone.see(/PK 0\d:/)
  await phone.doubleTap('正在连线', 600)
  await phone.looksLike('link_end')
  await phone.tap('继续连线')
  await phone.tap('结束直播')
  await phone.see('确定结束PK吗？')
  await phone.tap('确认')
  await phone.see('连线玩法')
  expect([await phone.host('count', 'ROOM_LIVE_STOP'), phone.errors]).toEqual([0, []])
})

it('is asked by two friends at once, linked with the one who is accepted, and then with a stranger', async () => {
  const phone = await Phone.open('?user=1001&build=test&room=quiet')
  await phone.tap('开始直播')
  await phone.tap('确认')
  await phone.tap('开始直播')
  await phone.see('连线玩法')
  await phone.host('room', 'courted')
  await phone.looksLike('link_invitation', INVITING)
  await phone.tap('拒绝')
  await phone.looksLike('pk_invitation_of_friend', INVITING)
  await phone.tap('接受')
  await phone.see(/PK 0/)
  expect(await phone.host('requests', 'LIVE_PK_RESPONSE')).toMatchObject([
    { act: 'refuse_link' },
    { act: 'accept_pk' },
  ])
  await phone.host('room', 'linkover')

  await phone.host('room', 'unanswered')
  await phone.tap('连线玩法')
  await phone.tap(phone.app.getByRole('button', { name: '随机PK' }))
  await phone.looksLike('random_pk', /\d+s/g)
  await phone.tap('取消匹配')
  await phone.tap('连线玩法')
  await phone.host('room', 'unanswered', false)
  await phone.tap(phone.app.getByRole('button', { name: '随机连线' }))
  await phone.see('匹配中，成功后开始连线')
  await phone.see('正在连线')
})
