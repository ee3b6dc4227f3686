/*
 * Runs the states of the relation list and the blacklist against a fake host, without drawing
 * anything. `followed` plays the service's own list: the fake answers change it and cut pages from
 * it, so it shifts under the list while that loads. Before each test the app is reset, a user
 * logged in and the list filled anew with 130 ids.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import type { RelationKind } from '../../app/session/relation_pages'
import { Relations } from '../../net/people/relations'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { BlacklistPageState } from './blacklist_page_state'
import { RelationListState } from './relation_list_state'

let host: FakeHost
let people: RelationListState
/** Whom the user follows, as the service has it. */
let followed: number[]

/**
 * A timer fires only after the promise callbacks already queued, which gives a request just
 * started the time to be answered.
 */
const answers = () => new Promise(done => setTimeout(done))
const numbers = (count: number) => Array.from({ length: count }, (_, place) => place + 1)
/**
 * Cuts by position in the list as it is now, not as it was at the first request. That is what
 * makes unfollowing during loading tricky.
 */
const page = ({ start, count }: { start: number; count: number }) => ({
  dm_error: 0,
  users: followed.slice(start, start + count).map(id => ({ relation: 'following', user: { id } })),
})
const open = async (kind: RelationKind = 'followings') => {
  people = startState(new RelationListState(fakePage(), kind))
  await answers()
}
const shown = () => people.list.rows.map(({ user }) => user.id)
/**
 * Somebody whose row is not loaded yet is not tapped at all, and the result is undefined. The ids
 * used below must therefore be among the rows of the first part.
 */
const tap = (id: number, follow: boolean) => {
  const row = people.list.rows.find(({ user }) => user.id === id)
  return row && people.follow(follow, row)
}

beforeEach(() => {
  resetApp()
  logInAs()
  followed = numbers(130)
  host = fakeHost()
  host.answer(
    fakeServices({
      USER_RELATION_FOLLOWINGS: page,
      USER_RELATION_UNFOLLOW({ id }: { id: number }) {
        followed = followed.filter(other => other !== id)
        return { dm_error: 0 }
      },
      // Puts the newly followed first, which pushes all others one position further.
      USER_RELATION_FOLLOW({ id }: { id: number }) {
        followed = [id, ...followed]
        return { dm_error: 0, relation: 'following' }
      },
    }),
  )
})
// Nothing has been opened yet if the blacklist test runs alone, hence the question mark.
afterEach(() => people?.end())

it('loses and repeats nobody, whoever is followed and unfollowed while it loads', async () => {
  await open()
  // After this loop and the next, the service holds 4, 3, 31, 32 and so on up to 130. Position 50
  // now has 79 where it had 51, so a list that simply went on from its old position would miss
  // people.
  for (const id of numbers(30)) await tap(id, false)
  for (const id of [3, 4]) await tap(id, true)
  // Not awaited: these requests are still under way when loadMore asks for the next part, and two
  // more follow while that part is loading.
  for (const id of [41, 42, 43]) void tap(id, false)
  const late = people.list.loadMore()
  for (const id of [44, 45]) void tap(id, false)
  await late
  while (people.list.hasMore) await people.list.loadMore()
  expect(shown()).toEqual(numbers(130))
  const isGone = (id: number) => (id <= 30 && id !== 3 && id !== 4) || (id >= 41 && id <= 45)
  // The rows all stay, as the expectation before this one shows; who is still followed is told by
  // the shared Relations. Unfollowed are 1 to 30 without 3 and 4, and 41 to 45.
  const follows = people.list.rows.map(({ user }) => usersOwn(Relations).follows(user.id))
  expect(follows).toEqual(numbers(130).map(id => !isGone(id)))
})

it('leads to the live of who is live, else to the profile, and is loaded again after that', async () => {
  fakePages('userProfile', '/roomPage')
  await open()
  const [row] = people.list.rows
  if (!row) throw new Error('Nobody there')
  const { navigator } = people.context
  people.openAvatar(row)
  expect(navigator.top?.name).toBe('userProfile')
  // Changed while the profile is open, so 500 can only come first if closing the profile loads the
  // list again.
  followed = [500, ...followed]
  navigator.top?.close()
  await answers()
  expect(shown()[0]).toBe(500)
  people.openAvatar({ ...row, live_info: { live_id: 'L1' } })
  // Polled, as the room page need not be open by the time openAvatar returns.
  await expect.poll(() => navigator.top?.name).toBe('/roomPage')
})

it('takes somebody off the blacklist, and keeps them when that is refused', async () => {
  const user = [{ id: 1 }, { id: 2 }]
  host.answer(
    fakeServices({
      USER_BLACKLIST: { dm_error: 0, user },
      // The ids arrive as an array. Removing 1 succeeds and removing 2 is refused, so only 2 may
      // remain.
      USER_DELBLACK: ({ id }: { id: number[] }) => ({ dm_error: id[0] === 1 ? 0 : 9, error_msg: '不行' }),
    }),
  )
  const blacklist = startState(new BlacklistPageState(fakePage()))
  await answers()
  await Promise.all(blacklist.list.rows.map(row => blacklist.remove(row)))
  expect(blacklist.list.rows.map(({ id }) => id)).toEqual([2])
  // afterEach ends `people` only, so this state has to be ended here.
  blacklist.end()
})
