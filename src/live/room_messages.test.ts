import { expect, it } from 'vitest'
import { readRecord } from '../models/record'
import { RoomBroadcastMessage, RoomSpecialEffectMessage } from './room_messages'

it.each([
  ['#111111,#222222', ['#111111ff', '#222222ff']],
  ['#111111,,#222222', ['#111111ff', '#00000059', '#222222ff']],
  ['#111111', []],
  ['', []],
  [undefined, []],
])('takes the background %s', (bg_clr, colours) => {
  expect(readRecord(RoomSpecialEffectMessage, { bg_clr })?.bgColors).toEqual(colours)
})

it('refuses a banner with a wrong duration', () => {
  expect(readRecord(RoomBroadcastMessage, { dur: '5' })).toBeNull()
  expect(readRecord(RoomBroadcastMessage, {})).toMatchObject({
    urlt: null,
    border_color: '#00000000',
    gradients: null,
  })
})
