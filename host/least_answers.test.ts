// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { callChannel } from './channels/channels'
import { onFileServer } from './file_server'
import { logIn, me } from './testing/log_in'
import { room, startRoom } from './testing/start_room'

beforeEach(() => {
  localStorage.clear()
  // All timers are faked here, so the minutes that answers and streams take pass at once.
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/**
 * `quiet` also keeps people from answering private messages by themselves.
 */
const least = '?answers=least&room=quiet'

test('services leave out what holds nothing, but no 0 that says something, and refuse where they know none', async () => {
  const { get, post } = logIn(least)
  const { dm_error, user } = await get('USER_INFO', { id: 2001, aggs: 'numrelations' })
  // `dm_error` is 0 and has to be there all the same: that 0 says that the call went well.
  expect([dm_error, user.id, user.num_followers > 0]).toEqual([0, 2001, true])
  // Collects the fields that hold an empty text, 0 or false. There must be none, since such fields
  // are left out altogether.
  expect(Object.values(user).filter(value => value === '' || value === 0 || value === false)).toEqual([])
  const { users } = await get('USER_RELATION_FANS', { id: me })
  expect(users[0].user).toHaveProperty('nick')
  // The user inside a list is a shorter record: it has the name but not the counts that were asked
  // for through `aggs` above.
  expect(users[0].user).not.toHaveProperty('num_followers')
  expect(await get('KADU_GET_DETAIL_BY_CERT_NO', { cert_no: '1' })).toMatchObject({ data: { real_name: '' } })
  expect(await get('CERTIFICATION_DETAIL')).toMatchObject({ dm_error: 0, data: '' })
  expect(await get('RI_GMS_GET_ANCHOR')).toMatchObject({ dm_error: 404 })
  // Without a purchase the relation is refused with 404. The same question after the purchase gets
  // a status of 1.
  expect(await get('BUSI_PVTFRIEND_RELATION', { ids: me, zuid: 2001 })).toMatchObject({ dm_error: 404 })
  expect(await post('BUSI_PVTFRIEND_BUY', { receiver: 2001, typ: 1 })).toMatchObject({ dm_error: 0 })
  expect(await get('BUSI_PVTFRIEND_RELATION', { ids: me, zuid: 2001 })).toMatchObject({
    data: [{ status: 1 }],
  })
})

test('what is new in an album is shown a minute later, and kept whole', async () => {
  const { host, get, post } = logIn(least)
  const { albums = [] } = (await get('USER_INFO', { id: me })).user
  const all = [...albums, 'http://localhost/new.webp']
  const shown = async () => (await get('USER_INFO', { id: me })).user.albums ?? []
  // The answer to the change still has the old album, though the host already holds the new one
  // whole, as the next line shows.
  expect((await post('USER_UPDATE_PROFILE', { albums: all })).user.albums ?? []).toEqual(albums)
  expect([await shown(), host.world.people.get(me).albums]).toEqual([albums, all])
  // One minute, after which readers get the new picture as well.
  vi.advanceTimersByTime(60_000)
  expect(await shown()).toEqual(all)
})

test('calls whose answer nobody needs do their work and answer nothing', async () => {
  const { host } = startRoom(least)
  const answered = vi.fn()
  // Not awaited, because this promise is not expected to settle; awaiting it would hang the test.
  void callChannel(host, 'kadu.room.link.bridge', 'enterRoom', { roomid: room }).then(answered)
  await vi.advanceTimersByTimeAsync(60_000)
  // The room has been entered, yet after a minute `answered` has no calls.
  expect([host.roomLink.liveId, answered.mock.calls]).toEqual([room, []])
  // Stands for a user who says no. The call then settles with null.
  host.screens.ask = async () => false
  expect(await callChannel(host, 'kadu.share.bridge', 'shareByWX', {})).toBeNull()
})

test('rooms answer only the lines that they refuse', () => {
  const { enter, send } = startRoom(least)
  enter()
  // An accepted line comes back as a public message with no reply of its own; an empty one gets a
  // reply with `err` 1.
  expect(send('c.ch', { c: '晚上好' })).toMatchObject([{ ms: [{ tp: 'pub' }] }])
  expect(send('c.ch', { c: '' })).toMatchObject([{ b: { ev: 'c.ch', err: 1 } }])
})

test("an own live's link and PK carry the other room's id, and its stream rests after a phone call", async () => {
  const { host, packets, enter } = startRoom(least)
  const { id } = (await host.callService('get', 'ROOM_LIVE_PRE', null)) as { id: string }
  await host.callService('post', 'ROOM_LIVE_START', { id, name: '晚上好' })
  enter(id)
  for (const wish of ['invited', 'pk', 'linkover'] as const) {
    // Emptied in place, because the host goes on writing into this same array.
    packets.length = 0
    host.room(wish)
    // Turns each packet's room into its owner. At least one packet must come, and none may belong
    // to the own room.
    const rooms = packets.map(({ liveid }) => host.world.rooms.find(liveid)?.creator.id)
    expect([wish, rooms.length > 0, rooms.includes(me)]).toEqual([wish, true, false])
  }
  const alive = async () => ((await host.callService('get', 'ROOM_LIVE_STAT', { id })) as { alive?: 1 }).alive
  expect(await alive()).toBe(1)
  // Plays the part of the phone call: the page's visibility changes, the stream stops, and 8
  // seconds later it runs again.
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await alive()).toBeFalsy()
  vi.advanceTimersByTime(8000)
  expect(await alive()).toBe(1)
})

test('files have the address of another site, and web pages their own', () => {
  const here = '["http://localhost:5173/host/gifts/rose.webp","http://localhost:5173/host/web/help"]'
  // The replaced text includes the gift's path, so the address of the web page keeps its host.
  const there = here.replace('localhost:5173/host/gifts', '127.0.0.1:5173/host/gifts')
  // The same function works in both directions: applied to its own result it gives back the first
  // text.
  expect([onFileServer(here), onFileServer(there)]).toEqual([there, here])
})
