import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../testing/fake_room'
import { linkPkLayer } from './link_pk_layer'
import type { LinkPkState } from './link_pk_state'

const side = (id: number) => ({ id, nick: `主播${id}`, link_info: { live_Id: `live${id}` } })
const sides = { home: side(1), away: side(2), linkid: 'l1', stream_addr: 'stream2' }
const link = { tp: 'link_start', ...sides }
const pk = { tp: 'pk_start', ...sides, pkid: 'p1', countdown: 60, penalty_time: 30 }
const blood = {
  tp: 'pk_blood',
  income: [
    { uid: 1, num: 5 },
    { uid: 2, num: 3 },
    { uid: 9, num: 99 },
  ],
}

let fake: FakeRoom<LinkPkState>
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const now = () => [fake.layer.phase, fake.layer.seconds]

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(linkPkLayer)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('leads from a link through a PK back to the room alone', async () => {
  await fake.say(link)
  await pass(5)
  expect([now(), fake.room.sharesScreen]).toEqual([['link', 5], true])
  expect(fake.host.argsOf('startPullStream')).toMatchObject([{ stream: 'stream2' }])
  await fake.say({ ...pk, tp: 'link_pk_start', stream_addr: '' })
  expect(now()).toEqual(['intro', 3])
  await pass(3)
  expect(now()).toEqual(['pk', 57])
  await fake.say(blood)
  expect(fake.layer.scores).toEqual({ home: 5, away: 3 })
  await pass(57)
  expect(now()).toEqual(['penalty', 30])
  await pass(30)
  expect([now(), fake.layer.scores.home]).toEqual([['link', 0], 0])
  await fake.say({ tp: 'link_end' })
  expect([now()[0], fake.room.sharesScreen, fake.layer.message]).toEqual(['none', false, null])
  await fake.say({ ...link, stream_addr: null })
  // The next one is not shown with the picture of the last.
  expect(fake.host.argsOf('startPullStream')).toHaveLength(1)
})

it('shows whoever comes late the time that is left', async () => {
  await fake.say({ ...pk, tp: 'join_pk_room', countdown: 0, penalty_time: null })
  expect(now()).toEqual(['penalty', 120])
})

it.each([
  ['an end before the start', [{ tp: 'pk_end' }, { tp: 'pk_end_res', win_uid: 1 }], ['none', 0]],
  ['a start that comes twice', [pk, blood, pk], ['pk', 60]],
  ['the end of a link that never was', [{ tp: 'link_end' }], ['none', 0]],
  ['a start without anybody', [{ tp: 'pk_start', countdown: 5 }], ['pk', 5]],
])('takes %s', async (_, messages, then) => {
  for (const message of messages) await fake.say(message)
  expect(now()).toEqual(then)
  if (messages.length === 3) expect(fake.layer.scores.home).toBe(5)
})

it.each([
  [1, true],
  [2, false],
  [0, null],
])('tells who has won: %s', async (win_uid, won) => {
  const giver = { user: { id: 7 }, gold_num: 9, mvp: 1 }
  await fake.say(pk, { tp: 'pk_end' }, { tp: 'pk_end_res', win_uid, other_rank: [giver] })
  expect(fake.layer.result).toMatchObject({ won, mvpSide: 'away', mvp: { user: { id: 7 } } })
  expect(now()[0]).toBe('penalty')
})
