import { beforeEach, expect, it, vi } from 'vitest'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { RankPeriodListState } from './rank_period_list_state'
import { RichListPageState } from './rich_list_page_state'

let host: FakeHost

beforeEach(() => {
  resetApp()
  logInAs()
  host = fakeHost()
})

it('has the periods of the last ranking of users, also after a refusal', async () => {
  const data = [
    { tab_type: 'user', tab_name: 'old' },
    { tab_type: 'user', tab_name: 'new' },
    { tab_type: 'anchor', tab_name: 'other' },
  ]
  const answer = vi.fn((): object => ({ dm_error: 0, data }))
  answer.mockReturnValueOnce({ dm_error: 5, error_msg: '榜单维护中' })
  host.answer(fakeServices({ BOARD_PLATFORM_LIST: answer }))
  const state = startState(new RichListPageState(fakePage()))
  await vi.waitFor(() => expect(state.failure?.text).toBe('榜单维护中'))
  expect(shownToast(state.context)).toBe('榜单维护中')
  await state.load()
  expect([state.tab?.tab_name, state.failure]).toEqual(['new', null])
})

it.each([
  [
    'on the list',
    { dm_error: 0, data: [{ user: { id: 5 } }, { user: null }, { user: { id: 1001, level: 19 } }] },
    3,
  ],
  ['outside it', { dm_error: 0, data: [{ user: { id: 5 } }] }, 0],
  ['on an empty one', { dm_error: 0 }, 0],
  ['after a refusal', { dm_error: 5, error_msg: '榜单维护中' }, null],
])('the own place %s', async (_, answer, place) => {
  host.answer(fakeServices({ BOARD_USER_LIST: answer }))
  const open = async (isShown: boolean) => {
    const onReady = vi.fn()
    const options = { serviceKey: 'BOARD_USER_LIST', type: 2, isShown: () => isShown, onReady }
    const state = startState(new RankPeriodListState(fakePage(), options))
    await vi.waitFor(() => expect(onReady).toHaveBeenCalled())
    return state
  }
  const state = await open(true)
  expect([state.ownPlace, state.me?.level === 19]).toEqual([place, place === 3])
  // Nobody hears of what fails on a page that they don't see.
  const messages = [state, await open(false)].map(({ context }) => shownToast(context))
  expect(messages).toEqual([place === null ? '榜单维护中' : undefined, undefined])
})
