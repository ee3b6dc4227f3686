// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { Navigator } from './navigator'
import { NavigatorView } from './navigator_view'

it.each([
  ['a notice lets taps through to what it covers until it has been seen', true, [false, false, true]],
  ['a cover takes all taps', false, [true, true, true]],
])('%s', async (_, comesByItself, expected) => {
  vi.useFakeTimers()
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
  const ground = document.createElement('div')
  const root = createRoot(ground)
  const navigator = new Navigator()
  navigator.insertOverlay('在吗', { comesByItself })
  const takesTaps = async (milliseconds: number) => {
    await act(() => vi.advanceTimersByTimeAsync(milliseconds))
    return ground.querySelector('[data-takes-taps]')?.textContent === '在吗'
  }
  await act(async () => root.render(<NavigatorView navigator={navigator} />))
  expect([await takesTaps(0), await takesTaps(250), await takesTaps(150)]).toEqual(expected)
  await act(async () => root.unmount())
  vi.useRealTimers()
})
