import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { LiveBoardPageState } from './live_board_page_state'

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

it('tells which tab is seen, by a tap as by a swipe', async () => {
  const host = fakeHost()
  const told = () => host.argsOf('track').map(event => (event as { tab_key: string }).tab_key)
  const glance = startState(new LiveBoardPageState(fakePage()))
  await vi.advanceTimersByTimeAsync(299)
  glance.end()
  await vi.advanceTimersByTimeAsync(300)
  expect(told()).toEqual([])
  const state = startState(new LiveBoardPageState(fakePage()))
  vi.spyOn(state.tabs, 'animateTo').mockReturnValue()
  await vi.advanceTimersByTimeAsync(300)
  state.selectTab(0)
  state.selectTab(1)
  // The pages have come to rest.
  state.onTabShown(1)
  state.onTabShown(0)
  expect(told()).toEqual(['1', '1', '2', '1'])
  state.end()
})
