// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Answer, logIn } from './testing/log_in'

/**
 * Sent along with every gift. The room's id is its owner's id followed by 001.
 */
const room = { liveid: '2001001', receiver: 2001 }

/** Somebody in a room, the shop's gifts by name, and what the room has been told. */
async function enterRoom(search = '') {
  // The text is appended as it stands: ",lucky" adds a second wish to `room`, while
  // "&diamonds=9000" begins a parameter of its own.
  const phone = logIn(`?room=quiet${search}`)
  phone.host.roomLink.enter(room.liveid)
  const { tabs } = await phone.get('BUSI_GIFT_LIST')
  // Keyed by name, so of two gifts with the same name in different tabs the later one counts.
  const gifts: Record<string, Answer> = {}
  for (const gift of tabs.flatMap((tab: Answer) => tab.gifts)) gifts[gift.gift_name] = gift
  // A name that the shop does not have gives an undefined `gift_id`; the test of refusals relies
  // on that.
  const send = (name: string, gift_num = 1) =>
    phone.post('BUSI_GIFT_SEND', { gift_id: gifts[name]?.gift_id, gift_num, ...room })
  // The packet is the third argument of a push. One packet can hold several messages in `ms`, and
  // one without `ms` adds nothing. The list covers all pushes since this log-in, not just the
  // latest.
  const told = (tp: string) =>
    phone.pushes.mock.calls
      .flatMap(([, , packet]) => (packet as { ms?: Answer[] }).ms ?? [])
      .filter(item => item.tp === tp)
  const diamonds = async () => (await phone.get('PAYMENT_BALANCE')).gold_num
  return { ...phone, gifts, send, told, diamonds }
}

beforeEach(() => {
  // Within a test the storage stays, so a second `enterRoom` finds what the first one left, as
  // after a restart.
  localStorage.clear()
  // Only the clock is faked. Timers go on as usual, and a test can still move the date.
  vi.useFakeTimers({ toFake: ['Date'] })
})
afterEach(() => vi.useRealTimers())

test('a gift costs what the list says, comes to the room, and brings its sender on, also after a restart', async () => {
  const { get, send, told, diamonds } = await enterRoom()
  const before = await diamonds()
  const level = async () => (await get('USER_RANK_MGET', { ids: '1001' })).ranks[0].level
  const firstLevel = await level()
  // Ten at 166 each make 1660; the second ten below bring the sum to 3320.
  expect(await send('口红', 10)).toMatchObject({ gold: before - 1660 })
  await send('口红', 10)
  const gift = { tp: 'gift', gift_num: 10, sender: { id: 1001 }, receiver: { id: 2001 } }
  // The same gift sent again at once counts as a streak, so `consecutive` goes from 1 to 2.
  expect(told('gift')).toMatchObject([
    { ...gift, consecutive: 1 },
    { ...gift, consecutive: 2 },
  ])
  expect(await level()).toBeGreaterThan(firstLevel)
  // A new log-in on the same storage: the balance, the billboard and the level must all come from
  // what was kept.
  const later = await enterRoom()
  expect(await later.diamonds()).toBe(before - 3320)
  const { data } = await later.get('BUSI_BILLBOARD_LIST', {
    id: 2001,
    type: 'point',
    subtyp: 'week',
    count: 100,
  })
  // The weekly list counts the receiver's income in the diamonds spent, hence the same 3320 that
  // left the wallet.
  expect(data.find(({ uid }: Answer) => uid === 1001)).toMatchObject({ contribution: 3320 })
  expect((await later.get('USER_INFO')).user).toMatchObject({ level: await level() })
})

test('what cannot be given is refused with a reason, and costs nothing', async () => {
  const { host, send, told, diamonds, post, gifts } = await enterRoom('&diamonds=9000&noble=1')
  // In turn: too expensive for 9000 diamonds, a count of zero, a name the shop does not know, and
  // a gift for which the noble rank set above is not enough.
  for (const [name, count, code, reason] of [
    ['梦幻城堡', 1, 3004, '钻石不足'],
    ['玫瑰', 0, 1, '下架'],
    ['没有的礼物', 1, 1, '下架'],
    ['独角兽', 1, 1, '贵族'],
  ] as const) {
    expect(await send(name, count)).toMatchObject({
      dm_error: code,
      error_msg: expect.stringContaining(reason),
    })
  }
  // 9000 - 99 = 8901, which also shows that the four refusals before it took nothing.
  expect(await send('骑士勋章')).toMatchObject({ dm_error: 0, gold: 8901 })
  host.room('gone')
  expect(await send('玫瑰')).toMatchObject({ error_msg: expect.stringContaining('下架') })
  // The first wish is taken back before the next, so that the refusal below can come only from the
  // ended live.
  host.room('gone', false)
  host.room('over')
  expect(await send('玫瑰')).toMatchObject({ error_msg: '直播已结束' })
  const box = { typ: gifts.惊喜盒.gift_id, live_id: room.liveid }
  expect(await post('PLAY_BOX_OPEN', box)).toMatchObject({ error_msg: '直播已结束' })
  // One message and one payment remain from the whole test, both from the single gift that went
  // through.
  expect([told('gift').length, await diamonds()]).toEqual([1, 8901])
})

