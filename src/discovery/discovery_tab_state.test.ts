import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppRouter } from '../app/router/app_router'
import { AppEventBus } from '../base/app_event_bus'
import { DiscoveryVisibleEvent } from '../base/events'
import type { PageContext } from '../platform/pages/page_state'
import { pageRoute } from '../platform/pages/route'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast, startState } from '../testing/fake_page'
import { fakeUser, logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import type { DiscoveryPerson } from './discovery_person'
import { DiscoveryTabState } from './discovery_tab_state'

/** Every picture that was asked for, and those that nobody waits for any more. */
const pictures = { asked: [] as string[], dropped: [] as string[] }
class FakeImage {
  complete = false
  #src = ''
  set src(address: string) {
    this.#src = address
    pictures.asked.push(decodeURIComponent(address))
  }
  removeAttribute() {
    pictures.dropped.push(decodeURIComponent(this.#src))
  }
  set onload(done: () => void) {
    done()
  }
}

let host: FakeHost
let page: PageContext
let tab: DiscoveryTabState

const person = (id: number, user: object = {}) => ({
  type: 'user',
  info: {
    live_id: '',
    relation: 'befollow',
    user: { id, portrait: `https://p/${id}`, albums: [`https://a/${id}`], ...user },
  },
})
const people = (from: number, count: number, more: object = {}) => ({
  dm_error: 0,
  data: Array.from({ length: count }, (_, place) => person(from + place)),
  ...more,
})
const answer = (reply: unknown) => host.answer(fakeServices({ HALL_USER_RECOMMEND: reply }))
const requests = () => host.paramsOf('HALL_USER_RECOMMEND')
const shown = () => tab.list.rows.map(({ user }) => user.id)
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const seen = () =>
  (host.argsOf('track') as { eid: string; infos: string }[])
    .filter(({ eid }) => eid === 'hall_card_show')
    .map(({ infos }) => infos)

const open = async (reply: unknown) => {
  answer(reply)
  tab = startState(new DiscoveryTabState(page))
  await pass()
}
const chooseFilter = async (change: () => void) => {
  tab.openFilterSheet()
  change()
  page.navigator.top?.close()
  await pass(500)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('Image', FakeImage)
  resetApp()
  logInAs(fakeUser({ gender: 1 }))
  host = fakeHost()
  page = fakePage('/main')
  page.route.part = 'discovery'
  Object.assign(pictures, { asked: [], dropped: [] })
})
afterEach(() => {
  tab.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('shows who has something to show, and reports the card that is looked at', async () => {
  const data = [
    person(1, { portrait: '' }),
    person(2, { albums: [''], videos: [] }),
    null,
    { type: 'user', info: null },
    person(3),
    person(4, { albums: null, videos: [{ url: 'https://v/4', cover: 'https://c/4' }] }),
  ]
  await open({ dm_error: 0, has_more: 0, offset: 6, data })
  expect(shown()).toEqual([3, 4])
  expect(requests()).toEqual([{ offset: 0, need_gender: 2, age_range: '0,0', gender: 1 }])
  expect(pictures.asked.some(address => address.includes('https://c/4'))).toBe(true)
  await pass(1000)
  expect(seen()).toEqual(['[{"card_type": user, "card_id": 3, "card_uid": 3, "pos": 0}]'])
})

it('asks for the next cards and pictures ahead of the finger, and drops those that it has passed', async () => {
  await open(people(1, 20, { has_more: 1, offset: 20 }))
  answer(people(21, 5, { has_more: 0, offset: 25 }))
  tab.pager.setCount(21)
  tab.pager.jumpTo(11)
  await pass()
  expect(requests()).toHaveLength(1)
  tab.pager.jumpTo(12)
  await pass()
  expect(requests()).toHaveLength(2)
  expect(shown()).toHaveLength(25)
  for (const id of [14, 15, 16, 17])
    expect(pictures.asked.some(address => address.includes(`a/${id}&`))).toBe(true)
  expect(pictures.dropped.some(address => address.includes('a/2&'))).toBe(true)
  expect(pictures.dropped.some(address => address.includes('a/14&'))).toBe(false)
})

it('begins anew with another filter, and leaves everything as it was with the same one', async () => {
  await open(people(1, 20, { has_more: 1, offset: 20 }))
  tab.pager.jumpTo(3)
  await chooseFilter(() => {
    tab.filter.sex = '女性'
    tab.filter.sex = '不限'
  })
  expect([requests().length, tab.pager.page]).toEqual([1, 3])
  answer(people(50, 2))
  await chooseFilter(() => Object.assign(tab.filter, { sex: '女性', minAge: 18, maxAge: 50 }))
  expect(requests().at(-1)).toEqual({ offset: 0, need_gender: 0, age_range: '18,0', gender: 1 })
  expect([shown(), tab.pager.page]).toEqual([[50, 51], 0])
})

it('takes a filter that is chosen while a refresh is under way', async () => {
  await open(people(1, 3))
  answer(() => new Promise(() => {}))
  tab.refresh.show()
  await pass(500)
  answer(people(9, 1))
  await chooseFilter(() => Object.assign(tab.filter, { sex: '男性', minAge: 20, maxAge: 30 }))
  expect(requests().at(-1)).toMatchObject({ need_gender: 1, age_range: '20,30' })
  expect(shown()).toEqual([9])
  expect(tab.refresh.mode).not.toBe('refresh')
})

it.each([
  ['shows new people after a refresh', 0, [9]],
  ['leaves the card to whoever has turned to it meanwhile', 1, [1, 2, 3]],
])('%s', async (_, page, expected) => {
  await open(people(1, 3))
  answer(() => {
    tab.pager.jumpTo(page)
    return people(9, 1)
  })
  tab.refresh.show()
  await pass(500)
  expect([shown(), tab.pager.page]).toEqual([expected, page])
})

it('keeps the cards when a refresh is refused, and says why', async () => {
  await open(people(1, 3))
  answer({ dm_error: 1001, error_msg: '太快了' })
  tab.refresh.show()
  await pass(500)
  expect(shown()).toEqual([1, 2, 3])
  expect(shownToast(page)).toBe('1001 太快了')
})

it('reports no card that nobody can see, and the first one when it is seen at last', async () => {
  await open(people(1, 2))
  page.route.part = 'mine'
  await pass(1000)
  page.route.part = 'discovery'
  const profile = page.navigator.push(pageRoute({ build: () => null }))
  await pass(1000)
  expect(seen()).toEqual([])
  profile.close()
  await pass(1000)
  expect(seen()).toHaveLength(1)
})

it('goes on from the same place after an answer that holds nobody', async () => {
  await open(people(1, 10, { has_more: 1, offset: 10 }))
  answer({ dm_error: 0 })
  tab.pager.setCount(11)
  tab.pager.jumpTo(3)
  await pass()
  answer(people(11, 5))
  tab.pager.jumpTo(4)
  await pass()
  expect(requests().map(params => (params as { offset: number }).offset)).toEqual([0, 10, 10])
  expect(shown()).toHaveLength(15)
})

it('rests its films before it opens a room', async () => {
  const openRooms = vi.spyOn(AppRouter, 'openRooms').mockImplementation(() => {})
  const plays: boolean[] = []
  const stop = AppEventBus.on(DiscoveryVisibleEvent, ({ visible }) => plays.push(visible))
  await open(people(1, 1))
  tab.openLiveRoom(tab.list.rows[0] as DiscoveryPerson)
  await pass()
  expect([plays, openRooms.mock.calls.length]).toEqual([[false], 1])
  stop()
  openRooms.mockRestore()
})
