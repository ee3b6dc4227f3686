import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ScrollHelper } from './scroll_helper'

let calls: string[]
let change = () => {}
const list = {
  atEnd: false,
  listen: (listener: () => void) => {
    change = listener
    return () => {
      change = () => {}
    }
  },
}

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 })
  calls = []
  list.atEnd = false
})
afterEach(() => {
  vi.useRealTimers()
})

const watch = () =>
  new ScrollHelper(list, () => calls.push('bottom'), {
    onScrollStart: () => calls.push('start'),
    onScrollStop: () => calls.push('stop'),
  })

it('tells the start of a scroll once, and its stop 400 ms after the last change', () => {
  watch()
  for (let step = 0; step < 10; step++) {
    change()
    vi.advanceTimersByTime(200)
  }
  expect(calls).toEqual(['start'])
  vi.advanceTimersByTime(200)
  expect(calls).toEqual(['start', 'stop'])
})

it('tells every change at the end, also to a list that fails, and nothing after its release', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const started = vi.fn()
  const failing = () => {
    throw new Error('no page')
  }
  const helper = new ScrollHelper(list, failing, { onScrollStart: started })
  list.atEnd = true
  change()
  expect(started).toHaveBeenCalledTimes(1)
  helper.release()

  const second = watch()
  change()
  change()
  expect(calls).toEqual(['bottom', 'start', 'bottom'])
  second.release()
  vi.advanceTimersByTime(1000)
  expect(calls).toHaveLength(3)
})
