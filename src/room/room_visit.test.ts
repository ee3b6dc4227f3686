import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { CurrentRoom } from '../app/session/current_room'
import { AppEventBus } from '../base/app_event_bus'
import { LiveEndedEvent, RoomSwitchEvent } from '../base/events'
import type { Shelf } from '../live/live_room'
import { noticesLayer } from '../live/notices'
import { videoLayer } from '../live/video/video_layer'
import { newRecord } from '../models/record'
import { RoomInfo, roomInfoForRoomId } from '../models/room_info'
import { appLifecycle } from '../platform/host/app_lifecycle'
import { PageContext } from '../platform/pages/page_state'
import { pageRoute, type Route } from '../platform/pages/route'
import { shared } from '../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, fakePages } from '../testing/fake_page'
import { fakeUser, logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { RoomAction } from './room_action'
import { RoomPageState } from './room_page_state'
import { stayTimeLayer } from './stay_time_layer'

const rooms = [1, 2, 3, 4, 5].map(id =>
  newRecord(RoomInfo, { room_id: `live${id}`, stream_addr: `rtmp://${id}`, userInfo: fakeUser({ id }) }),
)

let host: FakeHost
let action: RoomAction

/** The place of a room's page over another one. */
function roomPage(below: string): PageContext {
  const { navigator } = fakePage(below)
  return new PageContext(navigator, navigator.push(pageRoute({ name: '/roomPage', build: () => null })))
}

/** Opens the pager at a room, without its views: tests make and end the pages as the pager does. */
function visit(first: number, list: RoomInfo[] | null = rooms): RoomAction {
  const room = (list ?? rooms)[first] as RoomInfo
  action = new RoomAction(roomPage('/main'), { rooms: list, room, source: 'live_feed' })
  action.begin()
  return action
}

function openPage(index: number, layers: Shelf = [noticesLayer, stayTimeLayer]): RoomPageState {
  const page = new RoomPageState(action, { index, pageFlag: true, layers })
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

it('enters no room below the others, also when a swipe there comes to rest', async () => {
  const below = visit(0)
  const first = openPage(0)
  await settle()
  const next = openPage(1)
  const above = visit(3)
  openPage(3)
  below.pager.page = 1
  first.end()
  await settle()
  expect(linkCalls().slice(2)).toEqual(['leaveRoom live1', 'c.lr', 'enterRoom live4', 'c.jr'])
  above.end()
  await settle()
  expect(linkCalls().slice(6)).toEqual(['leaveRoom live4', 'c.lr', 'enterRoom live2', 'c.jr'])
  expect(next.overlayShown).toBe(true)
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
    const sources = () => [action.takeEntrySource(target), action.takeEntrySource(target)]
    expect(sources()).toEqual(['broadcast', 'live_feed'])
    // Another room than the one that it led to knows nothing of it.
    action.pager.jumpTo(page)
    action.insertAndJumpRoom('live8', { source: 'broadcast' })
    expect([action.takeEntrySource(page), ...sources()]).toEqual(Array(3).fill('live_feed'))
  })
})

