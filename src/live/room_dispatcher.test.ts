import { expect, it, vi } from 'vitest'
import { RoomMessagePacket } from '../channels/room_message_queue'
import { fakeHost } from '../testing/fake_host'
import { RoomDispatcher } from './room_dispatcher'

const packet = (...kinds: (string | number)[]) =>
  new RoomMessagePacket({ b: { ev: 's.m' }, ms: kinds.map(tp => ({ tp })) })

it('gives each item once to each taker, in order, past those that are bad or wait', () => {
  fakeHost()
  const log: string[] = []
  let ready = false
  const chat = { events: {}, items: {}, others: (item: { tp?: unknown }) => void log.push(`chat ${item.tp}`) }
  const gifts = {
    events: {},
    items: {
      gift: () => void log.push('gift'),
      bad: () => {
        throw new Error('unreadable')
      },
      pk_start: () => ready && void log.push('pk'),
    },
  }
  const combo = { events: {}, items: { gift: () => void log.push('combo') } }
  const dispatcher = new RoomDispatcher(() => [chat, gifts, combo])
  const message = packet('gift', 'bad', 'pk_start', 'pub', 5)
  expect(dispatcher.handle(message)).toBe(false)
  expect(dispatcher.handle(message)).toBe(false)
  ready = true
  expect(dispatcher.handle(message)).toBe(true)
  expect(log).toEqual(['gift', 'combo', 'chat pub', 'pk'])
})

it('takes an event before its items, and logs what nobody takes', async () => {
  const host = fakeHost()
  const muted = vi.fn()
  const item = vi.fn()
  const dispatcher = new RoomDispatcher(() => [{ events: { 's.cf': muted }, items: { like: item } }])
  expect(dispatcher.handle(new RoomMessagePacket({ b: { ev: 's.cf' }, ms: [{ tp: 'like' }] }))).toBe(true)
  expect(dispatcher.handle(packet('wheel'))).toBe(true)
  expect([muted.mock.calls.length, item.mock.calls.length]).toEqual([1, 0])
  expect(host.argsOf('i')).toEqual(['lorvan == room message without a layer: wheel'])
})
