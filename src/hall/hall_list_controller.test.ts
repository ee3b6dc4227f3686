import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppRouter } from '../app/router/app_router'
import { CurrentRoom } from '../app/session/current_room'
import { AppEventBus } from '../base/app_event_bus'
import { FollowChangeEvent, HomeTabChangedEvent } from '../base/events'
import { appLifecycle } from '../platform/host/app_lifecycle'
import { shared } from '../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { PagerController } from '../ui/pagers/pager_controller'
import { FollowLiveLoader } from './follow_live_loader'
import { HallListController } from './hall_list_controller'
import type { LiveListState } from './live_list_state'

const SECOND = 1000
const MINUTE = 60 * SECOND

let host: FakeHost
let pager: PagerController
let hall: HallListController

const live = (id: number, creator: object = {}) => ({
  type: 'live',
  info: { id: `r${id}`, stream_addr: `rtmp://${id}`, creator: { id, portrait: 'https://img/p', ...creator } },
})
const page = (ids: number[], more: object = {}) => ({ dm_error: 0, data: ids.map(id => live(id)), ...more })
const answer = (reply: unknown, service = 'HALL_HOME') => host.answer(fakeServices({ [service]: reply }))
const hosts = (of: LiveListState = hall) => of.list.rows.map(({ info }) => info.userInfo.id)
const requests = () => host.paramsOf('HALL_HOME')
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const changeTab = async (key: string) => {
  AppEventBus.fire(new HomeTabChangedEvent(key))
  await pass()
}
/** As if the list were this far from its top. */
const scrollTo = (scrollTop: number) => {
  const element = Object.assign(new EventTarget(), { scrollTop, clientHeight: 600, scrollHeight: 5000 })
  hall.list.scroll.attach(Object.assign(element, { scrollTo: vi.fn() }) as unknown as HTMLElement)
  return element
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost()
  pager = new PagerController()
  hall = new HallListController(fakePage('/main'), pager, 0)
  shared(CurrentRoom).watchedRoom = null
})

afterEach(() => {
  hall.end()
  vi.useRealTimers()
})

const open = async (reply: unknown = page([1, 2, 3], { has_more: 1, offset: 3 })) => {
  answer(reply)
  startState(hall)
  await pass(300)
}

describe('rooms', () => {
  it('pages on without a repeated host, and an empty last page keeps the rows', async () => {
    await open()
    answer(page([3, 4], { has_more: 1, offset: 5 }))
    await hall.list.loadMore()
    expect(hosts()).toEqual([1, 2, 3, 4])
    expect(hall.rows.map(row => row.length)).toEqual([2, 2])
    answer(page([], { has_more: 0, offset: 5 }))
    await hall.list.loadMore()
    await hall.list.loadMore()
    expect(hosts()).toEqual([1, 2, 3, 4])
    expect(requests()).toEqual([{ offset: 0 }, { offset: 3 }, { offset: 5 }])
    expect(host.argsOf('probeLiveStream')).toEqual([
      { urls: ['rtmp://1', 'rtmp://2', 'rtmp://3'] },
      { urls: ['rtmp://4'] },
    ])
  })

  it('leaves out what has no host or picture or cannot be read, and banners that lead nowhere', async () => {
    const noPicture = live(2, { portrait: '' })
    const onlyCover = live(3, { portrait: '', live_cover: 'https://img/c' })
    const wronglyTyped = live(4, { id: '4' })
    const data = [null, { info: null }, live(0), noPicture, wronglyTyped, onlyCover]
    const unknown = { image: 'https://img/b', link: 'lorvan://pname=nothing' }
    const ticker = [
      null,
      { image: 'https://img/b' },
      unknown,
      { image: 'https://img/b', link: 'https://web' },
    ]
    await open({ dm_error: 0, data, banner: { ticker } })
    expect(hosts()).toEqual([3])
    expect(hall.banners).toEqual([{ image: 'https://img/b', link: 'https://web' }])
  })

  it('opens a tapped room with the whole list', async () => {
    const openRooms = vi.spyOn(AppRouter, 'openRooms').mockImplementation(() => {})
    await open()
    const rooms = hall.list.rows.map(({ info }) => info)
    hall.openRoom(rooms[1] as (typeof rooms)[0])
    expect(openRooms).toHaveBeenCalledWith(hall.context, { rooms, room: rooms[1], source: 'live_feed' })
    openRooms.mockRestore()
  })
})

