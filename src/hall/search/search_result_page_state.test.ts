/*
 * Drives SearchResultPageState through its public methods with a faked clock and a fake host,
 * without drawing anything. A typical test sets a reply with answer, types through find, lets the
 * search delay pass, and then looks at the rows, the requests sent, the tracked events or the
 * stored history.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppRouter } from '../../app/router/app_router'
import { Relations } from '../../net/people/relations'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { SearchHistory } from './search_history'
import { type FoundUser, SearchResultPageState } from './search_result_page_state'

let host: FakeHost
let search: SearchResultPageState

/**
 * A search result in the form the service sends. fields goes last, so a test can give the user a
 * live_id, for example.
 */
const user = (id: number, fields: object = {}) => ({
  type: 'user',
  live_id: '',
  relation: 'null',
  info: { id, nick: `用户${id}` },
  ...fields,
})
const results = (ids: number[], more: object = {}) => ({
  dm_error: 0,
  data: ids.map(id => user(id)),
  ...more,
})
const answer = (reply: unknown, service = 'HALL_USER_SEARCH') =>
  host.answer(fakeServices({ [service]: reply }))
/**
 * With 0 no time passes, but pending promises and timers that are already due still run.
 */
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const found = () => search.list.rows.map(({ info }) => info.id)
const requests = () => host.paramsOf('HALL_USER_SEARCH') as { keyword: string; offset: number }[]
const tracked = () => host.argsOf('track').map(event => event as Record<string, unknown>)
const find = async (keyword: string, reply: unknown = results([1, 2])) => {
  answer(reply)
  search.type(keyword)
  // Exactly the delay after typing: a shorter wait would end before the request is sent.
  await pass(600)
}

beforeEach(() => {
  // The clock is faked before the state is made, so the timers that the state sets obey the test.
  vi.useFakeTimers()
  resetApp()
  host = fakeHost()
  search = startState(new SearchResultPageState(fakePage('/main')))
})

afterEach(() => {
  search.end()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

it('sends one request when the typing rests, without blanks around the keyword', async () => {
  answer(results([1]))
  search.type(' ')
  expect(search.text).toBe('')
  search.type(' 小')
  expect(search.text).toBe('小')
  // Composing stops the timer that ' 小' had set and sets no new one, so even a full second brings
  // no request.
  search.type('xiao', { isComposing: true })
  await pass(1000)
  expect(requests()).toEqual([])
  search.type('小')
  await pass(200)
  // Typed 200 ms after 小, this restarts the 600 ms, so 小 is never searched. The later 小鹿 equals
  // the trimmed keyword and is dropped when its timer fires.
  search.type('小鹿 ')
  await pass(600)
  search.type('小鹿')
  await pass(600)
  expect(requests()).toEqual([{ offset: 0, keyword: '小鹿' }])
  // Submitting skips the comparison with the current keyword, so the same word is asked for again,
  // after 300 ms.
  search.submit()
  await pass(300)
  expect(requests()).toHaveLength(2)
  // An empty text also waits 300 ms, then empties the keyword and returns before the list
  // restarts, hence no third request.
  search.clear()
  await pass(300)
  expect([search.keyword, requests().length]).toEqual(['', 2])
})

it('pages through the users of its keyword, and leaves a slow page of the one before behind', async () => {
  await find('小', results([1, 2], { has_more: 1, offset: 2 }))
  // User 2 is in the list already and the live item has no info, so of these three items just user
  // 3 adds a row. The next page is asked from 5, the offset in the reply, not from the number of
  // rows.
  answer({ dm_error: 0, has_more: 1, offset: 5, data: [user(2), { type: 'live', live_id: '9' }, user(3)] })
  await search.list.loadMore()
  expect(found()).toEqual([1, 2, 3])
  // This page never arrives. The new keyword must still start at offset 0 and page on from 1,
  // without waiting for it.
  answer(() => new Promise(() => {}))
  void search.list.loadMore()
  await find('鹿', results([7], { has_more: 1, offset: 1 }))
  answer(results([8]))
  await search.list.loadMore()
  expect(found()).toEqual([7, 8])
  expect(requests().map(({ keyword, offset }) => keyword + offset)).toEqual([
    '小0',
    '小2',
    '小5',
    '鹿0',
    '鹿1',
  ])
})

it('hides the keyboard when the user scrolls, not when the results begin anew', async () => {
  // A bare event target with a scrollTop is all that the list's scroll needs here.
  const scroller = Object.assign(new EventTarget(), { scrollTop: 0 })
  const scroll = (to: number) => {
    scroller.scrollTop = to
    scroller.dispatchEvent(new Event('scroll'))
  }
  const blur = vi.fn()
  search.field = { blur } as never
  search.list.scroll.attach(scroller as never)
  await find('小')
  scroll(40)
  expect(blur).toHaveBeenCalledTimes(1)
  // The list stands at 40 when this search begins, so the state expects one jump to the top.
  // scroll(0) uses that up without a blur; the two scrolls after it count as the user's and bring
  // the calls from 1 to 3.
  await find('小鹿')
  scroll(0)
  expect(blur).toHaveBeenCalledTimes(1)
  scroll(30)
  scroll(0)
  expect(blur).toHaveBeenCalledTimes(3)
})

it('opens the room of a live user and the profile of another, and remembers both', async () => {
  const openRooms = vi.spyOn(AppRouter, 'openRooms').mockImplementation(() => {})
  const openUserProfile = vi.spyOn(AppRouter, 'openUserProfile').mockImplementation(() => {})
  await find('小', { dm_error: 0, data: [user(1, { live_id: 'r1' }), user(2)] })
  for (const place of [0, 1, 0]) {
    search.openResult(search.list.rows[place] as FoundUser)
    // Lets the history write finish before the next tap. Each add reads the list and then writes
    // it, so overlapping ones could lose an entry.
    await pass()
  }
  const room = expect.objectContaining({ room_id: 'r1', needsLoad: true })
  expect(openRooms).toHaveBeenCalledWith(search.context, { room, source: 'search_result' })
  expect(openUserProfile.mock.calls.map(([, uid]) => uid)).toEqual([2])
  expect(tracked().map(({ link }) => link)).toEqual(['live', 'user', 'live'])
  // User 1 was opened first and last, and so stands once, in front of user 2.
  expect(await SearchHistory.load()).toEqual([
    { uid: 1, nick: '用户1' },
    { uid: 2, nick: '用户2' },
  ])
})

it('shows a follow in the results, and none that was refused', async () => {
  await find('小')
  const one = search.list.rows[0] as FoundUser
  answer({ dm_error: 0, relation: 'following' }, 'USER_RELATION_FOLLOW')
  expect(await search.follow(true, one)).toBe(true)
  expect(usersOwn(Relations).follows(1)).toBe(true)
  // A refusal resolves to false instead of throwing, leaves the stored relation as it was and
  // shows the service's message. The attempt is tracked all the same, since tracking comes before
  // the request.
  answer({ dm_error: 3, error_msg: '不能取消' }, 'USER_RELATION_UNFOLLOW')
  expect(await search.follow(false, one)).toBe(false)
  expect(usersOwn(Relations).follows(1)).toBe(true)
  expect(host.argsOf('makeToast')).toEqual([{ label: '不能取消', type: 0 }])
  expect(tracked()).toMatchObject([
    { eid: 'follow_user_action', follow_uid: 1, action: 1, obj_type: 'search_result' },
    { action: 2 },
  ])
})
