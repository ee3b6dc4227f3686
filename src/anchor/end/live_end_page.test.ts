import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { LiveEndPageState } from './live_end_page'

beforeEach(() => {
  resetApp()
  logInAs()
})

it('tells what the live has brought, and nothing before it is known', async () => {
  const list = [{ gold_num: 54_000, users: { id: 7 } }]
  const stat = { dm_error: 0, viewd_num: 31, gold_num: 54_900, new_num: 2, list }
  const answers = [{ dm_error: 5 }, stat]
  fakeHost(fakeServices({ ROOM_LIVE_STATISTIC: () => answers.shift() }))
  const state = startState(new LiveEndPageState(fakePage(), 'live7'))
  await vi.waitFor(() => expect(shownToast(state.context)).toBe('获取收益信息失败'))
  expect(state.figures.map(([, figure]) => figure)).toEqual([undefined, undefined, undefined])
  state.contributors.restart()
  await vi.waitFor(() => expect(state.contributors.rows).toMatchObject(list))
  expect(state.figures).toEqual([
    ['人看过', 31],
    ['收益澜钻', 54_900],
    ['新粉丝', 2],
  ])
})
