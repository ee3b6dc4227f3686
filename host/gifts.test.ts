// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { logIn } from './testing/log_in'

const room = { liveid: '2001001', receiver: 2001 }

beforeEach(() => localStorage.clear())

test('a gift costs what the list says, and comes to the room', async () => {
  const { host, get, post, pushes } = logIn('?room=quiet')
  host.roomLink.enter(room.liveid)
  const { tabs } = await get('BUSI_GIFT_LIST')
  const gift = tabs[0].gifts.at(-1)
  const { gold_num } = await get('PAYMENT_BALANCE')
  const params = { gift_id: gift.gift_id, gift_num: 10, ...room }
  expect(await post('BUSI_GIFT_SEND', params)).toMatchObject({ gold: gold_num - 10 * gift.gold })
  await post('BUSI_GIFT_SEND', params)
  const seen = pushes.mock.calls.map(([, , packet]) => (packet as { ms: unknown[] }).ms[0])
  const expected = { tp: 'gift', gift: { gift_id: gift.gift_id }, gift_num: 10, sender: { id: 1001 } }
  expect(seen).toMatchObject([
    { ...expected, consecutive: 1 },
    { ...expected, consecutive: 2 },
  ])
  const dear = tabs[1].gifts.at(-1).gift_id
  expect(await post('BUSI_GIFT_SEND', { gift_id: dear, gift_num: 1, ...room })).toMatchObject({
    dm_error: 3004,
  })
})

test('a bag empties, and an order is carried out once', async () => {
  const { host, get, post } = logIn('?room=quiet')
  host.roomLink.enter(room.liveid)
  const goods = async () => (await get('BUSI_BAG_GOOD_SUMMARY')).tabs[0].goods
  const [{ gid, typ, num }, ...others] = await goods()
  const { oid } = await post('BUSI_BAG_GEN_ORDER_ID', { gid, typ, count: -num })
  const params = { gid, typ, oid, count: -num, ...room }
  expect(await post('BUSI_BAG_GOOD_OPER', params)).toMatchObject({ dm_error: 0, num: 0 })
  expect((await post('BUSI_BAG_GOOD_OPER', params)).dm_error).not.toBe(0)
  expect((await post('BUSI_BAG_GEN_ORDER_ID', { gid, typ, count: -1 })).dm_error).not.toBe(0)
  expect(await goods()).toEqual(others)
})