describe('in a room', () => {
  it('shows the end only when the service tells of it', async () => {
    visit(0)
    const page = openPage(0)
    await settle()
    expect(page.liveEnded).toBe(false)
    const told = vi.fn()
    page.on(AppEventBus, LiveEndedEvent, told)
    await say({ b: { ev: 's.m' }, ms: [{ tp: 'end' }] })
    expect([page.liveEnded, told.mock.calls]).toEqual([true, [[new LiveEndedEvent(1, 'live1')]]])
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
    host.answer(fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 0 } }))
    await vi.advanceTimersByTimeAsync(5000)
    expect(offline.liveEnded).toBe(true)
  })

  it('asks whether the live goes on when the app comes back, until it is told', async () => {
    visit(0)
    const page = openPage(0)
    await settle()
    const away = async (alive: () => unknown) => {
      appLifecycle.change('paused')
      host.answer(fakeServices({ ROOM_LIVE_STAT: alive }))
      appLifecycle.change('resumed')
      await vi.advanceTimersByTimeAsync(6000)
    }
    await away(() => ({ dm_error: 0, alive: 1 }))
    expect(page.liveEnded).toBe(false)
    await away(vi.fn(() => ({ dm_error: 0, alive: 0 })).mockRejectedValueOnce(new Error('offline') as never))
    expect(page.liveEnded).toBe(true)
  })

  it('sends a kicked viewer away however the notice is closed', async () => {
    visit(0)
    openPage(0)
    await settle()
    const { navigator } = action.context
    await say({ b: { ev: 's.d' }, c: '你已被踢出直播间' })
    const leave = vi.spyOn(navigator, 'popUntil')
    navigator.back()
    await settle()
    expect(leave).toHaveBeenCalled()
  })

  it('says no word of a kick after a refused entry', async () => {
    visit(0)
    openPage(0)
    await settle()
    const { navigator } = action.context
    await say({ b: { ev: 'c.jr', err: 3000 }, c: '你无法进入' })
    await say({ b: { ev: 's.d' }, c: '你已被踢出直播间' })
    expect([navigator.stack.length, navigator.overlays.length]).toEqual([1, 1])
  })

  it('shows one notice after the other, and that the viewer is muted only while that is so', async () => {
    visit(0)
    openPage(0)
    await settle()
    const { navigator } = action.context
    const [muted, letOff] = ['s.cf', 's.dcf'].map(ev => ({ b: { ev } })) as [object, object]
    const warned = (c: string) => ({ b: { ev: 's.m' }, ms: [{ tp: 'pp', c }] })
    /** What is told, until there is nothing left. */
    const told = async (...messages: object[]) => {
      for (const message of messages) await say(message)
      const texts: string[] = []
      for (; navigator.stack.length > 2; await vi.advanceTimersByTimeAsync(0)) {
        const notice = navigator.top as Route
        texts.push((notice.options.build(notice) as { props: { content: string } }).props.content)
        notice.close()
      }
      return texts
    }
    expect(await told(muted, warned('一'), warned('二'), muted)).toEqual(['一', '二', '你已被禁言'])
    expect(await told(...Array(20).fill([muted, letOff]).flat(), muted)).toEqual(['你已被禁言'])
    expect(await told(warned('一'), muted, letOff)).toEqual(['一'])
  })

  it('is the watched one until it is left, and tells how long the viewer stays', async () => {
    const config = () => {
      // The platform knows who is in the room, and since when.
      const join_time = linkCalls().includes('c.jr') ? 5 : 0
      return { dm_error: 0, data: { is_report: true, join_time, report_interval: 60 } }
    }
    host.answer(fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 1 }, LIVE_ACT_TIME: config }))
    visit(0)
    const page = openPage(0)
    await settle()
    expect(shared(CurrentRoom).watchedRoom).toBe(rooms[0])
    await vi.advanceTimersByTimeAsync(120_000)
    const reports = () => host.paramsOf('LIVE_ROOM_TIME_REPORT')
    expect(reports()).toEqual(Array(2).fill({ live_id: 'live1', live_uid: 1, join_time: 5 }))
    page.end()
    await vi.advanceTimersByTimeAsync(120_000)
    expect([shared(CurrentRoom).watchedRoom, reports().length]).toEqual([null, 2])
  })

  it.each([
    ['plays', false, () => null],
    ['says nothing', false, () => new Promise(() => {})],
    ['cannot play', true, () => Promise.reject(new Error('no stream'))],
  ])(
    'without word of a picture, where the host %s, keeps its cover: %s',
    async (_, stays, startPullStream) => {
      host.answer({ 'kadu/stream_plugin': { startPullStream } })
      visit(0)
      const page = openPage(0, [videoLayer])
      await vi.advanceTimersByTimeAsync(11_000)
      expect(page.coverShown).toBe(stays)
    },
  )

  it('is entered again when the host fails', async () => {
    const enterRoom = vi.fn().mockRejectedValueOnce(new Error('no connection')).mockResolvedValue(null)
    host.answer({ 'kadu.room.link.bridge': { enterRoom } })
    visit(0)
    openPage(0)
    await vi.advanceTimersByTimeAsync(10_000)
    expect(linkCalls()).toEqual(['enterRoom live1', 'c.jr', 'enterRoom live1', 'c.jr'])
  })
})

