import { expect, it } from 'vitest'
import { Phone } from './kit/phone'

it('a room celebrates its gifts and prizes, and its news lead to other rooms', async () => {
  const phone = await Phone.open('?user=1001&room=quiet')
  await phone.tap('晚风小鹿的直播间')
  const roomsEntered = () => phone.host('count', 'enterRoom')
  await phone.inFront(phone.app.getByRole('button', { name: '离开直播间' })).waitFor()
  const give = (consecutive: number) => ({
    tp: 'gift',
    gift: { gift_id: 1, res_type: 1, gift_name: '玫瑰', gift_img: '' },
    gift_num: 1,
    consecutive,
    sender: { id: 42, nick: '路过的阿澈' },
  })
  for (const count of [1, 2, 3]) await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [give(count)] })
  await phone.looksLike('room_gift')

  const rank = { tp: 'noble_levelup', icon: '/host/tabs/noble.png', text: '恭喜成为骑士' }
  await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [rank] })
  await phone.looksLike('room_new_rank')
  await phone.tap('关闭')
  await phone.host('room', 'prize')
  await phone.looksLike('room_prize', /赠送 \S+|\d{3,}/g)
  await phone.tap('关闭')
  await phone.host('room', 'winner')
  // Whoever taps at once has not read it.
  await phone.reads(/恭喜 \S+ 在 \S+ 的直播间中得超大奖/)
  await phone.page.waitForTimeout(2000)
  // It lies in the middle, and would leave before a slow machine has looked once more.
  await phone.tapAt(187, 406)
  await expect.poll(roomsEntered).toBe(2)

  await phone.host('room', 'news')
  await phone.reads(/\S+ 送给 \S+ 一份.*去看看/)
  await phone.tap('去看看')
  await expect.poll(roomsEntered).toBe(3)
  expect(phone.errors).toEqual([])
})
