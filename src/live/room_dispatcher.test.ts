import { expect, it, vi } from 'vitest'
import { RoomMessagePacket } from '../channels/room_message_queue'
import { fakeHost } from '../testing/fake_host'
import { RoomDispatcher } from './room_dispatcher'
import { notReady, type RoomMessageTaker } from './room_messages'

const packet = (...items: object[]) => new RoomMessagePacket({ b: { ev: 's.m' }, ms: items })

it('reads each item once for all who take it, in order, past those that are bad or wait', () => {
  const host = fakeHost()
  const log: string[] = []
  const gifts: unknown[] = []
  let ready = false
  const chat: RoomMessageTaker = { events: {}, items: {}, others: ({ tp }) => void log.push(`chat ${tp}`) }
  const layer: RoomMessageTaker = {
    events: {},
    items: {
      gift: gift => gifts.push(gift),
      like: () => {
        throw new Error('no picture')
      },
      // A condition that happens to be false is no wish to see the item again.
      day_income: ({ income }) => income === 0,
      end: () => (ready ? void log.push('end') : notReady),
    },
  }
  const combo: RoomMessageTaker = { events: {}, items: { gift: gift => gifts.push(gift) } }
  const dispatcher = new RoomDispatcher(() => [chat, layer, combo])
  const message = packet(
    { tp: 'gift', gift_num: 3 },
    { tp: 'gift', gift_num: 'many' },
    { tp: 'like', id: 1 },
    { tp: 'day_income', income: 5 },
    { tp: 'end' },
    { tp: 'pub' },
    { tp: 5 },
    { tp: 'constructor' },
  )
  expect(dispatcher.handle(message)).toBe(false)
  expect(dispatcher.handle(message)).toBe(false)
  ready = true
  expect(dispatcher.handle(message)).toBe(true)
  expect(log).toEqual(['chat pub', 'chat constructor', 'end'])
  expect(gifts).toMatchObject([{ gift_num: 3 }, { gift_num: 3 }])
  expect(gifts[0]).toBe(gifts[1])
  expect(host.argsOf('e')).toHaveLength(2)
})

it('takes an event before its items, passes over an unreadable one, and logs what nobody takes', () => {
  const host = fakeHost()
  const [kicked, liked] = [vi.fn(), vi.fn()]
  const dispatcher = new RoomDispatcher(() => [{ events: { 's.d': kicked }, items: { like: liked } }])
  const kick = (c: unknown) => new RoomMessagePacket({ b: { ev: 's.d' }, c, ms: [{ tp: 'like' }] })
  expect([dispatcher.handle(kick('再见')), dispatcher.handle(kick(5))]).toEqual([true, true])
  expect(dispatcher.handle(packet({ tp: 'wheel' }))).toBe(true)
  expect([kicked.mock.calls, liked.mock.calls]).toEqual([[[{ c: '再见' }]], []])
  expect(host.argsOf('i')).toEqual(['lorvan == room message without a layer: wheel'])
})

it('gives to the chat only what it names itself, or nobody does', () => {
  fakeHost()
  const log: string[] = []
  const take = (what: string) => () => void log.push(what)
  const chat = { events: {}, items: { like: take('chat like') }, others: take('chat other') }
  const layer = { events: {}, items: { day_income: take('income'), like: take('like') } }
  const paragraph = [{ typ: 1, c: '你好' }]
  const items = ['day_income', 'like', 'wheel'].map(tp => ({ tp, paragraph }))
  new RoomDispatcher(() => [chat, layer]).handle(packet(...items))
  expect(log).toEqual(['income', 'chat like', 'like', 'chat other'])
})
