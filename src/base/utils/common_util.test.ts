import { expect, test } from 'vitest'
import { fileExtension, lineOf, parseHexColor, truncateText, upgradeShownKeyForToday } from './common_util'

test.each([
  ['#FF5A5A', '#ff5a5aff'],
  ['ff5a5a', '#ff5a5aff'],
  ['0x80FF5A5A', '#ff5a5a80'],
  ['#FFF', '#000fff00'],
  ['#12345', '#01234500'],
  ['12FF5A5A00', '#5a5a00ff'],
  ['#GG0000', 'red'],
  ['#', 'red'],
  ['', 'red'],
  [null, 'red'],
])('the colour %s is %s', (text, color) => {
  expect(parseHexColor(text, 'red')).toBe(color)
})

test.each([
  ['12345678', '12345678'],
  ['123456789', '12345678...'],
  ['一二三四五六七🌟', '一二三四五六七🌟'],
  ['一二三四五六七🌟九', '一二三四五六七🌟...'],
  ['一二三四五六👨‍👩‍👧🇨🇳', '一二三四五六👨‍👩‍👧🇨🇳'],
  ['一二三四五六七❤️‍🔥九', '一二三四五六七❤️‍🔥...'],
  [null, ''],
])('%s is cut to %s', (text, short) => {
  expect(truncateText(text, 8, '...')).toBe(short)
})

test('One line needs the beginning of a text alone', () => {
  const shown = ['你好\n 小鹿', 'aא'.repeat(100_000), '👨\u200d'.repeat(100_000)].map(lineOf)
  expect(shown.map(({ length }) => length)).toEqual([5, 120, 1000])
})

test('Names of files and settings', () => {
  expect(['a.b.MP4', 'a', 'a.'].map(fileExtension)).toEqual(['mp4', '', ''])
  expect(upgradeShownKeyForToday(new Date(2026, 2, 5))).toBe('UpgradeShownKey_2026-03-05')
})
