import { expect, it } from 'vitest'
import { formatCount } from './format_count'

it.each([
  [-5, '0'],
  [9999, '9999'],
  [12_345, '1.23w'],
  [1_000_000, '100.00w'],
  [1_000_001, '100w'],
  [9_999_999, '1000w'],
  [10_000_000, '1.0kw'],
  [150_000_000, '1.5亿'],
])('shortens %i to %s', (count, text) => {
  expect(formatCount(count)).toBe(text)
})
