import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { HoneyFriendFansPageState } from './honey_friend_fans_page_state'

beforeEach(() => {
  resetApp()
  logInAs()
})

it.each([
  ['all', 45, 45, [0, 20, 40]],
  ['only some', 15, 45, [0, 20, 40, 45]],
  ['none', 0, 0, [0]],
])('shows whom there is where the service counts %s', async (_, total, shown, starts) => {
  const friends = Array.from({ length: 45 }, (_, place) => ({ user: fakeUser({ id: place + 1 }).raw }))
  const host = fakeHost(
    fakeServices({
      BUSI_PVTFRIEND_FANS_LIST: ({ start, count }: { start: number; count: number }) => ({
        dm_error: 0,
        ...(start === 0 && { total }),
        data: friends.slice(start, start + count),
      }),
    }),
  )
  const { list } = startState(new HoneyFriendFansPageState(fakePage()))
  await vi.waitFor(() => expect(list.isWaiting).toBe(false))
  while (list.hasMore) await list.loadMore()
  expect(list.rows.map(list.keyOf ?? String)).toEqual(friends.slice(0, shown).map((_, place) => place + 1))
  expect(host.paramsOf('BUSI_PVTFRIEND_FANS_LIST')).toMatchObject(starts.map(start => ({ start })))
})
