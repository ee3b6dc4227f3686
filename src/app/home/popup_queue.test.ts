/*
 * Checks on a fake clock that popups take turns 500 ms apart, and that one whose promise rejects
 * costs no more than its own turn.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deferred } from '../../platform/deferred'
import { PopupQueue } from './popup_queue'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it('shows one popup at a time, in order, with a pause between them', async () => {
  const queue = new PopupQueue()
  const shown: string[] = []
  const popup = (name: string) => {
    const closed = deferred<void>()
    queue.enqueue(() => {
      shown.push(name)
      return closed.promise
    })
    return closed
  }
  const upgrade = popup('upgrade')
  // Closed before its turn: its action will return a promise that is already resolved, so once
  // shown it gives way at once.
  popup('deletion').resolve()
  expect(shown).toEqual(['upgrade'])
  upgrade.resolve()
  // 499 of the 500 ms, so that the one millisecond below must bring the next popup.
  await vi.advanceTimersByTimeAsync(499)
  // The queue is not free during the pause either.
  popup('reminder').resolve()
  expect(shown).toEqual(['upgrade'])
  await vi.advanceTimersByTimeAsync(1)
  expect(shown).toEqual(['upgrade', 'deletion'])
  await vi.advanceTimersByTimeAsync(500)
  expect(shown).toEqual(['upgrade', 'deletion', 'reminder'])
})

it('goes on after a popup that fails', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const queue = new PopupQueue()
  const next = vi.fn(async () => {})
  queue.enqueue(async () => {
    throw new Error('no picture')
  })
  queue.enqueue(next)
  // The pause follows a failed popup too, because `next` is already waiting.
  await vi.advanceTimersByTimeAsync(500)
  expect(next).toHaveBeenCalledOnce()
  expect(report).toHaveBeenCalledOnce()
})
