// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { me, room, startRoom } from '../testing/start_room'

beforeEach(() => {
  localStorage.clear()
  // Time now passes only when a test advances it, for the timers and for the date.
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/** What a room heard of its link and its PK. */
function startPk(search = '') {
  const phone = startRoom(search)
  // Reads the packets anew at each call, so emptying `packets` makes a test hear only what
  // follows.
  const heard = () => phone.packets.flatMap(({ ms = [] }) => ms).filter(({ tp }) => /pk_|_pk|link/.test(tp))
  const last = (tp: string) => heard().findLast(item => item.tp === tp)
  const give = (name: string, liveId: string) => {
    const live = phone.host.world.rooms.find(liveId)
    const gift = phone.host.world.gifts.find(one => one.name === name)
    if (live && gift) phone.host.roomLink.giveOwn(live, gift, 1)
  }
  return { ...phone, heard, last, give, kinds: () => heard().map(({ tp }) => tp) }
}

test('at any time some rooms of the hall are in a PK, and both sides tell the same of it', async () => {
  const { host, enter, heard } = startPk()
  const { rooms, duets } = host.world
  const joined = () => {
    duets.refresh()
    return rooms.live().filter(({ room: { id } }) => duets.of(id)?.contest?.stage === 'fight')
  }
  // A hundred steps of a minute each. A PK takes two rooms, hence more than one.
  for (let minute = 0; minute < 100; minute++) {
    expect(joined().length).toBeGreaterThan(1)
    vi.advanceTimersByTime(60_000)
  }
  const hall = (await host.callService('get', 'HALL_HOME', { offset: 0 })) as { data: unknown[] }
  const marked = hall.data.map(item => JSON.stringify(item).includes('tags/pk.png'))
  const fighting = rooms.live().map(live => joined().some(({ room: { id } }) => id === live.room.id))
  // The hall may list fewer rooms than are live, so only as many are compared as it shows, in the
  // same order.
  expect(marked).toEqual(fighting.slice(0, marked.length))

  const ids = duets.of(joined()[0]?.room.id ?? '')?.rooms.map(({ id }) => id) ?? []
  const [one, other] = ids.map(id => {
    enter(id)
    const [start, score] = heard()
    return { start, score }
  })
  expect(one?.start).toMatchObject({
    tp: 'join_pk_room',
    stream_addr: rooms.find(ids[1] ?? '')?.stream_addr,
    home: { link_info: { live_Id: ids[0] } },
    away: { link_info: { live_Id: ids[1] } },
  })
  expect(one?.start.countdown).toBeGreaterThan(0)
  // The partner's room gets the same message with home and away exchanged, and with the stream of
  // the first room.
  expect(other?.start).toEqual({
    ...one?.start,
    stream_addr: rooms.find(ids[0] ?? '')?.stream_addr,
    home: one?.start.away,
    away: one?.start.home,
  })
  // The score, however, is not turned round: both rooms get it in the same order.
  expect(other?.score).toEqual(one?.score)
  expect(one?.score.income[0].num + one?.score.income[1].num).toBeGreaterThan(0)
})

test('a PK runs from its start through gifts, end, result and penalty to the next, and to the end of the link', () => {
  const { host, packets, enter, heard, kinds, last, give } = startPk('?room=quiet&pk=60')
  enter()
  host.room('pk')
  const start = last('pk_start')
  expect(start).toMatchObject({ countdown: 60, penalty_time: 18, home: { id: 2001 } })
  give('花束', room)
  expect(last('pk_blood').income).toContainEqual({ uid: 2001, num: 99 })
  // The score comes with the gift itself, but the ranking waits for the next regular look, which
  // is at most half a second away.
  vi.advanceTimersByTime(1000)
  expect(last('pk_round_rank')).toMatchObject({
    rank_list: [{ user: { id: me }, gold_num: 99, first_blood: 1, mvp: 0 }],
    other_rank: [],
  })

  // The other side hears of it when the viewer changes rooms, and gifts count there, too.
  const there = start.away.link_info.live_Id
  enter(there)
  // One of the 60 seconds has passed.
  expect(last('join_pk_room').countdown).toBe(59)
  give('口红', there)
  expect(last('pk_blood').income).toContainEqual({ uid: start.away.id, num: 166 })

  packets.length = 0
  // Only 59 seconds were left, so this runs into the penalty. The ranking comes first because the
  // last gift had not been ranked yet.
  vi.advanceTimersByTime(60_000)
  expect(kinds()).toEqual(['pk_round_rank', 'pk_end', 'pk_end_res'])
  // 166 against 99 wins for the away side.
  expect(last('pk_end_res')).toMatchObject({ win_uid: start.away.id, rank_list: [{ mvp: 1 }] })
  // Given in the penalty, this no longer counts: the scores below are still 99 and 166.
  give('花束', there)
  enter(there)
  expect(heard()).toMatchObject([
    { tp: 'join_pk_room', countdown: 0 },
    { tp: 'pk_blood', income: [{ num: 99 }, { num: 166 }] },
    { tp: 'pk_end_res' },
  ])
  packets.length = 0
  vi.advanceTimersByTime(3 * 60_000)
  // The link has stayed the same, so the next PK begins with link_pk_start. Its ranking is told
  // once though nobody gives, because its scores differ from those told last.
  expect(kinds()).toEqual(['link_pk_start', 'pk_round_rank', 'pk_end', 'pk_end_res', 'link_end'])
})

test('a room that is left says nothing more of its PK', () => {
  const { host, packets, enter } = startPk()
  enter()
  host.room('pk')
  host.roomLink.leave(room)
  packets.length = 0
  vi.advanceTimersByTime(10 * 60_000)
  expect(packets).toEqual([])
  // Leaving has to end the chain of looks too, in which each one sets the timer for the next.
  expect(vi.getTimerCount()).toBe(0)
})
