import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

/** Any platform that keeps its word gives at least this much. */
const LEAST = '?answers=least&room=quiet'

function turnAway(state: string) {
  Object.defineProperties(document, {
    visibilityState: { value: state, configurable: true },
    hidden: { value: state === 'hidden', configurable: true },
  })
  document.dispatchEvent(new Event('visibilitychange'))
}

it('logs in, and somebody applies to be a broadcaster', async () => {
  const phone = await Phone.open(LEAST)
  await phone.see('一键登录')
  await phone.tap(phone.app.getByRole('checkbox'))
  await phone.tap('微信登录')
  await phone.tapHost('拒绝')
  await phone.tap('微信登录')
  await phone.tapHost('同意')
  await phone.seeTab('直播')

  await phone.reopen(`${LEAST}&user=3001`)
  await phone.openTab('我的')
  await phone.tap('成为主播')
  await phone.tap('成为个人主播')
  await phone.tap('获取验证码')
  await phone.write(/验证码/, '123456')
  await phone.tap('下一步')
  await phone.see('请上传您的真实照片或才艺视频')
  expect(phone.errors).toEqual([])
})

it('writes in a room and to its broadcaster, sees a film and a PK, and adds two photos', async () => {
  const phone = await Phone.open(`${LEAST}&user=10345678`)
  await phone.tap('晚风小鹿的直播间')
  await phone.tap('说点什么吧…')
  await phone.write('聊天内容', '晚上好')
  await phone.tap('发送')
  await phone.see('：晚上好')
  await phone.host('room', 'noble')
  await phone.app.getByRole('img', { name: /.进入直播间/ }).waitFor()
  await phone.host('gift', '火箭')
  await phone.app.getByRole('img', { name: '礼物动画' }).waitFor()
  await phone.host('room', 'pk')
  await phone.tap(phone.app.getByRole('button', { name: /的直播间$/ }))
  await phone.tap('确认')
  // The same one from the other side.
  await expect.poll(() => phone.host('count', 'enterRoom')).toBe(2)
  await phone.see(/PK 0\d:/)

  await phone.host('open', 'kadu://pname=personalhome&user=2001')
  await phone.tap('聊天')
  await phone.write('发送消息', '唱得真好')
  await phone.tap('发送')
  await phone.see('唱得真好')

  await phone.host('open', 'kadu://pname=personalhome&user=10345678')
  for (const photo of ['照片 2', '照片 3']) {
    await phone.tap('添加照片')
    await phone.see('发布卡片')
    await phone.tap('添加照片')
    await phone.see('取消')
    await phone.tap('添加照片')
    await phone.tapHost(photo)
    await phone.tap('完成')
    await phone.tap('发布')
    await phone.see('发布成功')
    await phone.unseen('发布卡片')
  }
  const sent = (await phone.host('requests', 'USER_UPDATE_PROFILE')) as { albums: string[] }[]
  expect(sent.map(({ albums }) => albums.filter(url => url.includes('/host/upload/')).length)).toEqual([1, 2])
  expect(phone.errors).toEqual([])
})

it('goes live, is linked, fights a PK, and is still live after a look at another app', async () => {
  const phone = await Phone.open(`${LEAST}&user=1001&build=test`)
  await phone.tap('开始直播')
  await phone.tap('确认')
  await phone.tap('开始直播')
  await phone.tap('连线玩法')
  await phone.tap(phone.app.getByRole('button', { name: /好友连线/ }))
  await phone.tap('梨涡')
  await phone.tap('发起连线')
  await phone.see(/连线 0\d:/)
  await phone.host('room', 'challenged')
  await phone.tap('接受')
  await phone.see(/PK 0\d:/)
  await phone.host('room', 'linkover')
  await phone.see('连线玩法')

  // The stream rests meanwhile, and the platform takes the live for over.
  for (const state of ['hidden', 'visible']) {
    for (const frame of phone.page.frames()) await frame.evaluate(turnAway, state)
  }
  await expect.poll(() => phone.host('count', 'ROOM_LIVE_STAT')).toBe(1)
  await phone.tap('连线玩法')
  await phone.see('好友连线')
  expect(phone.errors).toEqual([])
})
