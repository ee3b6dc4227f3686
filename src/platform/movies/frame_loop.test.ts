// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { frameLoop } from './frame_loop'

it('runs all effects in one loop, past one that fails, and rests when none is left', () => {
  vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'cancelAnimationFrame', 'performance'] })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const draw = vi.fn()
  const stopBad = frameLoop.run(() => {
    throw new Error('no canvas')
  })
  const stop = frameLoop.run(draw)
  vi.advanceTimersByTime(16 * 3)
  expect(draw).toHaveBeenCalledTimes(3)
  expect(vi.getTimerCount()).toBe(1)
  stopBad()
  stop()
  stop()
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})
