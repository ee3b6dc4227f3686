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

it('goes on until all close friends are there', async () => {
  const friends = Array.from({ length: 45 }, (_, place) => ({ user: fakeUser({ id: place + 1 }).raw }))
  const host = fakeHost(
    fakeServices({
      BUSI_PVTFRIEND_FANS_LIST: ({ start, count }: { start: number; count: number }) => ({
        dm_error: 0,
        ...(start === 0 && { total: friends.length }),
        data: friends.slice(start, start + count),
      }),
    }),
  )
  const { list } = startState(new HoneyFriendFansPageState(fakePage()))
  await vi.waitFor(() => expect(list.rows).toHaveLength(20))
  while (list.hasMore) await list.loadMore()
  expect(list.rows.map(list.keyOf ?? String)).toEqual(friends.map((_, place) => place + 1))
  expect(host.paramsOf('BUSI_PVTFRIEND_FANS_LIST')).toMatchObject([
    { start: 0 },
    { start: 20 },
    { start: 40 },
  ])
})
