/*
 * Checks that a date stays real and within its range after each single choice, and that the lists
 * offered shrink at the range's ends. The steps of a case run in order on one `DateChoice`, so
 * each starts from what the last one left.
 */
import { expect, it } from 'vitest'
import { formatDay } from '../../base/utils/common_util'
import { DateChoice, type DatePart } from './date_choice'

const range = { from: new Date(1949, 0, 1), to: new Date(2026, 4, 20) }

it.each<[string, [DatePart, number][], string]>([
  ['1996-01-31', [['month', 2]], '1996-02-29'],
  ['1996-02-29', [['year', 1995]], '1995-02-28'],
  ['1996-12-24', [['year', 2026]], '2026-05-20'],
  [
    '2026-05-20',
    [
      ['day', 19],
      ['month', 4],
      ['day', 30],
    ],
    '2026-04-30',
  ],
  ['1900-06-06', [], '1949-06-06'],
])('from %s by %j to %s', (start, steps, end) => {
  // Noon makes the text local time. A bare date would be read as UTC and could land on the day
  // before, west of Greenwich.
  const choice = new DateChoice(range, new Date(`${start}T12:00`))
  for (const [part, value] of steps) choice.choose(part, value)
  expect(formatDay(choice.date)).toBe(end)
})

it('offers no more than the range has', () => {
  const { choices } = new DateChoice(
    { from: new Date(2026, 2, 9), to: new Date(2026, 4, 2) },
    new Date(2026, 4, 1),
  )
  expect(choices).toEqual({ year: [2026], month: [3, 4, 5], day: [1, 2] })
})
