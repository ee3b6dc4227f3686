// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { checkConnectivity, loadWithNetwork } from './connectivity'

const online = async () => {
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => {})
}

it.each([
  [{ onLine: true, connection: { type: 'wifi' } }, 'wifi'],
  [{ onLine: true, connection: { type: 'cellular' } }, 'mobile'],
  // An iPhone does not tell.
  [{ onLine: true }, 'connected'],
  [{ onLine: false }, 'none'],
])('takes a phone for what it says: %j', async (navigator, kind) => {
  vi.stubGlobal('navigator', navigator)
  expect(await checkConnectivity()).toBe(kind)
  vi.unstubAllGlobals()
})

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
