import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shared } from '../platform/shared'
import { type FakeHost, fakeHost } from '../testing/fake_host'
import { RoomLinkBridge } from './room_link_bridge'
import { type RoomMessagePacket, RoomMessageQueue } from './room_message_queue'

let host: FakeHost
let release = () => {}

beforeEach(() => {
  vi.useFakeTimers()
  host = fakeHost()
  RoomLinkBridge.enterRoom('live1')
})
afterEach(() => {
  release()
  vi.useRealTimers()
})

const handle = (handler: (packet: RoomMessagePacket) => boolean) => {
  release = shared(RoomMessageQueue).setHandler(handler)
  return release
}
const tell = (ev: string, more: object = {}) =>
  host.call('kadu.room.link.bridge', 'onMessage', JSON.stringify({ b: { ev }, ...more }))

/** Refuses the given number of offers and notes every one. */
const refusing = (times: number) => {
  const offers: (string | null)[] = []
  handle(packet => offers.push(packet.eventName) > times)
  return offers
}

it('hands a message on in the turn in which it arrives, as text or as map', async () => {
  const offers = refusing(0)
  await tell('c.ch')
  await host.call('kadu.room.link.bridge', 'onMessage', { b: { ev: 's.d' } })
  await host.call('kadu.room.link.bridge', 'onMessage', null)
  expect(offers).toEqual(['c.ch', 's.d'])
  expect(vi.getTimerCount()).toBe(0)
})

it('offers a refused message 40 times within 1.95 seconds, then drops it with a log line', async () => {
  const offers = refusing(39)
  await tell('c.ch')
  await vi.advanceTimersByTimeAsync(1950)
  expect(offers).toHaveLength(40)
  expect(host.argsOf('i')).toEqual([])

  const refused = refusing(1000)
  await tell('c.jr')
  await vi.advanceTimersByTimeAsync(5000)
  expect(refused).toHaveLength(40)
  expect(host.argsOf('i')).toEqual(['lorvan dropMessage: MessageEvent{tp: c.jr, data: {"b":{"ev":"c.jr"}}}'])
})

it('goes on after a message on which the page fails', async () => {
  const seen: (string | null)[] = []
  handle(packet => {
    seen.push(packet.eventName)
    if (packet.eventName === 'bad') throw new Error('odd gift')
    return true
  })
  await tell('bad')
  await tell('good')
  expect(seen).toEqual(['bad', 'good'])
  expect(host.argsOf('e')).toEqual([expect.stringContaining('odd gift')])
})

it('keeps the newer page as handler when the older one goes', async () => {
  const leaveOld = handle(() => true)
  const offers = refusing(0)
  leaveOld()
  await tell('c.ch')
  expect(offers).toEqual(['c.ch'])
})

it('gives a room nothing that the one before has sent, but what others send', async () => {
  await tell('end', { liveid: 'live1' })
  RoomLinkBridge.enterRoom('live2')
  const offers = refusing(0)
  await tell('late', { liveid: 'live1' })
  await tell('own', { liveid: 'live2' })
  await tell('invitation', { liveid: 'live9' })
  await tell('any')
  await tell('link', { liveid: 'live1', ms: [{ tp: 'join_link_room' }] })
  vi.advanceTimersByTime(3000)
  await tell('invitation back', { liveid: 'live1' })
  expect(offers).toEqual(['own', 'invitation', 'any', 'link', 'invitation back'])
})

it('refuses what is no JSON', async () => {
  await expect(host.call('kadu.room.link.bridge', 'onMessage', '{')).rejects.toThrow()
})
