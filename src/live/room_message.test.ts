import { expect, it } from 'vitest'
import { readRecord } from '../models/record'
import { RoomBroadcastMessage, RoomMessage, RoomSpecialEffectMessage } from './room_message'

it.each([
  ['#111111,#222222', ['#111111ff', '#222222ff']],
  ['#111111,,#222222', ['#111111ff', '#00000059', '#222222ff']],
  ['#111111', []],
  ['', []],
  [undefined, []],
])('takes the background %s', (bg_clr, colours) => {
  expect(readRecord(RoomSpecialEffectMessage, { bg_clr })?.bgColors).toEqual(colours)
})

it('keeps the lines of the chat in their order and passes over the rest', () => {
  const kinds = [
    { tp: 'like', sys: 1 },
    { tp: 'like', sys: 0 },
    { tp: 'gift' },
    null,
    { tp: 'pub', cont: [null] },
  ]
  const message = readRecord(RoomMessage, { b: { ev: 's.m' }, ms: kinds })
  expect(message?.ms).toMatchObject([
    { tp: 'like', cont: null },
    { tp: 'pub', cont: [null] },
  ])
  expect(readRecord(RoomMessage, {})).toMatchObject({ ms: null, b: null })
})

it('refuses a banner with a wrong duration', () => {
  expect(readRecord(RoomBroadcastMessage, { dur: '5' })).toBeNull()
  expect(readRecord(RoomBroadcastMessage, {})).toMatchObject({
    urlt: null,
    border_color: '#00000000',
    gradients: null,
  })
})
