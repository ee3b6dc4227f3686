import { expect, it } from 'vitest'
import { newRecord, readRecord } from './record'
import { coverOrPortrait, MsgSpan, UserInfoModel } from './user_info_model'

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
