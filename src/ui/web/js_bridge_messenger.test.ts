import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { JsBridgeMessenger } from './js_bridge_messenger'

const client = 'https://client.cn'
const page = { postMessage: vi.fn() }
const onMessage = vi.fn()
const reach = vi.fn(async () => ({}))

function open(url: string): JsBridgeMessenger {
  const messenger = startState(new JsBridgeMessenger(fakePage(), url, onMessage))
  messenger.frame = { contentWindow: page } as unknown as HTMLIFrameElement
  return messenger
}

/** Posts something to the client's window, as the page or as somebody else. */
const post = (data: unknown, { source = page as unknown, origin = 'https://play.cn' } = {}) =>
  window.dispatchEvent(Object.assign(new Event('message'), { data, source, origin }))

beforeEach(() => {
  resetApp()
  vi.clearAllMocks()
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('location', { origin: client })
  vi.stubGlobal('fetch', reach)
})
afterEach(() => vi.unstubAllGlobals())

it.each([
  ['an action', '{"message":"JumpPage","data":"lorvan://"}', { message: 'JumpPage', data: 'lorvan://' }],
  ['an action without data', '{"message":"GiftWall"}', { message: 'GiftWall', data: '' }],
  ['no action', '{"data":"x"}', null],
  ['data that is no text', '{"message":"Payment","data":{"id":1}}', null],
  ['an action that is no text', '{"message":1}', null],
  ['no JSON', 'close', null],
  ['no object', '["close"]', null],
  ['nothing', '', null],
  ['no text', { message: 'GiftWall' }, null],
])('takes well-formed messages only: %s', (_, data, message) => {
  open('https://play.cn/a')
  post(data)
  expect(onMessage.mock.calls).toEqual(message ? [[message]] : [])
})

it.each([
  ['its page', 'https://play.cn/a', {}, 1],
  ['its page at the safe address', 'http://play.cn/a', {}, 1],
  ['its page at an unsafe address', 'https://play.cn/a', { origin: 'http://play.cn' }, 0],
  ['another site in its frame', 'https://play.cn/a', { origin: 'https://evil.cn' }, 0],
  ['another frame', 'https://play.cn/a', { source: {} }, 0],
  ['nobody', 'https://play.cn/a', { source: null }, 0],
  ['a page of the own site, which has none', `${client}/a`, { origin: 'null' }, 1],
  ['the client itself', `${client}/a`, { origin: client }, 0],
])('hears %s', (_, url, from, times) => {
  open(url)
  post('{"message":"GiftWall"}', from)
  expect(onMessage).toHaveBeenCalledTimes(times)
})

it('keeps the own site from a page of it, and opens web addresses only', () => {
  expect([open(`${client}/a`).hasOwnSite, open('https://play.cn').hasOwnSite]).toEqual([false, true])
  reach.mockClear()
  const bad = ['javascript:alert(1)', 'data:text/html,x', 'file:///etc/passwd', 'play', 'http://']
  expect(bad.map(url => open(url).failed)).toEqual(bad.map(() => true))
  expect(reach).not.toHaveBeenCalled()
})

it('closes a page that has led its frame to the client', () => {
  const messenger = open('https://play.cn')
  const led = (url: string | null) => {
    const contentDocument = url && { URL: url, location: new URL(url) }
    messenger.frame = { contentDocument } as unknown as HTMLIFrameElement
    messenger.onLoaded()
    return [messenger.pageLoaded, messenger.context.mounted]
  }
  // Some hosts let the client into every page.
  expect([null, 'about:blank', 'https://play.cn/', `${client}/`].map(led)).toEqual([
    [true, true],
    [true, true],
    [true, true],
    [true, false],
  ])
})

it.each([
  ['many texts', Array(1001).fill('{"message":"GiftWall"}'), 'https://play.cn'],
  ['a long one', [`{"message":"${'x'.repeat(1_000_000)}"}`], 'https://play.cn'],
  ['a frame of its own', Array(1001).fill(''), 'https://ads.cn'],
])('throws out a page that would stop the client with %s', (_, texts, origin) => {
  const messenger = open('https://play.cn')
  for (const text of texts) post(text, { origin })
  expect([messenger.failed, messenger.context.mounted]).toEqual([true, false])
  expect(onMessage.mock.calls.length).toBeLessThan(1000)
})

it('says when a page cannot be reached, and loads it again when the network is back', async () => {
  reach.mockRejectedValueOnce(new TypeError())
  const messenger = open('https://play.cn')
  await vi.waitFor(() => expect(messenger.failed).toBe(true))
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect([messenger.failed, messenger.tries]).toEqual([false, 2]))
  messenger.end()
  post('{"message":"GiftWall"}')
  expect(onMessage).not.toHaveBeenCalled()
})
