// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Answer } from '../testing/log_in'
import { me, room, startRoom } from '../testing/start_room'
import { fill } from './phrasebook'
import { thanks } from './talk/small_talk'

/**
 * Parts without text, such as a person, count as empty, so a chat line yields just "：" and its
 * words. An item without a paragraph gives undefined.
 */
const wordsOf = (item: { paragraph?: { c?: string }[] }) => item.paragraph?.map(({ c }) => c ?? '').join('')

beforeEach(() => {
  localStorage.clear()
  // The room speaks by timers, so the clock is held before a room starts and moves only when a
  // test says so.
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

test('what the viewer writes comes back by its kind, with the one whom it mentions', () => {
  const { send, enter } = startRoom('?room=quiet')
  expect(enter('2005001')).toEqual([{ liveid: '2005001', b: { ev: 'c.jr' } }])
  // Sending returns the packets it caused: first the answer to the command, then the line as the
  // room hears it.
  const [answer, echo] = send('c.ch', { c: '晚上好', gift_barrage_type: 0, to: 4001 })
  expect(answer.b).toEqual({ ev: 'c.ch' })
  expect(echo.ms).toMatchObject([
    {
      tp: 'pub',
      paragraph: [{ typ: 5, user: { id: me } }, { c: '：晚上好' }, { typ: 6, user: { id: 4001 } }],
    },
  ])
  // The second packet is the echo, and its first item shows what became of the line.
  const kinds = [1, 2, 3].map(kind => send('c.ch', { c: '你好', gift_barrage_type: kind })[1].ms[0])
  expect(kinds).toMatchObject([
    { tp: 'barrage', type: 'rocket' },
    { tp: 'barrage', type: 'private_friend_barrage' },
    { tp: 'room_boardcast', type: 'big_speaker', c: '你好', liveid: '2005001', from: { id: me } },
  ])
  // A like gets not even an answer, unlike a chat line.
  expect(send('c.lk', { id: 2 })).toEqual([])
  expect(send('c.fl')[0].ms).toMatchObject([{ tp: 'sys', paragraph: [{ user: { id: me } }, {}] }])
})

test('who has been muted is silent, who has been kicked is gone, and helpers are marked', async () => {
  const { host, packets, enter } = startRoom()
  enter()
  const { houseRules } = host.world
  const idsOf = (users: readonly { id: number }[]) => users.map(({ id }) => id)
  // The first two guests are the ones muted and kicked, and all others become helpers, so whoever
  // speaks afterwards should carry the mark. The zeros merely satisfy the types if guests are
  // lacking.
  const [silent = 0, gone = 0, ...helpers] = idsOf(host.roomLink.present(room))
  houseRules.act('chat_forbid_5m', 2001, 2001, silent)
  houseRules.act('kick_user_24h', 2001, 2001, gone)
  houseRules.managers(2001).uids.push(...helpers)
  // Lines from before the rules took effect must not count.
  packets.length = 0
  // 280 seconds stay within the five minutes of the mute, after which the silent guest could speak
  // again.
  await vi.advanceTimersByTimeAsync(280_000)
  const lines = packets.flatMap(({ ms = [] }) => ms).filter(({ tp }) => tp === 'pub')
  // The broadcaster's lines begin with a plain text that has no user, so filtering leaves the
  // guests.
  const speakers = lines.map(({ paragraph }) => paragraph[0].user).filter(Boolean)
  expect(speakers.length).toBeGreaterThan(50)
  expect(idsOf(speakers)).not.toContain(silent)
  // Who is kicked must also be missing from those present, while who is muted may stay and just
  // not speak.
  expect(idsOf([...speakers, ...host.roomLink.present(room)])).not.toContain(gone)
  expect(speakers.find(({ id }) => helpers.includes(id))).toMatchObject({ is_manager: 1 })
})

// In the first three rows the wish brings about the refusal. In the others the line itself does:
// its kind, its 16 characters, or nothing but a space.
test.each([
  ['muted', { c: '你好' }, 2000],
  ['check', { c: '你好' }, 2001],
  ['poor', { c: '你好', gift_barrage_type: 1 }, 4004],
  ['quiet', { c: '你好', gift_barrage_type: 2 }, 1],
  ['quiet', { c: '字'.repeat(16), gift_barrage_type: 3 }, 1],
  ['quiet', { c: ' ' }, 1],
])('a line is refused: %s %j', (wish, params, err) => {
  const { send, enter } = startRoom(`?room=quiet,${wish}`)
  enter()
  // The array has a single entry, so a refused line has no echo in the room.
  expect(send('c.ch', params)).toMatchObject([{ b: { ev: 'c.ch', err }, c: expect.any(String) }])
})

test('the end of a session ends no evening', () => {
  const { host, packets, send, enter } = startRoom()
  enter()
  host.expireSession()
  // The session has expired, yet the line is accepted without an error, and below the room keeps
  // talking.
  expect(send('c.ch', { c: '晚上好' })[0].b).toEqual({ ev: 'c.ch' })
  packets.length = 0
  vi.advanceTimersByTime(60_000)
  expect(packets.length).toBeGreaterThan(10)
})

test('who is refused hears nothing more of the room', () => {
  const { packets, enter } = startRoom('?room=refused')
  expect(enter()).toMatchObject([{ b: { ev: 'c.jr', err: 3000 } }])
  packets.length = 0
  vi.advanceTimersByTime(60_000)
  // The refusal was the last packet: a full minute brings nothing.
  expect(packets).toEqual([])
})

test('only the entered room speaks, hardly ever repeats itself, and ends when its broadcaster goes', () => {
  const { host, packets, send, enter } = startRoom()
  enter()
  vi.advanceTimersByTime(20_000)
  enter('2002001')
  // The first room is left only after the second has been entered. This late leave must not
  // silence the room that is now open.
  host.roomLink.leave(room)
  packets.length = 0
  vi.advanceTimersByTime(5 * 60_000)
  expect(new Set(packets.map(({ liveid }) => liveid))).toEqual(new Set(['2002001']))
  const lines = packets.flatMap(({ ms }) => ms).filter(({ tp }) => tp === 'pub')
  expect(lines.length).toBeGreaterThan(80)
  // More than 95 of 100 lines have to differ. A few repeats are allowed, since lines are put
  // together by chance.
  expect(new Set(lines.map(wordsOf)).size).toBeGreaterThan(lines.length * 0.95)

  send('c.ch', { c: '今天好累' })
  vi.advanceTimersByTime(4000)
  // A line whose last part mentions somebody is sought, because the broadcaster answers the viewer
  // by mentioning them. The four parts checked next are label, broadcaster, words and viewer.
  const answer = packets.flatMap(({ ms }) => ms ?? []).find(({ paragraph }) => paragraph?.at(-1).typ === 6)
  expect(answer.paragraph).toMatchObject([{}, { user: { id: 2002 } }, {}, { user: { id: me } }])

  host.room('over')
  // No time passes between the wish and this check, so the end is told at once.
  expect(packets.at(-1)).toMatchObject({ liveid: '2002001', ms: [{ tp: 'end' }] })
  host.roomLink.leave('2002001')
  packets.length = 0
  expect(send('c.lr', { live_id: '2002001' })).toEqual([])
  vi.advanceTimersByTime(60_000)
  expect(packets).toEqual([])
})

test('whoever gives is thanked once for what they give in a moment, by the name of the dearest', () => {
  const { host, packets, enter } = startRoom()
  enter()
  const { gifts, people, rooms } = host.world
  const given = gifts.filter(({ name }) => ['玫瑰', '蓝宝石', '奶茶'].includes(name))
  const live = rooms.find(room)
  // The gifts are given without moving the clock, so they fall into one moment and share one
  // thanks.
  for (const gift of given) if (live) host.roomLink.giveOwn(live, gift, 1)
  vi.advanceTimersByTime(2500)
  const lines = packets.flatMap(({ ms = [] }) => ms.map(wordsOf))
  const guest = people.get(me).nick
  const heard = given.map(({ name: gift }) => {
    // Which phrase is used is left to chance, so every phrase is filled in with this guest and
    // gift, and the lines that equal one of them are counted.
    const phrases = thanks.map(phrase => `主播 ：${fill(phrase, { guest, gift })}`)
    return lines.filter(line => phrases.includes(line)).length
  })
  // The counts follow the order of `gifts`: the first two are not thanked for by name, and the
  // third is, exactly once.
  expect(heard).toEqual([0, 0, 1])
})

test('a gift reaches the room, its board and the income of the day', async () => {
  const { host, packets, enter } = startRoom('?room=quiet')
  enter()
  const ask = (key: string, params: object) => host.callService('get', key, params) as Promise<never>
  // The income before the gift is kept because the day may already have some; the check is on the
  // increase.
  const { total } = await ask('BUSI_BILLBOARD_LIST', { id: 2001, type: 'point_day' })
  const { people, gifts } = host.world
  const gift = gifts.find(({ price }) => price > 9000)
  if (!gift) throw new Error('No dear gift')
  host.roomLink.give({
    sender: people.get(me),
    receiver: people.get(2001),
    gift,
    count: 2,
    consecutive: 1,
  })
  const income = total + 2 * gift.price
  // The four items must arrive in one packet and in this order, with the new income already
  // counted when it is told.
  expect(packets.find(({ ms }) => ms?.[0].tp === 'gift').ms).toMatchObject([
    { tp: 'gift', gift: { gift_id: gift.id }, gift_num: 2, consecutive: 1 },
    { tp: 'giftpub' },
    { tp: 'day_income', income },
    { tp: 'room_realtime_icon_list' },
  ])
  expect(await ask('BUSI_BILLBOARD_LIST', { id: 2001, type: 'point_day' })).toMatchObject({ total: income })
  // The giver has to lead the board with the price of both gifts. The empty objects ask for two
  // more places without caring who holds them.
  expect(await ask('ROOM_LIVE_STATISTIC', { id: room, type: 'c_board' })).toMatchObject({
    list: [{ gold_num: 2 * gift.price, users: { id: me } }, {}, {}],
  })
})

test('whoever follows in an own live is a fan from then on, each once, and whoever gives has watched', async () => {
  const { host, enter } = startRoom()
  const { relations, people } = host.world
  const ask = (method: 'get' | 'post', key: string, params = {}) =>
    host.callService(method, key, params) as Promise<Answer>
  const { id } = await ask('get', 'ROOM_LIVE_PRE')
  await ask('post', 'ROOM_LIVE_START', { id, name: '' })
  // Fans from before are counted first, so that those won during the live can be told apart.
  const before = relations.fansOf(me).length
  enter(id)
  host.gift('玫瑰')
  // The async form also lets promises settle between timers, over half an hour of the live.
  await vi.advanceTimersByTimeAsync(30 * 60_000)
  const { new_num, viewd_num, give_num } = await ask('get', 'ROOM_LIVE_STATISTIC', { id, type: 'end_page' })
  const fans = relations.fansOf(me)
  expect(new_num).toBeGreaterThan(5)
  // With 4 fans before and 6 new ones all three numbers must be 10. A fan counted twice would make
  // the set smaller than the list.
  expect([fans.length, new Set(fans).size, people.get(me).num_followers]).toEqual(
    Array(3).fill(before + new_num),
  )
  // A giver who was not counted as a viewer could push the givers above the viewers.
  expect(viewd_num).toBeGreaterThanOrEqual(give_num)
})
