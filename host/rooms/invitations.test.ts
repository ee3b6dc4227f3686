// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startRoom } from '../testing/start_room'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/** Whoever holds the phone is live. */
async function goLive(search = '?room=quiet&pk=60') {
  const phone = startRoom(search)
  const { host, packets } = phone
  // biome-ignore lint/suspicious/noExplicitAny: answers have no common shape
  const ask = (key: string, params = {}): Promise<any> => host.callService('get', key, params)
  // The order matters: the start needs the id from the first call, and invitations are refused
  // unless the entered room is an open live of the user's own.
  const { id: liveid } = (await host.callService('get', 'ROOM_LIVE_PRE', null)) as { id: string }
  await host.callService('post', 'ROOM_LIVE_START', { id: liveid, name: '晚上好' })
  phone.enter(liveid)
  const { friends } = await ask('LIVE_FRIEND')
  /** What came of links and PKs since it was asked last. */
  const heard = (seconds: number) => {
    // The clock moves first, then what has piled up is read and thrown away, so a second call
    // returns just what is new. With 0 seconds it collects what was told at once. Chat and gifts
    // are left out, as their `tp` does not match.
    vi.advanceTimersByTime(seconds * 1000)
    const items = packets.flatMap(({ ms = [] }) => ms).filter(({ tp }) => /pk_|_pk|link/.test(tp))
    packets.length = 0
    return items
  }
  const kinds = (seconds: number) => heard(seconds).map(({ tp }) => tp)
  const invite = (invitee_id: number, type: string, link_id: string | null = null) =>
    ask('LIVE_PK_INVITE', { liveid, invitee_id, type, link_id })
  return { ...phone, liveid, ask, heard, kinds, invite, friends: friends.map(({ id }: { id: number }) => id) }
}

test('friends who are live accept, refuse or do not answer', async () => {
  const { friends, invite, heard, kinds, ask, liveid } = await goLive()
  // The manner is the remainder by which `#answerOf` decides: 0 refuses, 1 accepts, 2 does not
  // answer.
  const friend = (manner: number) => friends.find((id: number) => id % 3 === manner)
  await invite(friend(0), 'link')
  expect(heard(6)).toMatchObject([{ tp: 'link_refuse', c: expect.stringContaining('拒绝') }])
  await invite(friend(2), 'pk')
  // Six seconds outlast the longest delay of a spoken answer, 5 seconds, but not the 30 seconds of
  // patience. The next 30 bring the total to 36, so the refusal has come by then.
  expect(heard(6)).toEqual([])
  expect(heard(30)).toMatchObject([{ tp: 'pk_refuse', c: expect.stringContaining('没有回应') }])

  await invite(friend(1), 'link')
  const [start] = heard(6)
  expect(start).toMatchObject({ tp: 'link_start', home: { id: 1001 }, away: { id: friend(1) } })
  // The invitation carries no link id while a link is running, so it is refused at once and leaves
  // that link as it was.
  expect((await invite(friend(0), 'link')).dm_error).toBe(1)
  // With the id of the running link the fight begins inside it, which is why the start is
  // `link_pk_start` and not `pk_start`.
  await invite(friend(1), 'pk', start.linkid)
  expect(kinds(6)).toEqual(['link_pk_start', 'pk_round_rank'])
  // The end of the fight leaves the link standing; `link_end` comes only when the link itself is
  // stopped below.
  expect(kinds(80)).toEqual(['pk_end', 'pk_end_res'])
  await ask('LIVE_PK_STOP_LINK', { live_id: liveid })
  expect(kinds(0)).toEqual(['link_end'])
})

