import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deferred } from '../../platform/deferred'
import { LVRefreshIndicatorState } from './lv_refresh_indicator_state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function pulled(onRefresh: () => Promise<unknown>, ...offsets: number[]) {
  const state = new LVRefreshIndicatorState(vi.fn(onRefresh))
  state.startDrag()
  for (const offset of offsets) state.drag(offset)
  return state
}

test('A short pull opens the header a little and closes it without a reload', async () => {
  const state = pulled(async () => {}, 20, 40)
  expect(state.headerHeight).toBeCloseTo(64.2, 1)
  state.release()
  expect([state.mode, state.headerHeight]).toEqual(['canceled', 0])
  await vi.advanceTimersByTimeAsync(300)
  expect(state.mode).toBeNull()
  expect(state.onRefresh).not.toHaveBeenCalled()
})

test.each(['well', 'badly'])('A full pull reloads 300 ms later and closes when that ends %s', async how => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const load = deferred<void>()
  const state = pulled(() => load.promise, 120)
  state.release()
  await vi.advanceTimersByTimeAsync(299)
  expect(state.onRefresh).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(5000)
  expect([state.mode, state.headerHeight]).toEqual(['refresh', 80])
  expect(state.startDrag()).toBe(false)
  state.show()
  if (how === 'well') load.resolve()
  else load.reject(new Error('No network'))
  await vi.advanceTimersByTimeAsync(300)
  expect(state.mode).toBeNull()
  expect(state.onRefresh).toHaveBeenCalledTimes(1)
  expect(report).toHaveBeenCalledTimes(how === 'well' ? 0 : 1)
  report.mockRestore()
})

test('A page starts a refresh itself, once', async () => {
  const state = new LVRefreshIndicatorState(vi.fn(async () => {}))
  state.show()
  state.show()
  await vi.advanceTimersByTimeAsync(150 + 300)
  expect(state.onRefresh).toHaveBeenCalledTimes(1)
})

test('A list that has gone leaves its reload behind', async () => {
  const load = deferred<void>()
  const state = pulled(() => load.promise, 90)
  state.release()
  await vi.advanceTimersByTimeAsync(300)
  state.reset()
  expect(state.startDrag()).toBe(true)
  load.resolve()
  await vi.advanceTimersByTimeAsync(1000)
  expect(state.mode).toBe('drag')
})
