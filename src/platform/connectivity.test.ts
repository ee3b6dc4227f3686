// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { loadWithNetwork } from './connectivity'

const online = async () => {
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => {})
}

it('loads again when the network is back, until it has come or nobody waits', async () => {
  const load = vi.fn(async () => false)
  const stop = loadWithNetwork(load)
  await online()
  expect(load).toHaveBeenCalledTimes(2)
  load.mockResolvedValueOnce(true)
  await online()
  await online()
  expect(load).toHaveBeenCalledTimes(3)
  stop()

  loadWithNetwork(load)()
  await online()
  expect(load).toHaveBeenCalledTimes(4)
})

it('does not miss a network that is back before the request has failed', async () => {
  let fail = (_: boolean) => {}
  const load = vi.fn(() => new Promise<boolean>(resolve => (fail = resolve)))
  const stop = loadWithNetwork(load)
  await online()
  fail(false)
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(2))
  stop()
})
