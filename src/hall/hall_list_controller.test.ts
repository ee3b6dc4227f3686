import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppRouter } from '../app/router/app_router'
import { CurrentRoom } from '../app/session/current_room'
import { AppEventBus } from '../base/app_event_bus'
import { FollowChangeEvent, HomeTabChangedEvent } from '../base/events'
import { shared } from '../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { PagerController } from '../ui/pagers/pager_controller'
import { FollowLiveLoader } from './follow_live_loader'
import { HallListController } from './hall_list_controller'
import type { LiveListLoader } from './live_list_loader'

const SECOND = 1000
const MINUTE = 60 * SECOND

let host: FakeHost
let pager: PagerController
let list: HallListController

const live = (id: number, creator: object = {}) => ({
  type: 'live',
  info: { id: `r${id}`, stream_addr: `rtmp://${id}`, creator: { id, portrait: 'https://img/p', ...creator } },
})
const page = (ids: number[], more: object = {}) => ({ dm_error: 0, data: ids.map(id => live(id)), ...more })
const answer = (reply: unknown, service = 'HALL_HOME') => host.answer(fakeServices({ [service]: reply }))
/** The rooms come after this many milliseconds. */
const late = (milliseconds: number, reply: unknown) => () =>
  new Promise(resolve => setTimeout(() => resolve(reply), milliseconds))
const hosts = (of: LiveListLoader = list) => of.feed.lives.map(({ info }) => info.userInfo.id)
const requests = () => host.paramsOf('HALL_HOME')
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const changeTab = async (key: string) => {
  AppEventBus.fire(new HomeTabChangedEvent(key))
  await pass()
}
/** As if the list were this far from its top. */
const scrollTo = (scrollTop: number) => {
  const element = Object.assign(new EventTarget(), { scrollTop, clientHeight: 600, scrollHeight: 5000 })
  list.scroll.attach(Object.assign(element, { scrollTo: vi.fn() }) as unknown as HTMLElement)
  return element
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost()
  pager = new PagerController()
  list = new HallListController(fakePage('/main'), pager, 0)
  shared(CurrentRoom).watchedRoom = null
})

afterEach(() => {
  list.end()
  vi.useRealTimers()
})

const open = async (reply: unknown = page([1, 2, 3], { has_more: 1, offset: 3 })) => {
  answer(reply)
  startState(list)
  await pass(300)
}

describe('rooms', () => {
  it('pages on without a repeated host, and an empty last page keeps the rows', async () => {
    await open()
    answer(page([3, 4], { has_more: 1, offset: 5 }))
    await list.loadMore()
    expect(hosts()).toEqual([1, 2, 3, 4])
    expect(list.rows.map(row => row.length)).toEqual([2, 2])
    answer(page([], { has_more: 0, offset: 5 }))
    await list.loadMore()
    await list.loadMore()
    expect(hosts()).toEqual([1, 2, 3, 4])
    expect(requests()).toEqual([{ offset: 0 }, { offset: 3 }, { offset: 5 }])
    expect(host.argsOf('probeLiveStream')).toEqual([
      { urls: ['rtmp://1', 'rtmp://2', 'rtmp://3'] },
      { urls: ['rtmp://4'] },
    ])
  })

  it('leaves out what has no host or picture, and banners that lead nowhere', async () => {
    const noPicture = live(2, { portrait: '' })
    const onlyCover = live(3, { portrait: '', live_cover: 'https://img/c' })
    const data = [null, { info: null }, live(0), noPicture, onlyCover]
    const unknown = { image: 'https://img/b', link: 'lorvan://pname=nothing' }
    const ticker = [
      null,
      { image: 'https://img/b' },
      unknown,
      { image: 'https://img/b', link: 'https://web' },
    ]
    await open({ dm_error: 0, data, banner: { ticker } })
    expect(hosts()).toEqual([3])
    expect(list.feed.banners).toEqual([{ image: 'https://img/b', link: 'https://web' }])
  })

  it('never mixes an older answer into a newer list', async () => {
    await open()
    answer(late(SECOND, page([3, 4], { has_more: 1, offset: 9 })))
    void list.loadMore()
    await pass()
    answer(page([7, 8], { has_more: 1, offset: 2 }))
    await list.load()
    await pass(SECOND)
    expect(hosts()).toEqual([7, 8])
    expect(list.feed.offset).toBe(2)

    answer(late(SECOND, page([1])))
    void list.load()
    await pass()
    answer(page([9]))
    await list.load()
    await pass(SECOND)
    expect(hosts()).toEqual([9])
  })

  it('opens a tapped room with the whole list', async () => {
    const openRooms = vi.spyOn(AppRouter, 'openRooms').mockImplementation(() => {})
    await open()
    const rooms = list.feed.lives.map(({ info }) => info)
    list.openRoom(rooms[1] as (typeof rooms)[0])
    expect(openRooms).toHaveBeenCalledWith(list.context, { rooms, room: rooms[1], source: 'live_feed' })
    openRooms.mockRestore()
  })
})

