import { describe, expect, it } from 'vitest'
import { readJson } from '../platform/host/port_text'
import { fakeHost } from '../testing/fake_host'
import {
  anything,
  bool,
  details,
  int,
  list,
  local,
  long,
  present,
  readRecord,
  record,
  text,
  unreadItems,
  wholeSource,
} from './record'

const Inner = record({ n: int }).orText()
const Sample = record({
  count: int,
  id: int.or(0),
  messageId: long.from('message_id'),
  nick: text,
  on: bool,
  words: list(text),
  inner: Inner,
  inners: list(Inner),
  lucky: anything.or(0).to(value => value === 7),
  chosen: local(false),
})
const empty = {
  count: null,
  id: 0,
  messageId: null,
  nick: null,
  on: null,
  words: null,
  inner: null,
  inners: null,
  lucky: false,
  chosen: false,
}

describe('readRecord', () => {
  it.each([
    ['no keys', '{}', {}],
    ['nulls', '{"count":null,"id":null,"nick":null,"words":null,"inner":null}', {}],
    [
      'plain values',
      '{"count":-3,"id":5,"nick":"小美","on":false}',
      { count: -3, id: 5, nick: '小美', on: false },
    ],
    ['unknown keys', '{"colour":1,"chosen":true}', {}],
    ['null items', '{"words":["a",null],"inners":[null]}', { words: ['a', null], inners: [null] }],
    ['a name that turns its line round', '{"nick":"\u202e员理管\u202c"}', { nick: '员理管' }],
    ['a name that was cut in an emoji', String.raw`{"nick":"\ude00小美😀\ud83d"}`, { nick: '小美😀' }],
    ['a letter with a tower', `{"nick":"e${'\u0301'.repeat(99)}!"}`, { nick: `e${'\u0301'.repeat(8)}!` }],
    ['an empty list for an object', '{"inner":[]}', {}],
    ['an empty text for an object', '{"inner":""}', {}],
    ['an object as JSON text', '{"inner":"{\\"n\\":1}"}', { inner: { n: 1 } }],
    ['the largest user id', '{"id":9007199254740991}', { id: 2 ** 53 - 1 }],
    ['a small message id', '{"message_id":7}', { messageId: 7n }],
    ['a long message id', '{"message_id":9007199254740993}', { messageId: 9007199254740993n }],
    ['a converted value', '{"lucky":7}', { lucky: true }],
  ])('reads %s', (_, json, fields) => {
    expect(readRecord(Sample, readJson(json))).toEqual({ ...empty, ...fields })
  })

  it.each([
    ['a text for a number', '{"count":"3"}'],
    ['a fraction', '{"count":1.5}'],
    ['a user id that would change', '{"id":9007199254740993}'],
    ['a text for a message id', '{"message_id":"7"}'],
    ['a number for a text', '{"nick":1}'],
    ['a number for a truth value', '{"on":1}'],
    ['an object for a list', '{"words":{}}'],
    ['a list for an object', '{"inner":[1]}'],
    ['broken JSON text', '{"inner":"{"}'],
    ['a wrong value in JSON text', '{"inner":"{\\"n\\":\\"1\\"}"}'],
    ['a list for the record', '[]'],
    ['a text for the record', '"{}"'],
    ['nothing', 'null'],
  ])('refuses the whole record for %s', (_, json) => {
    expect(readRecord(Sample, readJson(json))).toBeNull()
  })
})

it('names the place of the fault, and not the value', () => {
  const json = { inner: { n: 'secret' } }
  expect(() => Sample.fromJson(json)).toThrow(/^inner\.n is a string, not a safe integer$/)
})

it('leaves out an item that is wrongly typed, says where in the log, and keeps the others in their places', async () => {
  const host = fakeHost()
  await null
  const Page = record({ total: int, people: list(Inner) })
  const people = [{ n: 1 }, { n: '2' }, null, '{"n":4}']
  expect(readRecord(Page, { people })?.people).toEqual([{ n: 1 }, null, null, { n: 4 }])
  expect(host.argsOf('e').at(-1)).toBe('lorvan == unreadable record: 1: n is a string, not a safe integer')
  expect(unreadItems([{ n: 1 }, null, null, { n: 4 }], people)).toEqual([{ n: '2' }])
  expect(readRecord(Page, { people: {} })).toBeNull()
  list(int).fromJson(['a', 1, 'b', 'c'])
  expect(host.argsOf('e').at(-1)).toBe(
    'lorvan == unreadable record: 0: is a string, not a safe integer, and 2 more',
  )
  const numbers = Array.from({ length: 9999 }, (_, place) => place)
  const first = list(int, 2).fromJson(numbers)
  expect([first, unreadItems(first, numbers).length]).toEqual([[0, 1], 9997])
  expect(readRecord(Page, { people, total: '4' })).toBeNull()
})

it('does without a detail that cannot be read', async () => {
  const host = fakeHost()
  await null
  const Person = record({
    id: int,
    ...details({ age: int.or(18), words: list(text).to(present), inner: Inner }),
  })
  const read = readRecord(Person, { id: 1, age: '3', words: {}, inner: { n: 2.5 } })
  expect(read).toEqual({ id: 1, age: 18, words: null, inner: null })
  expect(host.argsOf('e').at(-1)).toBe(
    'lorvan == unreadable record: inner: n is a number, not a safe integer',
  )
  expect(readRecord(Person, { id: '1' })).toBeNull()
})

it('keeps the JSON that a record was read from', () => {
  const Kept = record({ id: int, raw: wholeSource }).orText()
  expect(readRecord(Kept, '{"id":1,"later":[2]}')?.raw).toEqual({ id: 1, later: [2] })
})

it('gives each record a list of its own', () => {
  const Tabs = record({ tabs: list(int).or([]) })
  readRecord(Tabs, {})?.tabs.push(1)
  expect(readRecord(Tabs, {})).toEqual({ tabs: [] })
})

describe('print', () => {
  it('writes a record like JSON, by the keys of the JSON', () => {
    const value = Sample.fromJson({
      count: 2,
      message_id: 9n,
      nick: '"x"',
      words: ['a', null],
      inner: { n: 1 },
    })
    expect(Sample.print(value)).toBe(
      '{"count": 2,"id": 0,"message_id": 9,"nick": "\\"x\\"","on": null,"words": ["a", null],' +
        '"inner": {"n": 1},"inners": null,"lucky": false,"chosen": false}',
    )
  })

  it('writes a titled record with only the fields to be shown', () => {
    const Titled = record({ a: text, b: Inner, c: int }, { title: 'Titled', prints: ['b', 'a'] })
    expect(Titled.print(Titled.fromJson({ a: 'x', b: { n: 1 }, c: 3 }))).toBe('Titled{b: {"n": 1}, a: x}')
  })
})