test('a search takes a moment, can be given up, and finds somebody who is free', async () => {
  const { ask, kinds, host } = await goLive()
  await ask('LIVE_PK_MATCH', { act: 'start' })
  // A search first looks after 3 seconds at the earliest, so this cancels it in time. Its timer
  // still fires within the 20 seconds, but finds its search gone and does nothing.
  expect((await ask('LIVE_PK_MATCH', { act: 'cancel' })).dm_error).toBe(0)
  expect(kinds(20)).toEqual([])
  host.room('unanswered')
  await ask('LIVE_PK_MATCH', { act: 'start' })
  expect(kinds(60)).toEqual([])
  // The search has been looking again every 5 seconds, so 6 seconds are enough for the next look
  // to find a partner.
  host.room('unanswered', false)
  expect(kinds(6)).toEqual(['pk_start', 'pk_blood', 'pk_round_rank'])
  // The match has cleared the search and made a link, and so there is nothing left to give up.
  expect(await ask('LIVE_PK_MATCH', { act: 'cancel' })).toMatchObject({ dm_error: 1 })
})

test('of two invitations one can be accepted, and none after its time', async () => {
  const { ask, heard, kinds, host, liveid } = await goLive()
  const respond = ({ u, link_id }: { u: { id: number }; link_id: string }, act: string) =>
    ask('LIVE_PK_RESPONSE', { liveid, inviter_id: u.id, act, link_id })
  host.room('courted')
  const [link, pk] = heard(0)
  expect([link.tp, pk.tp]).toEqual(['link_invite', 'pk_invite'])
  expect(link.u.id).not.toBe(pk.u.id)
  expect((await respond(pk, 'accept_pk')).dm_error).toBe(0)
  expect(kinds(0)).toEqual(['pk_start', 'pk_blood', 'pk_round_rank'])
  // The inviter of the link is not part of the running duet, so `#begin` returns false.
  expect((await respond(link, 'accept_link')).dm_error).toBe(1)
  // A refusal returns before the check for a valid invitation. It succeeds although the failed
  // attempt above has already removed this one.
  expect((await respond(link, 'refuse_link')).dm_error).toBe(0)

  host.room('linkover')
  host.room('invited')
  // One second past the patience of 30, the invitation has been dropped. The last item is taken
  // because the end of the earlier link may come before it.
  const late = heard(31).at(-1)
  expect((await respond(late, 'accept_link')).dm_error).toBe(1)
  expect(kinds(5)).toEqual([])
})

test('an own PK brings gifts from both audiences, and ends with the live', async () => {
  const { ask, heard, host, liveid, packets } = await goLive('?pk=300')
  host.room('pk')
  // The first item is the start of the fight, whose `pkid` and `away` are needed for both lists.
  // Three minutes give the audiences time to send gifts.
  const start = heard(180)[0]
  const { list } = await ask('PK_RANK_LIST', { find_uid: 1001, pk_id: start.pkid, live_id: liveid })
  const others = await ask('PK_RANK_LIST', { find_uid: start.away.id, pk_id: start.pkid })
  expect([list.length, others.list.length].every(count => count > 2)).toBe(true)
  expect(list[0]).toMatchObject({ gold_num: expect.any(Number), relation: expect.any(String) })
  await host.callService('post', 'ROOM_LIVE_STOP', { id: liveid })
  host.roomLink.leave(liveid)
  packets.length = 0
  expect(heard(300)).toEqual([])
  // A timer left over here would go on acting for a live that has ended.
  expect(vi.getTimerCount()).toBe(0)
  host.world.duets.refresh()
  expect(host.world.duets.of(liveid)).toBeUndefined()
})

test.each([
  ['pktwice', ['pk_start', 'pk_start', 'pk_blood', 'pk_blood', 'pk_round_rank', 'pk_round_rank'], 1],
  ['pklate', [], 2],
  ['pklost', ['pk_start'], 2],
])('messages may come badly: %s', async (wish, expected, seconds) => {
  const { host, kinds } = await goLive(`?room=quiet,${wish}`)
  host.room('pk')
  expect(kinds(seconds)).toEqual(expected)
})

test('somebody disappears, and the room hears of it later', async () => {
  const { host, kinds } = await goLive()
  host.room('pk')
  // This takes the messages of the start out of the way, so that the later checks see just what
  // follows the disappearance.
  kinds(1)
  host.room('vanished')
  expect(kinds(7)).toEqual([])
  // Seven seconds were silent and two more bring the news, so it comes between the seventh and the
  // ninth second.
  expect(kinds(2)).toEqual(['link_end'])
})
