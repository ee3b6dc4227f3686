import { beforeEach, expect, it } from 'vitest'
import { deferred } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import { resetApp } from '../../testing/reset_app'
import type { ServiceReply } from '../service_reply'
import { hearRelations, Relations } from './relations'

type People = readonly { user: { id: number }; relation: string | null }[]

const relations = () => usersOwn(Relations)
const asked = (reply: Promise<ServiceReply<People>>) => hearRelations(reply, people => people)
const said = (...told: [string | null, number?][]): ServiceReply<People> => ({
  accepted: true,
  record: told.map(([relation, id = 7]) => ({ user: { id }, relation })),
})

beforeEach(resetApp)

it('is unknown until an answer tells it, and then follows the user', async () => {
  expect([relations().follows(7), relations().of(7)]).toEqual([null, undefined])
  await asked(Promise.resolve(said(['befollow'])))
  expect(relations().follows(7)).toBe(false)
  relations().change(7, true)
  expect(relations().of(7)).toBe('mutual')
  relations().change(7, false)
  expect(relations().of(7)).toBe('befollow')
})

it('believes no answer that says nothing of a person, or is older than what was heard of them since', async () => {
  const [early, late] = [deferred<ServiceReply<People>>(), deferred<ServiceReply<People>>()]
  const replies = [asked(early.promise), asked(late.promise)]
  late.resolve(said(['following']))
  await replies[1]
  early.resolve(said(['null'], ['mutual', 8]))
  await replies[0]
  await asked(Promise.resolve(said([null])))
  expect([relations().of(7), relations().of(8)]).toEqual(['following', 'mutual'])
})