it('says why the service refuses, whoever has asked', async () => {
  await open({ dm_error: 7, error_msg: '服务繁忙' })
  expect([hall.list.standIn, shownToast(hall.context)]).toEqual(['refused', '7 服务繁忙'])
})

describe('by itself', () => {
  it('loads anew every minute on its tab and outside a room, and shows it at the top', async () => {
    await open()
    const reloads = async () => {
      const before = requests().length
      await pass(MINUTE)
      return requests().length - before
    }
    expect(await reloads()).toBe(1)
    const ended = hall.list.rows
    scrollTo(300)
    expect([await reloads(), hall.list.rows === ended]).toEqual([1, true])
    scrollTo(0)
    shared(CurrentRoom).watchedRoom = hall.list.rows[0]?.info ?? null
    expect(await reloads()).toBe(0)
    shared(CurrentRoom).watchedRoom = null
    await changeTab('mine')
    expect(await reloads()).toBe(0)
    await changeTab('live')
    expect(await reloads()).toBe(1)
    hall.end()
    expect(await reloads()).toBe(0)
  })

  it.each([
    ['another app', async () => appLifecycle.change('paused'), async () => appLifecycle.change('resumed')],
    ['another tab of the home page', () => changeTab('mine'), () => changeTab('live')],
    ['the page beside it', async () => pager.jumpTo(1), async () => pager.jumpTo(0)],
  ])('keeps everything for a glance at %s, and begins anew after a long time', async (_, leave, comeBack) => {
    await open()
    const lookAway = async (milliseconds: number) => {
      const before = requests().length
      await leave()
      await pass(milliseconds)
      await comeBack()
      await pass()
      return requests().length - before
    }
    const element = scrollTo(0) as unknown as HTMLElement
    expect(await lookAway(5 * SECOND)).toBe(0)
    expect(await lookAway(20 * SECOND)).toBe(1)
    scrollTo(300)
    await pass(4 * MINUTE)
    expect(await lookAway(2 * MINUTE)).toBe(1)
    expect(element.scrollTo).not.toHaveBeenCalled()
    expect(await lookAway(4 * MINUTE)).toBe(1)
    expect(hall.list.scroll.element?.scrollTo).toHaveBeenCalledWith(expect.objectContaining({ top: 0 }))
  })
})

it('reports the cards that are still shown when the list comes to rest, twice a second at most', async () => {
  await open()
  const element = scrollTo(10)
  const scroll = async () => {
    for (const _ of [1, 2]) element.dispatchEvent(new Event('scroll'))
    await pass(400)
  }
  const record = (uid: number) => ({ type: 'live', live_id: `r${uid}`, uid, position: uid })
  const reports = () =>
    host
      .argsOf('track')
      .map(event => JSON.parse((event as { infos: string }).infos).map(({ uid }: { uid: number }) => uid))
  hall.expose(record(1))
  hall.expose(record(2))()
  await pass(SECOND)
  await scroll()
  expect(reports()).toEqual([[1]])
  hall.expose(record(3))
  await scroll()
  expect(reports()).toEqual([[1]])
  await pass(SECOND)
  await scroll()
  expect(reports()).toEqual([[1], [3]])
})

it('follows what the user follows', async () => {
  const followed = new FollowLiveLoader(hall.context, pager, 1)
  answer(page([5]), 'HALL_FOLLOW')
  startState(followed)
  await pass()
  expect(hosts(followed)).toEqual([5])
  expect(followed.list.hasMore).toBe(false)
  answer(page([]), 'HALL_FOLLOW')
  AppEventBus.fire(new FollowChangeEvent(5, false))
  await pass()
  expect(followed.list.standIn).toBe('empty')
  followed.end()
})
