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
