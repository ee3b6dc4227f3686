import { expect, it } from 'vitest'
import { newRecord } from '../../models/record'
import { nobleProgressOf } from './noble_progress'
import { NobleLevelProgress } from './noble_records'

it.each([
  ['nothing spent', { exp: 0, rexp: 5, promotion: 10 }, null],
  ['on the way', { exp: 1, rexp: 250, promotion: 1000, maintain: 500 }, { value: 0.25, keepRatio: 0.5 }],
  ['beyond the next rank', { exp: 1, rexp: 1200, promotion: 1000 }, { value: 1, keepRatio: 0 }],
  [
    'at the top',
    { exp: 1, rexp: 6000, promotion: 0, maxExp: 5000, maintain: 1000 },
    { value: 1, keepRatio: 0.2 },
  ],
  ['without an end', { exp: 1, rexp: 5 }, null],
])('knows how far a noble is: %s', (_, fields, expected) => {
  const progress = nobleProgressOf(newRecord(NobleLevelProgress, fields))
  if (expected) expect(progress).toMatchObject(expected)
  else expect(progress).toBeNull()
})