it.each([
  ['gives way to its host', false, '', ['/main', 'userProfile'], false],
  ['gives way to its host when no list has it', true, '', ['/main', 'userProfile'], false],
  ['says so where a page lies over it', false, 'privateChat', ['/main', '/roomPage', 'privateChat'], true],
])('a live of a link that is over %s', async (_, needsLoad, above, names, says) => {
  fakePages('userProfile')
  host.answer(
    fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 0 }, HALL_INFOS: { dm_error: 0, lives: [] } }),
  )
  visit(0, [{ ...(rooms[0] as RoomInfo), needsLoad, hostUid: 1, fromLink: true, stayWhenOffline: false }])
  const page = openPage(0)
  const { navigator } = action.context
  if (above) navigator.push(pageRoute({ name: above, build: () => null }))
  await settle()
  expect([navigator.stack.map(({ name }) => name), page.liveEnded]).toEqual([names, says])
})

describe('a room of which only the id is known', () => {
  /** Turns to the page as the pager does. */
  const turnTo = async (index: number, before: RoomPageState) => {
    Object.assign(action.pager, { page: index, position: index })
    const page = openPage(index)
    before.end()
    await settle()
    return page
  }
  const jump = async () => {
    visit(0, rooms.slice(0, 1))
    expect(action.pageCount).toBe(1)
    const first = openPage(0)
    await settle()
    vi.spyOn(action.pager, 'animateTo').mockReturnValue()
    action.insertAndJumpRoom('live9')
    return turnTo(1, first)
  }

  it('is loaded once, for the way back, too', async () => {
    const live = { id: 'live9', creator: { id: 9, portrait: 'https://img/9' } }
    const record = { dm_error: 0, lives: [], live }
    host.answer(fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 1 }, HALL_INFOS: record }))
    const second = await jump()
    expect(second.cover).toBe('https://img/9')
    const back = await turnTo(0, second)
    const again = await turnTo(1, back)
    expect([again.cover, host.paramsOf('HALL_INFOS').length]).toEqual(['https://img/9', 1])
  })

  it.each([
    ['refused', { dm_error: 1 }],
    ['nowhere in the answer', { dm_error: 0, lives: [] }],
    ['without an id', { dm_error: 0, lives: [{ creator: { id: 9 } }] }],
    ['without a host', { dm_error: 0, live: { id: 'live9' } }],
  ])('gives way to the room before when it is %s', async (_, HALL_INFOS) => {
    host.answer(fakeServices({ ROOM_LIVE_STAT: { dm_error: 0, alive: 1 }, HALL_INFOS }))
    const missing = await jump()
    expect(linkCalls()).toEqual(['enterRoom live1', 'c.jr', 'leaveRoom live1', 'c.lr'])
    expect(action.pager.animateTo).toHaveBeenLastCalledWith(0)
    const back = await turnTo(0, missing)
    expect([back.liveId, action.pageCount, action.context.mounted]).toEqual(['live1', 1, true])
  })

  it('closes only its own page when there was none before', async () => {
    host.answer(fakeServices({ HALL_INFOS: { dm_error: 1, error_msg: '直播间不存在' } }))
    const room = roomInfoForRoomId('live9')
    action = new RoomAction(roomPage('search'), { rooms: null, room, source: 'search' })
    action.begin()
    openPage(0)
    await settle()
    expect(action.context.navigator.stack.map(({ name }) => name)).toEqual(['search'])
  })
})
