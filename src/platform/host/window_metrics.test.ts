// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { windowMetrics } from './window_metrics'

it('a client that is loaded ahead waits for the size of its window', async () => {
  const resize = (width: number, height: number) => {
    vi.stubGlobal('innerWidth', width)
    vi.stubGlobal('innerHeight', height)
    window.dispatchEvent(new Event('resize'))
  }
  resize(0, 0)
  const measured = vi.fn()
  const reading = windowMetrics.read().then(measured)
  resize(390, 0)
  await Promise.resolve()
  expect(measured).not.toHaveBeenCalled()
  resize(390, 844)
  await reading
  expect(windowMetrics).toMatchObject({ width: 390, height: 844 })
})

it.each([
  ['lies over a page that stays where it is', 508, 0, 336],
  ['has moved the page up to show a field at its end', 508, 336, 0],
  ['has moved it half of the way', 508, 150, 186],
  ['is closed', 844, 0, 0],
])('knows what a keyboard covers that %s', async (_, height, offsetTop, covered) => {
  const view = Object.assign(new EventTarget(), { height: 844, offsetTop: 0, scale: 1 })
  vi.stubGlobal('visualViewport', view)
  vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(844)
  await windowMetrics.read()
  view.height = height
  view.dispatchEvent(new Event('resize'))
  view.offsetTop = offsetTop
  view.dispatchEvent(new Event('scroll'))
  expect(windowMetrics).toMatchObject({ keyboardHeight: covered, lastKeyboard: 336 })
})
