// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { sessionToken } from './session'
import { startHost } from './testing/start_host'

const me = 1001

// biome-ignore lint/suspicious/noExplicitAny: answers have no common shape
type Answer = any

/** A host with somebody logged in, and the ways to ask it. */
function logIn(search = '', uid = me) {
  const host = startHost(search)
  host.world.accounts.restore(uid, '13800001001')
  host.session.set(uid, sessionToken(uid), '13800001001')
  const pushes = vi.spyOn(host.link, 'call').mockResolvedValue(null)
  const get = (key: string, params = {}): Promise<Answer> => host.callService('get', key, params)
  const post = (key: string, params = {}): Promise<Answer> => host.callService('post', key, params)
  return { host, get, post, pushes }
}

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

test('follows change every count and list at once, in both directions, and last', async () => {
  const { get, post } = logIn('?fans=5000')
  const counts = async (id: number) => (await get('USER_RELATION_NUMRELATIONS', { id })).data[0]
  const all = async (key: string) => {
    const ids: number[] = []
    for (let more = true; more; ) {
      const { users, total } = await get(key, { id: me, start: ids.length, count: 50 })
      ids.push(...users.map(({ user }: Answer) => user.id))
      more = ids.length < total
    }
    return ids
  }
  const [mine, theirs] = [await counts(me), await counts(2003)]
  const fans = await all('USER_RELATION_FANS')
  expect(fans.length).toBeGreaterThan(5000)
  expect(new Set(fans).size).toBe(mine.num_followers)
  expect(await all('USER_RELATION_FOLLOWINGS')).toHaveLength(mine.num_followings)
  const fan = fans.find(id => id % 10 === 3) as number
  expect(await post('USER_RELATION_FOLLOW', { id: fan })).toMatchObject({ relation: 'mutual' })
  expect(await post('USER_RELATION_FOLLOW', { id: 2003 })).toMatchObject({ relation: 'following' })
  await post('USER_RELATION_FOLLOW', { id: 2003 })
  const { num_followings, num_mutuals } = mine
  const later = logIn('?fans=5000')
  for (const ask of [get, later.get]) {
    const { user } = await ask('USER_INFO', { id: me, aggs: 'numrelations' })
    expect(user).toMatchObject({ num_followings: num_followings + 2, num_mutuals: num_mutuals + 1 })
    const { users } = await ask('USER_RELATION_FOLLOWINGS', { aggs: 'live' })
    expect(users.slice(0, 2)).toMatchObject([
      { relation: 'following', user: { id: 2003 }, live_info: { live_id: '2003001' } },
      { relation: 'mutual', user: { id: fan } },
    ])
    const followed = await ask('USER_INFO', { id: 2003, aggs: 'numrelations' })
    expect(followed.user.num_followers).toBe(theirs.num_followers + 1)
  }
  await later.post('USER_RELATION_UNFOLLOW', { id: 2003 })
  expect((await later.get('HALL_USER_SEARCH', { keyword: '2003' })).data[0].info.num_followers).toBe(
    theirs.num_followers,
  )
})
