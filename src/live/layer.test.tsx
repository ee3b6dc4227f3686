// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { FakeLiveRoom } from '../testing/fake_live_room'
import { fakePage, startState } from '../testing/fake_page'
import { resetApp } from '../testing/reset_app'
import { LayerState, LayerViews, layer } from './layer'

const fail = () => {
  throw new Error('odd message')
}
class Unmade extends LayerState {
  readonly never = fail()
}
class Unbegun extends LayerState {
  protected override start = fail
}

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('does without a layer that fails, until that has gone by, and the others go on', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const view = vi.fn(fail as () => string)
  const room = startState(
    new FakeLiveRoom(fakePage(), [
      layer(Unmade, { overlay: () => 'unmade' }),
      layer(Unbegun, { overlay: () => 'a' }),
      layer(LayerState, { overlay: view }),
      layer(LayerState, { overlay: () => 'c' }),
    ]),
  )
  expect(report).toHaveBeenCalledTimes(2)
  const place = document.createElement('div')
  const root = createRoot(place, { onCaughtError: () => {} })
  await act(async () => root.render(<LayerViews room={room} place="overlay" />))
  expect(place.textContent).toBe('ac')
  view.mockReturnValue('b')
  await act(async () => vi.advanceTimersByTime(3000))
  expect(place.textContent).toBe('abc')
  await act(async () => root.unmount())
  room.end()
})
