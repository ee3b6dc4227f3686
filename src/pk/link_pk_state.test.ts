import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../base/app_event_bus'
import { RoomSwitchEvent } from '../base/events'
import { fakeServices } from '../testing/fake_host'
import { startState } from '../testing/fake_page'
import { enterFakeRoom, type FakeRoom } from '../testing/fake_room'
import { fakeUser } from '../testing/fake_user'
import { PkContributionListState } from './bar/pk_contribution_list'
import { PkResultOverlay } from './bar/pk_result_overlay'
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
  expect([fake.layer.scores, fake.layer.homeShare]).toEqual([{ home: 5, away: 3 }, 5 / 8])
  await pass(57)
  expect(now()).toEqual(['penalty', 30])
  await pass(30)
  expect([now(), fake.layer.scores.home]).toEqual([['link', 0], 0])
  await fake.say({ tp: 'link_end' })
  expect([now()[0], fake.room.sharesScreen, fake.layer.message]).toEqual(['none', false, null])
  await fake.say({ ...link, stream_addr: null })
  // The next one is not shown with the picture of the last.
  expect(fake.host.argsOf('startPullStream')).toHaveLength(1)
  await fake.say({ tp: 'link_end' }, link)
  await pass(1)
  expect(fake.host.argsOf('startPullStream')).toHaveLength(2)
})

it('knows how far a PK has come while the app rested', async () => {
  await fake.say(pk)
  vi.setSystemTime(Date.now() + 70_000)
  await pass(1)
  expect(now()).toEqual(['penalty', 19])
  vi.setSystemTime(Date.now() + 70_000)
  await pass(1)
  expect(now()).toEqual(['link', 52])
})

it.each([
  ['as a penalty that goes on', 82_000, ['penalty', 8]],
  ['as a penalty that is over', 95_000, ['link', 5]],
])('takes an end that waited for the app to come back %s', async (_, away, then) => {
  await fake.say(pk)
  vi.setSystemTime(Date.now() + away)
  await fake.say({ tp: 'pk_end' }, { tp: 'pk_end_res', win_uid: 1 })
  expect(now()).toEqual(then)
})

it('shows whoever comes late the time that is left', async () => {
  await fake.say({ ...pk, tp: 'join_pk_room', countdown: 0, penalty_time: null })
  expect(now()).toEqual(['penalty', 120])
})

it('takes a PK that is told again no further back than it is', async () => {
  const start = { ...pk, tp: 'link_pk_start' }
  await fake.say(link, start, start)
  expect(now()).toEqual(['intro', 3])
  await pass(13)
  await fake.say(start)
  expect(now()).toEqual(['pk', 47])
  // After a time without a connection.
  await fake.say({ ...pk, tp: 'join_pk_room', countdown: 20 })
  expect(now()).toEqual(['pk', 20])
  await fake.say({ tp: 'pk_end' }, start)
  expect(now()[0]).toBe('penalty')
  await pass(30)
  await fake.say(start)
  expect(now()[0]).toBe('link')
})

it('leaves no picture behind, also of a link that ends before the host has made its puller', async () => {
  const pullers = () => ['createPuller', 'releasePuller'].map(method => fake.host.argsOf(method).length)
  await fake.say(link, { ...link, linkid: 'l2', stream_addr: 'stream3' }, { tp: 'link_end' })
  await pass(1)
  expect([pullers(), fake.host.argsOf('startPullStream')]).toEqual([[1, 1], []])
  await fake.say(link)
  fake.room.suspend()
  await pass(1)
  expect([pullers(), fake.room.sharesScreen]).toEqual([[2, 2], false])
})

it.each([
  ['an end before the start', [{ tp: 'pk_end' }, { tp: 'pk_end_res', win_uid: 1 }], ['none', 0]],
  ['a start that comes twice', [pk, blood, pk], ['pk', 60]],
  ['a result without an end', [pk, { tp: 'pk_end_res', win_uid: 1 }], ['penalty', 30]],
  ['the end of a link that never was', [{ tp: 'link_end' }], ['none', 0]],
  ['a start without anybody', [{ tp: 'pk_start', countdown: 5 }], ['pk', 5]],
])('takes %s', async (_, messages, then) => {
  for (const message of messages) await fake.say(message)
  expect(now()).toEqual(then)
  if (messages.length === 3) expect(fake.layer.scores.home).toBe(5)
})

it.each([
  [1, true, ['pk_victory', 'pk_lose']],
  [2, false, ['pk_lose', 'pk_victory']],
  [0, null, ['pk_equles']],
])('tells who has won: %s', async (win_uid, won, fromLeft) => {
  const giver = { user: { id: 7 }, gold_num: 9, mvp: 1 }
  await fake.say(pk, { tp: 'pk_end' }, { tp: 'pk_end_res', win_uid, other_rank: [giver] })
  expect(fake.layer.result).toMatchObject({ won, mvpSide: 'away', mvp: { user: { id: 7 } } })
  expect([fake.layer.giversFor('home').length, fake.layer.giversFor('away').length]).toEqual([0, 1])
  expect(now()[0]).toBe('penalty')
  const html = renderToStaticMarkup(createElement(PkResultOverlay, { state: fake.layer }))
  const pictures = [...html.matchAll(/<img[^>]*_(pk_(?:victory|lose|equles))/g)]
  expect(pictures.map(([, name]) => name)).toEqual(fromLeft)
})

it('lists those who gave for one side, also whom nobody knows', async () => {
  const list = [{ gold_num: 9 }, { gold_num: 8 }, { user: { id: 7 }, gold_num: 3 }]
  fake.host.answer(fakeServices({ PK_RANK_LIST: { dm_error: 0, list } }))
  await fake.say(pk)
  const state = startState(new PkContributionListState(fake.room.context, { pk: fake.layer, side: 'away' }))
  await pass(0)
  expect(fake.host.paramsOf('PK_RANK_LIST')).toEqual([{ find_uid: 2, pk_id: 'p1', live_id: 'live2' }])
  expect(state.list.rows.map(({ gold_num }) => gold_num)).toEqual([9, 8, 3])
  const ids = [7, fake.room.ownUid, undefined]
  const offers = ids.map(id =>
    state.offersFollow({ user: id ? fakeUser({ id }) : null, relation: null } as never),
  )
  expect(offers).toEqual([true, false, false])
  state.end()
})

it('keeps the list of givers open when the PK is over, until the room is left', async () => {
  const { navigator, route } = fake.room.context
  await fake.say(pk)
  void fake.layer.openGivers('home')
  await vi.dynamicImportSettled()
  await pass(95)
  expect(now()[0]).toBe('link')
  expect(navigator.top).not.toBe(route)
  fake.leave()
  expect(navigator.top).toBe(route)
})

it('leads viewers over to the other room, and a broadcaster to the card of the other one', async () => {
  const switched = vi.fn()
  const stop = AppEventBus.on(RoomSwitchEvent, switched)
  const showPerson = vi.spyOn(fake.room, 'showPerson')
  const { navigator } = fake.room.context
  await fake.say(pk)
  fake.layer.tapPicture('away')
  expect([navigator.stack.length, showPerson.mock.calls]).toEqual([2, []])
  navigator.top?.close()
  Object.assign(fake.room, { isOwn: true })
  fake.layer.tapPicture('away')
  expect(navigator.stack).toHaveLength(1)
  const home = { hostUid: 2, liveId: 'live2' }
  expect(showPerson).toHaveBeenCalledWith(expect.objectContaining({ id: 2 }), { home })
  stop()
})
