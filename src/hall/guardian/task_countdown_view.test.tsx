// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { TaskCountdownView } from './task_countdown_view'

it('begins anew with each answer, also with the same number, and shows nothing below 0', async () => {
  vi.useFakeTimers()
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const place = document.createElement('div')
  const root = createRoot(place)
  const onEnd = vi.fn()
  const after = async (count_down: number, seconds: number) => {
    await act(async () => root.render(<TaskCountdownView task={{ count_down }} onEnd={onEnd} />))
    await act(() => vi.advanceTimersByTimeAsync(seconds * 1000))
    return [place.textContent, onEnd.mock.calls.length]
  }
  expect(await after(3661, 60)).toEqual(['任务倒计时 01:00:01', 0])
  expect(await after(3661, 1)).toEqual(['任务倒计时 01:01:00', 0])
  expect(await after(-5, 5)).toEqual(['任务倒计时 00:00:00', 0])
  expect(await after(2, 5)).toEqual(['任务倒计时 00:00:00', 1])
  await act(async () => root.unmount())
  vi.useRealTimers()
})
