import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { WebPageLauncher } from './web_page_launcher'

const channel = 'kadu.launcher.bridge'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

it('asks the host about web addresses only', async () => {
  const host = fakeHost({ [channel]: { canLaunch: true } })
  const answers = await Promise.all(
    [null, '', 'ftp://a.b', 'javascript:alert(1)', 'https://a.b'].map(url => WebPageLauncher.canLaunch(url)),
  )
  expect(answers).toEqual([false, false, false, false, true])
  expect(host.argsOf('canLaunch')).toEqual([{ url: 'https://a.b' }])
})

it('hands the calls of a web page on at once, and a jump when the page has gone', async () => {
  const host = fakeHost()
  const onHostCall = vi.fn()
  await WebPageLauncher.launch('https://a.b', { needAtom: true, onHostCall })
  await host.call(channel, 'Payment', { id: 3 })
  expect(host.argsOf('closeWebView')).toHaveLength(0)
  await host.call(channel, 'JumpPage', 'lorvan://pname=message')
  await host.call(channel, 'Payment', { id: 4 })
  expect(host.argsOf('closeWebView')).toHaveLength(1)
  expect(onHostCall.mock.calls).toEqual([['Payment', { id: 3 }]])
  vi.advanceTimersByTime(300)
  expect(onHostCall.mock.calls).toEqual([
    ['Payment', { id: 3 }],
    ['JumpPage', 'lorvan://pname=message'],
  ])
})

it('holds nobody up where the host never answers a launch', async () => {
  fakeHost({ [channel]: { launch: () => new Promise(() => {}) } })
  const launched = WebPageLauncher.launch('https://a.b', { needAtom: true, onHostCall: () => {} })
  await vi.advanceTimersByTimeAsync(2000)
  expect(await launched).toBe(true)
})
