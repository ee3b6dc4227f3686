/*
 * Plays gift films in a fake room against a fake host and compares the orders that the host's two
 * players receive. Messages go in through the room, the queue makes and plays the effects on fake
 * time, and the host's events are sent by hand. Since "play" is never answered by default, a film
 * ends by an event, a failure or the queue's time limit.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import { type GiftEffectQueue, giftEffectsLayer } from './gift_effects_layer'
import { filmSize, type HostFilm } from './host_film'

let fake: FakeRoom<GiftEffectQueue>
const gift = (res_type: number, res_url: string | null) => ({
  tp: 'gift',
  gift: { gift_id: 7, res_type, res_url },
  gift_num: 1,
  sender: { id: 1001, portrait: 'sender.png' },
  receiver: { id: 1, portrait: 'receiver.png' },
})
const film = () => fake.layer.queue.playing as HostFilm | null
const pass = async (milliseconds: number) => {
  // The effects' code is imported on demand, which advancing the fake clock does not wait for.
  await vi.dynamicImportSettled()
  await vi.advanceTimersByTimeAsync(milliseconds)
}
/** What the two players of the host were told. */
const orders = () =>
  fake.host.calls
    .filter(({ channel }) => channel === 'spine.texture' || channel === 'gift.3d.player')
    .map(({ method, args }) => [method, args])

beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(giftEffectsLayer)
  // Hosts may answer "play" late or never.
  const play = () => new Promise(() => {})
  fake.host.answer({
    'gift.3d.player': { init: { id: 8, index: 3 }, play },
    'spine.texture': { create: { id: 5 }, play },
  })
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

it('lets the host play a 3D film and then a Spine animation', async () => {
  // Type 9 is no film and the empty address has nothing to play, so only "planet" and "castle"
  // reach the queue.
  await fake.say(gift(9, 'odd'), gift(3, ''), gift(4, 'planet'), gift(3, 'castle'))
  await pass(5000)
  expect(orders()).toEqual([
    ['init', null],
    ['play', { id: 3, url: 'planet' }],
  ])
  expect(film()).toMatchObject({ textureId: 8, visible: false })
  await fake.host.call('gift.3d.player', 'onFirstFrame')
  // The room's first 3D film stays hidden for 600 ms after its first picture.
  await pass(599)
  expect(film()?.visible).toBe(false)
  await pass(1)
  expect(film()?.visible).toBe(true)

  await fake.host.call('gift.3d.player', 'onPlayEndFrame', { id: 8 })
  // The Spine player is made at once, but its order to play goes out only 1000 ms later.
  await pass(999)
  expect(film()).toMatchObject({ textureId: 5, visible: true })
  expect(orders().slice(2)).toEqual([
    ['stop', { id: 3 }],
    ['create', null],
  ])
  await pass(1)
  const portraits = { sender_avatar: 'sender.png', receive_avatar: 'receiver.png' }
  expect(orders().at(-1)).toEqual(['play', { id: 5, url: 'castle', path: null, asset: null, ...portraits }])
  // The name of the event does not matter here: this call for id 5 ends the animation.
  await fake.host.call('spine.texture', 'anything', { id: 5, path: 'castle' })
  await pass(0)
  expect(orders().slice(-2)).toEqual([
    ['stop', { id: 5 }],
    ['release', { id: 5 }],
  ])
  expect(film()).toBeNull()
})

it('goes on at once when the host cannot play', async () => {
  const play = () => Promise.reject(new Error('broken'))
  fake.host.answer({ 'gift.3d.player': { play } })
  await fake.say(gift(4, 'planet'), gift(3, 'castle'))
  // Far less than the 30 seconds a silent host would cost: the refusal itself ends the film.
  await pass(100)
  expect(film()?.textureId).toBe(5)
})

it('shows what the viewer gives also in a flood', async () => {
  const flood = Array.from({ length: 60 }, () => ({ ...gift(4, 'planet'), sender: { id: 5 } }))
  await fake.say(...flood, gift(4, 'own'))
  // One film in play, forty waiting and the viewer's own make 42. Each holds the screen for 30
  // seconds, so the last starts after 41 × 30 = 1230 seconds, within the 1350 that pass.
  await pass(45 * 30_000)
  expect(
    orders()
      .filter(([method]) => method === 'play')
      .at(-1),
  ).toEqual(['play', { id: 3, url: 'own' }])
})

it('gives the player back when the room is left, also one that the host still makes', async () => {
  let made = (_: object) => {}
  fake.host.answer({ 'spine.texture': { create: () => new Promise(done => (made = done)) } })
  await fake.say(gift(3, 'castle'))
  await pass(0)
  fake.leave()
  // The player arrives after the room has gone. It must be stopped and released, and never told to
  // play.
  made({ id: 6 })
  await pass(5000)
  expect(orders()).toEqual([
    ['create', null],
    ['stop', { id: 6 }],
    ['release', { id: 6 }],
  ])
})

it.each([
  [1080, 1920, 1080, 1920],
  [1080, 2400, 1350, 2400],
  [1200, 1600, 1200, 2133.33],
])('covers a screen of %i by %i', (width, height, ...size) => {
  // The place is 9 by 16: a height of 2400 needs 2400 × 9 / 16 = 1350 across, and a width of 1200
  // needs 1200 × 16 / 9 = 2133.33 down.
  expect(Object.values(filmSize(width, height)).map(side => +side.toFixed(2))).toEqual(size)
})
