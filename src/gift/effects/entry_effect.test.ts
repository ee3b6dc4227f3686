import { afterEach, expect, it, vi } from 'vitest'
import { RoomSpecialEffectMessage } from '../../live/room_messages'
import { newRecord } from '../../models/record'
import { CachedBytesLoader } from '../../platform/file_cache'
import { SvgaPlayer } from '../../platform/svga_player'
import { EffectQueue } from './effect_queue'
import { EntryEffect } from './entry_effect'

afterEach(() => void vi.restoreAllMocks())

it.each([
  ['missing', 'arrival', true],
  ['car', 'broken', true],
  ['missing', 'broken', false],
])('with the ride "%s" and the arrival "%s" somebody is seen: %s', async (car_effcet, go_effcet, seen) => {
  const load = async (url: string) => {
    if (url === 'missing') throw new Error('Status 404')
    return new Blob([url])
  }
  vi.spyOn(CachedBytesLoader.forKey('effect/svga'), 'file').mockImplementation(load)
  vi.spyOn(SvgaPlayer.prototype, 'load').mockImplementation(
    async file => (await (file as Blob).text()) !== 'broken',
  )
  const message = newRecord(RoomSpecialEffectMessage, { car_effcet, go_effcet })
  const fetching = new EntryEffect(new EffectQueue(), message).fetch()
  expect(
    await fetching.then(
      () => true,
      () => false,
    ),
  ).toBe(seen)
})
