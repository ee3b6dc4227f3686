/*
 * Checks the 500 ms window of runThrottledTap on a faked clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { runThrottledTap } from './throttled_tap'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it('takes two quick taps on one card as one, and on two cards as two', () => {
  const opened: string[] = []
  const tap = (card: string, later: number) => {
    vi.advanceTimersByTime(later)
    runThrottledTap(card, () => opened.push(card))
  }
  // The taps on a fall at 0, 400 and 501 ms. The second is dropped and does not renew the window,
  // so the third, 501 ms after the last run, counts. The tap on b at 601 ms has another key and
  // runs at once.
  tap('a', 0)
  tap('a', 400)
  tap('a', 101)
  tap('b', 100)
  expect(opened).toEqual(['a', 'a', 'b'])
})
