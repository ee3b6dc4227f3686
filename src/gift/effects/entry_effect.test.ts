/*
 * Checks an entrance without its queue's help, calling fetch and play directly while the file
 * cache and the movie players are stubbed. The first test covers which missing or broken
 * animations still leave something to show, the second when the effect offers to make way.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { RoomSpecialEffectMessage } from '../../live/room_messages'
import { newRecord } from '../../models/record'
import { deferred, pause } from '../../platform/deferred'
import { SvgaPlayer } from '../../platform/movies/svga_player'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { EffectQueue } from './effect_queue'
import { EntryEffect } from './entry_effect'

afterEach(() => void vi.restoreAllMocks())

it.each([
  ['missing', 'arrival', true],
  ['car', 'broken', true],
  ['missing', 'broken', false],
])('with the ride "%s" and the arrival "%s" somebody is seen: %s', async (car_effcet, go_effcet, seen) => {
  // The spies sit on this very object, so the test needs forKey to give the effect the same one
  // for the same key.
  const files = CachedBytesLoader.forKey('effect/svga')
  vi.spyOn(files, 'file').mockImplementation(async url => {
    if (url === 'missing') throw new Error('Status 404')
    // The file's content is its own address, which lets the stubbed load below tell a broken one
    // by reading it.
    return new Blob([url])
  })
  vi.spyOn(SvgaPlayer.prototype, 'load').mockImplementation(
    async file => (await (file as Blob).text()) !== 'broken',
  )
  const forget = vi.spyOn(files, 'forget')
  const effect = new EntryEffect(
    new EffectQueue(),
    newRecord(RoomSpecialEffectMessage, { car_effcet, go_effcet }),
  )
  effect.begin()
  const isSeen = await effect.fetch().then(
    () => true,
    () => false,
  )
  expect(isSeen).toBe(seen)
  // Only a file that came but would not load is dropped from the cache; one that never came has
  // nothing to forget.
  expect(forget.mock.calls.flat().includes('broken')).toBe(go_effcet === 'broken')
})

it('makes way when its line has ended, whatever still rides on', async () => {
  const effect = new EntryEffect(new EffectQueue(), newRecord(RoomSpecialEffectMessage, {}))
  const line = deferred<boolean>()
  // The ride never ends, so play() never completes and cannot be awaited here.
  vi.spyOn(effect.car, 'playOnce').mockReturnValue(new Promise(() => {}))
  vi.spyOn(effect.arrival, 'playOnce').mockReturnValue(line.promise)
  void effect.play()
  await pause(0)
  expect(effect.hadItsTime).toBe(false)
  line.resolve(true)
  await pause(0)
  expect(effect.hadItsTime).toBe(true)
})