describe('without rooms', () => {
  it.each([
    ['offline', null, 3, []],
    ['offline', { dm_error: 0, data: 'no list' }, 3, []],
    ['refused', { dm_error: 7, error_msg: '服务繁忙' }, 1, ['7 服务繁忙']],
    ['empty', page([]), 1, []],
  ])('says that it is %s, and one tap loads again', async (standIn, reply, tries, told) => {
    answer(reply)
    startState(list)
    expect(list.standIn).toBe('loading')
    await pass(300 + 2 * 500)
    expect(list.standIn).toBe(standIn)
    expect(requests()).toHaveLength(tries)
    expect(host.toasts()).toEqual(told)
    answer(page([1]))
    list.retry()
    expect(list.standIn).toBe('loading')
    await pass()
    expect(list.standIn).toBeNull()
  })

  it('keeps the rows when a refresh fails, and says so to whoever pulled', async () => {
    await open()
    answer(null)
    void list.load()
    await pass(SECOND)
    expect(host.toasts()).toEqual([])
    void list.pullToRefresh()
    await pass(SECOND)
    expect(host.toasts()).toEqual(['网络请求失败，请稍后再试'])
    expect(hosts()).toEqual([1, 2, 3])
  })
})

describe('by itself', () => {
  it('loads anew every minute, only at the top, on its tab and outside a room', async () => {
    await open()
    const reloads = async () => {
      const before = requests().length
      await pass(MINUTE)
      return requests().length - before
    }
    expect(await reloads()).toBe(1)
    scrollTo(300)
    expect(await reloads()).toBe(0)
    scrollTo(0)
    shared(CurrentRoom).watchedRoom = list.feed.lives[0]?.info ?? null
    expect(await reloads()).toBe(0)
    shared(CurrentRoom).watchedRoom = null
    await changeTab('mine')
    expect(await reloads()).toBe(0)
    await changeTab('live')
    expect(await reloads()).toBe(1)
    list.end()
    expect(await reloads()).toBe(0)
  })

  it('goes back to the top only after more than three minutes on other tabs', async () => {
    await open()
    const element = scrollTo(300) as unknown as HTMLElement
    await pass(2 * MINUTE)
    await changeTab('live')
    expect(requests()).toHaveLength(1)
    await pass(4 * MINUTE)
    await changeTab('live')
    expect(requests()).toHaveLength(2)
    expect(element.scrollTo).toHaveBeenCalledWith(expect.objectContaining({ top: 0 }))
  })

  it('loads anew when its page comes back to the front', async () => {
    await open()
    pager.jumpTo(1)
    await pass(20 * SECOND)
    pager.jumpTo(0)
    await pass()
    expect(requests()).toHaveLength(2)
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
  list.expose(record(1))
  list.expose(record(2))()
  await pass(SECOND)
  await scroll()
  expect(reports()).toEqual([[1]])
  list.expose(record(3))
  await scroll()
  expect(reports()).toEqual([[1]])
  await pass(SECOND)
  await scroll()
  expect(reports()).toEqual([[1], [3]])
})

it('follows what the user follows', async () => {
  const followed = new FollowLiveLoader(list.context, pager, 1)
  answer(page([5]), 'HALL_FOLLOW')
  startState(followed)
  await pass()
  expect(hosts(followed)).toEqual([5])
  expect(followed.feed.hasMore).toBe(false)
  answer(page([]), 'HALL_FOLLOW')
  AppEventBus.fire(new FollowChangeEvent(5, false))
  await pass()
  expect(followed.standIn).toBe('empty')
  followed.end()
})
