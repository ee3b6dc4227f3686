/*
 * Checks how gift films, great numbers and entrances play in a room: side by side, past a missing
 * or broken film, and not beyond the room itself. The host sets them off, and the test then looks
 * for their pictures and compares the host's counts of players. The broken film is built by hand
 * from SVGA records and served in place of the file that a message names.
 */
import { deflateSync } from 'node:zlib'
import { expect, it } from 'vitest'
import { bytes, float, int, record } from '../assets/kit/svga.mjs'
import { Phone } from './kit/phone'

async function watch() {
  const phone = await Phone.open('?user=1001&room=quiet')
  await phone.tap('晚风小鹿的直播间')
  await phone.app.getByRole('img', { name: '直播画面' }).waitFor()
  await phone.inFront(phone.app.getByRole('button', { name: '离开直播间' })).waitFor()
  const picture = (name: string | RegExp) => phone.app.getByRole('img', { name })
  // The dot asks for at least one character before 进入直播间, so an entrance without a name does not
  // match.
  return { phone, film: picture('礼物动画'), numbers: picture('礼物 188'), entrance: picture(/.进入直播间/) }
}

/** Its one picture is an ellipse that no browser draws, with a name that every object has. */
const undrawable = deflateSync(
  Buffer.concat([
    record(2, float(1, 9), float(2, 9), int(3, 20), int(4, 60)),
    record(4, bytes(1, 'constructor'), record(2, float(1, 1), record(5, int(1, 2), record(4, float(3, -1))))),
  ]),
)

it('shows films and great numbers at once, and goes on when something is missing or broken', async () => {
  const { phone, film, numbers, entrance } = await watch()
  // Has to be in place before the message below makes the page fetch the film.
  await phone.context.route('**/undrawable.svga', route => route.fulfill({ body: undrawable }))
  const entry = { tp: 'pub_spe_effects', car_effcet: 'https://gifts.example/undrawable.svga' }
  await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [entry] })
  await phone.host('room', 'noble')
  // The undrawable entrance was sent first, so seeing this one shows that it did not block what
  // follows.
  await entrance.waitFor()
  const missing = { gift_id: 1, res_type: 3, res_url: 'effects/nothing.spine' }
  await phone.host('roomMessage', { b: { ev: 's.m' }, ms: [{ tp: 'gift', gift: missing }] })
  await phone.host('gift', '火箭')
  await phone.host('gift', '玫瑰', 188)
  // The numbers may be over before a slow phone has the film.
  const played = expect.poll(() => phone.host('count', 'play')).toBe(2)
  // Waited for together, because one may be gone by the time another has been waited for.
  await Promise.all([played, film.waitFor(), numbers.waitFor()])
  // A finger goes through them.
  await phone.tap('点赞')
  await film.or(numbers).first().waitFor({ state: 'detached' })
  expect(phone.errors).toEqual([])
})

it('ends with the room, films and entrances alike', async () => {
  const { phone, film, entrance } = await watch()
  for (let film = 1; film <= 5; film++) await phone.host('gift', '摩天轮')
  await phone.host('room', 'noble')
  await Promise.all([film.waitFor(), entrance.waitFor()])
  await phone.swipe([330, 650], [330, 150])
  await phone.see('梨涡')
  // first() of either counts as detached only once neither is left.
  await film.or(entrance).first().waitFor({ state: 'detached' })
  const made = await phone.host('count', 'create')
  // As many released as created: no player outlives the room.
  await expect.poll(() => phone.host('count', 'release')).toBe(made)
  // Those that waited are never made.
  expect(made).toBeLessThan(5)
  expect(phone.errors).toEqual([])
})
