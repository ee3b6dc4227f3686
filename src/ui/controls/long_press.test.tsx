// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useLongPress } from './long_press'

const view = document.createElement('div')
const onTap = vi.fn()
const point = (type: string) =>
  view.firstChild?.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, button: 0 }))
const tap = () => (view.firstChild as HTMLElement).click()

function Row({ onLongPress }: { onLongPress?: () => void }) {
  return (
    <button type="button" onClick={onTap} {...useLongPress(onLongPress)}>
      官方通知
    </button>
  )
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  document.body.append(view)
})
afterEach(() => void vi.useRealTimers())

it.each([[undefined], [vi.fn()]])(
  'does not tap what a finger rested on, and hears the next tap',
  async onLongPress => {
    const root = createRoot(view)
    await act(async () => root.render(<Row onLongPress={onLongPress} />))
    point('pointerdown')
    vi.advanceTimersByTime(500)
    point('pointerup')
    tap()
    expect([onTap.mock.calls.length, onLongPress?.mock.calls.length ?? 1]).toEqual([0, 1])
    // This finger scrolls on after its rest: no click follows.
    point('pointerdown')
    vi.advanceTimersByTime(500)
    point('pointercancel')
    point('pointerdown')
    point('pointerup')
    tap()
    expect(onTap).toHaveBeenCalledTimes(1)
    await act(async () => root.unmount())
  },
)
