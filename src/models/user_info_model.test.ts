import { expect, it } from 'vitest'
import { privateMediaOf, unreadMediaOf } from './album_media_item'
import { newRecord, readRecord } from './record'
import { coverOrPortrait, MsgSpan, nameOf, UserInfoModel } from './user_info_model'

it('reads the same user from an object and from its JSON text', () => {
  const json = {
    id: 3_000_000_000,
    nick: '小美',
    unknown: { kept: true },
    noble: '{"level":3}',
    medals: [null, { c: '勋章', user: { id: 7 } }],
  }
  const user = readRecord(UserInfoModel, json)
  expect(user).toMatchObject({
    id: 3_000_000_000,
    level: 0,
    albums: null,
    noble: { level: 3, icon: null },
    medals: [{ typ: 1, c: '勋章', user: { id: 7 } }],
    raw: json,
  })
  expect(readRecord(UserInfoModel, JSON.stringify(json))).toEqual(user)
})

it('has a name on one line, and room for it', () => {
  expect(readRecord(UserInfoModel, { nick: ' 小\n\n美 ', location: '长'.repeat(9999) })).toMatchObject({
    nick: ' 小 美 ',
    location: '长'.repeat(120),
  })
  // Somebody who cannot be seen is called by their id.
  const unseen = readRecord(UserInfoModel, { id: 7, nick: '\u200b \u3164\u2800\ufffb\ufffc\0' })
  expect(unseen && nameOf(unseen)).toBe('7')
})

it('knows somebody of whom one detail is odd, and keeps what an album holds of that', () => {
  const film = { duration: 9033, url: 'film' }
  const odd = { duration: 9033.5, url: 'odd' }
  const json = { id: 5, level: '3', private_videos: [odd, null, film], medals: [{ typ: 'x' }, { c: '勋章' }] }
  const user = readRecord(UserInfoModel, json) as UserInfoModel
  expect(user).toMatchObject({ id: 5, level: 0, medals: [{ c: '勋章' }] })
  expect(privateMediaOf(user)).toMatchObject([{ kind: 1, video: film }])
  expect(unreadMediaOf(user, true)).toEqual({ pictures: [], videos: [odd] })
  expect(unreadMediaOf(user, false)).toEqual({ pictures: [], videos: [] })
})

it.each([
  [{ ratio: 1.5 }, 1.5],
  [{ ratio: '0.5' }, 0.5],
  [{ ratio: 'wide' }, 1],
  [{}, 1],
])('reads the ratio of %o', (json, ratio) => {
  expect(readRecord(MsgSpan, json)?.ratio).toBe(ratio)
})

it('shows the portrait where a room has no cover', () => {
  expect(coverOrPortrait(newRecord(UserInfoModel, { live_cover: '', portrait: 'face' }))).toBe('face')
})
