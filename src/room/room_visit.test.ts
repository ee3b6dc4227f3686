import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../base/app_event_bus'
import { RoomSwitchEvent } from '../base/events'
import { newRecord } from '../models/record'
import { RoomInfo } from '../models/room_info'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage } from '../testing/fake_page'
import { fakeUser, logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { RoomAction } from './room_action'
import { RoomPageState } from './room_page_state'

const rooms = [1, 2, 3, 4, 5].map(id =>
  newRecord(RoomInfo, { room_id: `live${id}`, stream_addr: `rtmp://${id}`, userInfo: fakeUser({ id }) }),
)

let host: FakeHost
let action: RoomAction

/** Opens the pager at a room, without its views: tests make and end the pages as the pager does. */
function visit(first: number, list: RoomInfo[] | null = rooms): RoomAction {
  const room = (list ?? rooms)[first] as RoomInfo
  action = new RoomAction(fakePage('/roomPage'), { rooms: list, room, source: 'live_feed' })
  action.begin()
  return action
}

function openPage(index: number): RoomPageState {
  const page = new RoomPageState(action, { index, pageFlag: true, layers: [] })
  page.begin()
  return page
}

const linkCalls = () =>
  host.calls
    .filter(({ channel }) => channel === 'kadu.room.link.bridge')
    .map(({ method, args }) => {
      const { roomid, tp } = args as { roomid?: string; tp?: string }
      return method === 'sendMessage' ? tp : `${method} ${roomid}`
    })

const say = (message: object) => host.call('kadu.room.link.bridge', 'onMessage', message)
const settle = () => vi.advanceTimersByTimeAsync(1000)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost({
    ...fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 1 } }),
    'kadu/stream_plugin': { createPuller: { id: 7 } },
  })
})
afterEach(() => {
  action.end()
  vi.useRealTimers()
})

describe('swiping through rooms', () => {
  it('leaves each room before it enters the next', async () => {
    visit(3)
    const first = openPage(3)
    await settle()
    const second = openPage(4)
    await settle()
    expect(linkCalls()).toEqual(['enterRoom live4', 'c.jr'])
    action.pager.page = 4
    first.end()
    await settle()
    expect(linkCalls().slice(2)).toEqual(['leaveRoom live4', 'c.lr', 'enterRoom live5', 'c.jr'])
    second.end()
    expect(linkCalls().slice(6)).toEqual(['leaveRoom live5', 'c.lr'])
  })

  it('changes nothing by half a swipe and back', async () => {
    visit(0)
    const page = openPage(0)
    await settle()
    openPage(1).end()
    await settle()
    expect(linkCalls()).toEqual(['enterRoom live1', 'c.jr'])
    expect(action.currentPage).toBe(page)
  })

  it('joins no room that was left while its answers were on their way', async () => {
    host.answer(
      fakeServices({
        ROOM_LIVE_STAT: () => new Promise(done => setTimeout(done, 500, { dm_error: 0, alive: 1 })),
      }),
    )
    visit(0)
    const page = openPage(0)
    await vi.advanceTimersByTimeAsync(100)
    page.end()
    await settle()
    expect(linkCalls()).toEqual([])
  })
})

it('leaves its room while other rooms lie above it, and comes back', async () => {
  const below = visit(0)
  const page = openPage(0)
  await settle()
  const above = visit(1)
  openPage(1)
  await settle()
  expect(linkCalls().slice(2)).toEqual(['leaveRoom live1', 'c.lr', 'enterRoom live2', 'c.jr'])
  const turns = [below, above].map(({ pager }) => vi.spyOn(pager, 'animateTo').mockReturnValue())
  AppEventBus.fire(new RoomSwitchEvent('live9', 0))
  await settle()
  expect(turns.map(turn => turn.mock.calls.length)).toEqual([0, 1])
  above.end()
  await settle()
  expect(linkCalls().slice(6)).toEqual(['leaveRoom live2', 'c.lr', 'enterRoom live1', 'c.jr'])
  expect([page.active, page.overlayShown]).toEqual([true, true])
  below.end()
})

describe('jumping to a room', () => {
  // The list goes round, so page 7 shows the third of five rooms.
  it.each([
    ['a new one', 7, 'live9', 8, ['live2', 'live3', 'live9', 'live4']],
    ['one further down', 7, 'live5', 8, ['live2', 'live3', 'live5', 'live4']],
    ['one before', 7, 'live1', 6, ['live2', 'live1', 'live3', 'live4']],
    ['one before, from the first page', 0, 'live5', 1, ['live4', 'live1', 'live5', 'live2']],
  ])('finds %s beside the present room', (_, page, roomId, target, list) => {
    visit(0)
    action.pager.setCount(100)
    action.pager.jumpTo(page)
    const turn = vi.spyOn(action.pager, 'animateTo').mockReturnValue()
    action.insertAndJumpRoom(roomId, { source: 'broadcast' })
    expect(turn).toHaveBeenCalledWith(target)
    const first = Math.max(page, target) - 2
    expect(list.map((_room, place) => action.roomAt(first + place).room_id)).toEqual(list)
    expect([action.takeEntrySource(), action.takeEntrySource()]).toEqual(['broadcast', 'live_feed'])
  })
})

describe('in a room', () => {
  it('shows the end only when the service tells of it', async () => {
    visit(0)
    const page = openPage(0)
    await settle()
    expect(page.liveEnded).toBe(false)
    await say({ b: { ev: 's.m' }, ms: [{ tp: 'end' }] })
    expect(page.liveEnded).toBe(true)
    // Other rooms open above this one: it must be left by then, and half a swipe must not enter it again.
    openPage(1).end()
    await settle()
    expect(linkCalls()).toEqual(['enterRoom live1', 'c.jr', 'leaveRoom live1', 'c.lr'])
    page.end()

    host.answer({ 'kadu.base.bridge': { ntHttpGet: () => Promise.reject(new Error('offline')) } })
    visit(1)
    const offline = openPage(1)
    await settle()
    expect(offline.liveEnded).toBe(false)
    expect(linkCalls()).toContain('enterRoom live2')
  })

  it('sends a kicked viewer away however the notice is closed', async () => {
    visit(0)
    openPage(0)
    await settle()
    const { navigator } = action.context
    await say({ b: { ev: 's.d' }, c: '你已被踢出直播间' })
    const leave = vi.spyOn(navigator, 'popUntil')
    navigator.top?.close()
    await settle()
    expect(leave).toHaveBeenCalled()
  })
})
