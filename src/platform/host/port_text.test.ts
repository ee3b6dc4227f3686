import { expect, it } from 'vitest'
import { readJson, writeJson } from './port_text'

it('carries long numbers and every text whole', () => {
  const value = {
    id: 9007199254740993n,
    small: 12,
    texts: ['a"5n', '123n', 'li\nne \\" 9007199254740993'],
    none: null,
  }
  expect(readJson(writeJson(value))).toEqual(value)
  expect(writeJson({ id: 9007199254740993n, gone: undefined, list: [undefined] })).toBe(
    '{"id":9007199254740993,"list":[null]}',
  )
})