test('an order from the bag is carried out once, however often it is sent, and the bag is full again tomorrow', async () => {
  const { post, told, diamonds } = await enterRoom()
  const before = await diamonds()
  // Each call logs in anew, so the bag is read from what was kept and not from the memory of the
  // first log-in.
  const goods = async () => (await (await enterRoom()).get('BUSI_BAG_GOOD_SUMMARY')).tabs[0].goods
  const full = await goods()
  // The first good is used up whole. Counts are negative because goods leave the bag.
  const [{ gid, typ, num }, ...others] = full
  const { oid } = await post('BUSI_BAG_GEN_ORDER_ID', { gid, typ, count: -num })
  const params = { gid, typ, oid, count: -num, ...room }
  // The second round sends the same `oid`. It gets the same answer, but the room hears of one
  // gift, as the line after the loop checks.
  for (const _ of [1, 2])
    expect(await post('BUSI_BAG_GOOD_OPER', params)).toMatchObject({ dm_error: 0, num: 0 })
  expect(told('gift')).toMatchObject([{ gift: { gift_id: gid }, gift_num: num }])
  // Nothing of this good is left, so not even an order for a single one is given out. An `oid`
  // that was not given out is refused as well.
  expect((await post('BUSI_BAG_GEN_ORDER_ID', { gid, typ, count: -1 })).dm_error).not.toBe(0)
  expect((await post('BUSI_BAG_GOOD_OPER', { ...params, oid: 'mine' })).dm_error).not.toBe(0)
  // A good that is used up disappears from the list instead of staying with a count of 0.
  expect(await goods()).toEqual(others)
  expect(await diamonds()).toBe(before)
  // One day in milliseconds. The clock is faked, so the bag's new day comes at once.
  vi.setSystemTime(Date.now() + 86_400_000)
  expect(await goods()).toHaveLength(full.length)
})

test('a lucky gift pays its prize into the wallet before it answers, and the winner is told', async () => {
  const { send, told, diamonds } = await enterRoom(',lucky')
  const before = await diamonds()
  const { gold } = await send('幸运星')
  // The price of 5 goes out and the prize of 2500 comes in, so the answer already shows 2495 more
  // than before.
  expect(gold).toBe(before - 5 + 2500)
  expect(told('gift')[0]).toMatchObject({ prize_large: { show: 1 }, prize_total: { show: 1 } })
  expect(told('prize_pop')).toMatchObject([{ gift_name: '幸运星', reward: 2500 }])
})

test('whoever gives much in a month becomes a noble, and comes in like one', async () => {
  const { host, get, send, told } = await enterRoom('&diamonds=50000')
  const status = async () => (await get('BUSI_NOBLE_LEVEL_INFO', { id: 1001, aggs: 'iconn' })).data
  // `promotion` is what the next rank needs: 10,000 at first, and 20,000 once the first rank is
  // reached.
  expect(await status()).toMatchObject({ level: 0, exp: 0, promotion: 10_000, name: '' })
  await send('梦幻城堡')
  await send('玫瑰')
  // Two gifts were sent, but the rise is told once, for the gift that passed the mark.
  expect(told('noble_levelup')).toMatchObject([{ icon: expect.stringContaining('nobles/1.') }])
  expect(await status()).toMatchObject({ level: 1, rexp: 10_000, promotion: 20_000, name: '骑士Ⅰ' })
  // The sender comes in again, now with a rank, which is what brings the entrance effect.
  host.roomLink.arrive(host.world.people.get(1001))
  expect(told('pub_spe_effects')).toMatchObject([
    {
      go_effcet: expect.stringContaining('.svga'),
      paragraph: [{ typ: 5, rank_spe_effect: { is_done: true } }, {}],
    },
  ])
})

test('a room can be asked for all that happens there now and then', async () => {
  const { host, told } = await enterRoom()
  // Fakes the timers too, after the log-in, because what a wish sets off is spread over time.
  vi.useFakeTimers()
  // Each row holds the wish, the type of message to wait for, how many must come within ten
  // seconds, and what the last of them looks like.
  for (const [wish, tp, count, like] of [
    ['gifts', 'gift', 70, { gift: { res_type: 1 } }],
    ['numbers', 'gift', 3, { gift_num: 1314 }],
    ['spine', 'gift', 1, { gift: { res_type: 3, res_url: expect.stringContaining('/effects/') } }],
    ['film', 'gift', 1, { gift: { res_type: 4 } }],
    ['noble', 'pub_spe_effects', 1, {}],
    ['news', 'bcst', 1, { urlt: 2 }],
    ['winner', 'popup', 1, { receiver: { id: expect.any(Number) } }],
    ['prize', 'prize_pop', 1, { reward: expect.any(Number) }],
  ] as const) {
    // Several wishes bring messages of the same type, so each row counts from what was there
    // before it.
    const before = told(tp).length
    host.room(wish)
    await vi.advanceTimersByTimeAsync(10_000)
    expect(told(tp)).toHaveLength(before + count)
    expect(told(tp).at(-1)).toMatchObject(like)
  }
})
