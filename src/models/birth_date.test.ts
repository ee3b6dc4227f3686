import { afterEach, expect, it, vi } from 'vitest'
import { ageFromBirthDate, zodiacSignOf } from './birth_date'

afterEach(() => vi.useRealTimers())

it.each([
  ['2000-01-20', '摩羯座'],
  ['2000-01-21', '水瓶座'],
  ['2000-08-23', '狮子座'],
  ['2000-12-22', '摩羯座'],
  ['2000-13-01', null],
  ['soon', null],
])('gives the sign of %s', (birth, sign) => {
  expect(zodiacSignOf(birth)).toBe(sign)
})

it.each([
  ['1995-05-09', '31'],
  ['1995-05-10', '30'],
  ['1995-05-11', '30'],
  ['1995-04-30', '31'],
  ['', '0'],
  ['soon', '0'],
])('on 10 May 2026 gives the age for %s', (birth, age) => {
  vi.useFakeTimers({ now: new Date(2026, 4, 10, 12) })
  expect(ageFromBirthDate(birth)).toBe(age)
})
