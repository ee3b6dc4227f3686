/*
 * Drives the app's shared toast and loading cover against a fake page and counts the overlays
 * standing on it at chosen moments. Time is faked, so a toast ages just when a test moves the
 * clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shared } from '../../platform/shared'
import { fakePage } from '../../testing/fake_page'
import { LoadingOverlay } from './loading_overlay'
import { showToast } from './toast'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  // Runs while the clock is still fake, so that a waiting toast is dismissed before the next test
  // meets the same shared overlay.
  vi.runAllTimers()
  vi.useRealTimers()
})

test('A new toast takes the place of the old one and stays its full time', () => {
  const page = fakePage()
  const shown = () =>
    page.navigator.overlays.map(overlay => (overlay.node as React.JSX.Element).props.message)
  showToast('一', page)
  vi.advanceTimersByTime(1000)
  showToast('二', page)
  showToast('', page)
  showToast(null, page)
  // The second toast cleared the first one's timer, which would have fired at 1800 ms; the empty
  // and null messages restart nothing.
  expect(shown()).toEqual(['二'])
  vi.advanceTimersByTime(1799)
  expect(shown()).toEqual(['二'])
  vi.advanceTimersByTime(1)
  expect(shown()).toEqual([])
})

test('A toast stays its full time from when it has been drawn', () => {
  const page = fakePage()
  const drawn: (() => void)[] = []
  page.navigator.afterDrawing = then => drawn.push(then)
  showToast('一', page)
  vi.advanceTimersByTime(3000)
  showToast('二', page)
  vi.advanceTimersByTime(3000)
  // The first callback finds another entry in place and starts no timer; the second starts its
  // 1800 ms here.
  for (const then of drawn) then()
  vi.advanceTimersByTime(1799)
  expect(page.navigator.overlays).toHaveLength(1)
  vi.advanceTimersByTime(1)
  expect(page.navigator.overlays).toHaveLength(0)
})

test('There is one loading cover, and its end is told once', () => {
  const page = fakePage()
  const onHidden = vi.fn()
  shared(LoadingOverlay).show(page, '正在处理视频，请耐心等待')
  shared(LoadingOverlay).show(page, '正在上传视频，请耐心等待')
  expect(page.navigator.overlays).toHaveLength(1)
  shared(LoadingOverlay).hide(onHidden)
  // Finds no entry and returns before the callback.
  shared(LoadingOverlay).hide(onHidden)
  expect(page.navigator.overlays).toHaveLength(0)
  expect(onHidden).toHaveBeenCalledTimes(1)
})
