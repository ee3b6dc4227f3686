/*
 * Pins down how levels, nobility and the new-user flag turn into pictures, and when a badge is
 * left out. The badge components are called as plain functions, so a test can look at the returned
 * element, or null, without rendering anything.
 */
import { expect, test } from 'vitest'
import { roomOwnerName } from '../../models/user_info_model'
import {
  broadcasterLevelPictureName,
  LevelBadge,
  levelPictureName,
  NobleLevelBadge,
  nobleIconUrl,
} from './level_badges'
import { NewUserRankIcon } from './user_badges'

test('Levels find their pictures', () => {
  expect([null, 0, 1, 100, 150].map(levelPictureName)).toEqual([1, 1, 1, 100, 100].map(n => `level${n}`))
  // The tested levels fall into steps of twenty that stop at the fifth picture: 19 still gives 1,
  // 20 gives 2, 79 gives 4, and both 80 and 400 give 5.
  expect([0, 19, 20, 79, 80, 400].map(broadcasterLevelPictureName)).toEqual(
    [1, 1, 2, 4, 5, 5].map(n => `zlevel${n}`),
  )
  expect(NobleLevelBadge({ level: 18 })?.props.src).toContain('noble_level17')
  expect(nobleIconUrl({ icon: 'short', icon_long: 'long' })).toBe('long')
  expect(nobleIconUrl({ icon: 'short', icon_long: '' })).toBe('short')
})

test('Who has no rank has no badge', () => {
  expect(LevelBadge({ user: { zlevel: 0 }, height: 15 })).toBeNull()
  expect(LevelBadge({ user: null, height: 15 })).toBeNull()
  expect(NobleLevelBadge({ level: 0 })).toBeNull()
})

// Only a noble badge together with guard type 1 takes the mark away; either alone leaves it.
test.each([
  [false, 0, 1, true],
  [true, 0, 1, true],
  [false, 1, 1, true],
  [true, 1, 1, false],
  [false, 0, 0, false],
])('noble badge %s, guard %d, new %d: marked as new %s', (noble, guard, new_user, marked) => {
  const icon = NewUserRankIcon({ user: { new_user }, nobleIconShown: noble, guardType: guard })
  expect(icon !== null).toBe(marked)
})

test('A room’s owner without a nick shows the id', () => {
  expect(roomOwnerName({ nick: '', id: 1001 })).toBe('1001')
  // Nine characters are cut to eight, followed by dots.
  expect(roomOwnerName({ nick: '一二三四五六七八九', id: 1001 })).toBe('一二三四五六七八...')
})
