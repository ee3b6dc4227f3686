// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Answer, logIn, me } from './testing/log_in'
import { dealer, recluse } from './world/viewers'

beforeEach(() => {
  localStorage.clear()
  // Only these are replaced; promises and message ports go on as usual. The date stands still
  // until a test moves it.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

test('follows change every count and list at once, in both directions, and last', async () => {
  const { get, post } = logIn('?fans=700')
  const counts = async (id: number) => (await get('USER_RELATION_NUMRELATIONS', { id })).data[0]
  // Asks for the next page from as many as it has, until the total is reached. An empty page
  // before that would keep it going forever. More than 700 fans at 50 a page take at least 15
  // requests.
  const all = async (key: string) => {
    const ids: number[] = []
    for (let more = true; more; ) {
      const { users, total } = await get(key, { id: me, start: ids.length, count: 50 })
      ids.push(...users.map(({ user }: Answer) => user.id))
      more = ids.length < total
    }
    return ids
  }
  // Taken before anything changes, as the measure for all the counts below.
  const [mine, theirs] = [await counts(me), await counts(2003)]
  const fans = await all('USER_RELATION_FANS')
  expect(fans.length).toBeGreaterThan(700)
  // Counting different ids finds a fan who is listed twice, which the length alone would hide.
  expect(new Set(fans).size).toBe(mine.num_followers)
  expect(await all('USER_RELATION_FOLLOWINGS')).toHaveLength(mine.num_followings)
  const fan = fans.find(id => id % 10 === 3) as number
  // This one follows the user already, so following back makes it mutual. The broadcaster does
  // not, so that stays one-sided.
  expect(await post('USER_RELATION_FOLLOW', { id: fan })).toMatchObject({ relation: 'mutual' })
  expect(await post('USER_RELATION_FOLLOW', { id: 2003 })).toMatchObject({ relation: 'following' })
  // Following somebody again must change nothing, hence + 2 below and not + 3.
  await post('USER_RELATION_FOLLOW', { id: 2003 })
  const { num_followings, num_mutuals } = mine
  // The storage is cleared only between tests, so a second login must find what the first one did.
  // The loop puts the same questions to both.
  const later = logIn('?fans=700')
  for (const ask of [get, later.get]) {
    const { user } = await ask('USER_INFO', { id: me, aggs: 'numrelations' })
    expect(user).toMatchObject({ num_followings: num_followings + 2, num_mutuals: num_mutuals + 1 })
    const { users } = await ask('USER_RELATION_FOLLOWINGS', { aggs: 'live' })
    // The latest follow comes first.
    expect(users.slice(0, 2)).toMatchObject([
      { relation: 'following', user: { id: 2003 }, live_info: { live_id: '2003001' } },
      { relation: 'mutual', user: { id: fan } },
    ])
    const followed = await ask('USER_INFO', { id: 2003, aggs: 'numrelations' })
    expect(followed.user.num_followers).toBe(theirs.num_followers + 1)
  }
  // The search has to show the old number again, so it may not keep a count of its own.
  await later.post('USER_RELATION_UNFOLLOW', { id: 2003 })
  expect((await later.get('HALL_USER_SEARCH', { keyword: '2003' })).data[0].info.num_followers).toBe(
    theirs.num_followers,
  )
})

test('a broadcaster who holds this phone is live nowhere else', async () => {
  const { data } = await logIn('', 2001).get('HALL_HOME', { offset: 0 })
  const live = data.map(({ info }: Answer) => info.creator.id)
  // The second broadcaster shows that the list is not simply empty.
  expect([live.includes(2001), live.includes(2002)]).toEqual([false, true])
})

test('a new account begins with nothing', async () => {
  const { host, get } = logIn('', 12_345_678)
  const { user } = await get('USER_INFO', { id: 12_345_678, aggs: 'numrelations' })
  expect(user).toMatchObject({ level: 1, consume: 0, num_followers: 0, num_followings: 0, new_user: 1 })
  const { houseRules } = host.world
  expect(houseRules.managers(user.id).uids).toEqual([])
  expect(houseRules.list(user.id, 'mutes')).toEqual([])
  // The usual user has two managers, so the empty list above belongs to the new account.
  expect(houseRules.managers(me).uids).toHaveLength(2)
})

test('whoever blocks somebody follows them no more, and neither can write to the other', async () => {
  const { host, get, post, pushes } = logIn()
  // There must be a follow for the block to end.
  await post('USER_RELATION_FOLLOW', { id: 2030 })
  const stat = async (id: number) => (await get('USER_BLACKSTAT', { ids: String(id), uid: me })).user[0].stat
  const say = (id: number) =>
    post('USER_MESSAGE_SEND', { type: 1, peer_id: id, content: { text_content: { content: '你好' } } })
  expect(await post('USER_BLACK', { id: [2030] })).toMatchObject({ dm_error: 0 })
  // The relation is the text 'null', not an empty value.
  expect(await get('USER_RELATION_RELATION', { id: 2030 })).toMatchObject({ relation: 'null' })
  expect(await stat(2030)).toBe('blacklist')
  expect((await get('USER_BLACKLIST')).user[0].id).toBe(2030)
  expect(await say(2030)).toMatchObject({ dm_error: 1, error_msg: expect.stringContaining('拉黑') })
  // A message from the blocked side must not reach the client either.
  host.message('为什么不理我', 2030)
  expect(pushes).not.toHaveBeenCalled()
  await post('USER_DELBLACK', { id: [2030] })
  // Lifting the block allows writing again.
  expect(await stat(2030)).toBe('null')
  expect(await say(2030)).toMatchObject({ dm_error: 0 })
  // These refuse letters without any block.
  for (const id of [recluse, 4056, 100]) expect(await say(id)).toMatchObject({ dm_error: 1 })
})

test('a profile changes as a whole, keeps what it was told, and refuses with a reason', async () => {
  const { get, post } = logIn()
  const before = await get('USER_INFO', { id: me, aggs: '' })
  expect(before.user).not.toHaveProperty('like_tags')
  // Two of the cases pair a good height with a bad field. The comparison after the loop shows that
  // the height was not kept either, so a refused change leaves nothing behind.
  for (const [fields, reason] of [
    [{ nick: '  ' }, '昵称'],
    [{ nick: '加微信领钻石' }, '敏感'],
    [{ height: 170, birth: '2999-01-01' }, '生日'],
    [{ height: 170, portrait: 'blob:http://localhost/1' }, '上传'],
  ] as const) {
    const answer = await post('USER_UPDATE_PROFILE', fields)
    expect(answer).toMatchObject({ dm_error: 1, error_msg: expect.stringContaining(reason) })
  }
  expect(await get('USER_INFO', { id: me, aggs: '' })).toEqual(before)
  const cover = 'http://localhost/host/upload/1.jpg'
  // An empty description is a value and is stored, while a field that is not sent, like the
  // portrait, stays as it was.
  const changed = await post('USER_UPDATE_PROFILE', {
    optype: 'add',
    description: '',
    height: 170,
    nick: '苏苏',
    live_cover: cover,
  })
  expect(changed.user).toMatchObject({
    nick: '苏苏',
    description: '',
    height: 170,
    portrait: before.user.portrait,
  })
  // Read through a new login, to see that the change lasts.
  const later = logIn()
  expect(await later.get('USER_INFO', { id: me })).toMatchObject({
    user: { nick: '苏苏', height: 170, live_cover: cover },
  })
})

test('whoever manages a room silences its guests and shows them the door, for as long as it says', async () => {
  const { host, get, post } = logIn('?room=manager')
  const room = { live_uid: 2001, live_id: '2001001' }
  const guest = 4002
  const lists = async () => {
    const { data } = await get('KADU_ROOM_USER_MANAGE_LIST', room)
    const idsOf = ({ users }: Answer) => users.map(({ id }: Answer) => id)
    return { muted: idsOf(data.forbids), kicked: idsOf(data.kicks) }
  }
  // The same question is put again at the end, when the user has lost the role.
  const may = { live_owner_id: 2001, uid: me, operatored_id: guest }
  expect(await get('KADU_MANAGE_BUTTON_DISPLAY', may)).toMatchObject({ data: { isDisplayManagebutton: 1 } })
  const { data: actions } = await post('KADU_MNG_ACTION_LIST', { ...room, uid: guest })
  expect(actions.map(({ action }: Answer) => action)).toEqual([
    ...['chat_forbid_5m', 'kick_user_24h', 'black_user', 'view_members'],
  ])
  // Carries out the first two actions, the mute and the kick, on the same guest.
  for (const { action } of actions.slice(0, 2)) {
    expect(await post('KADU_MNG_HANDLE', { ...room, uid: guest, action })).toMatchObject({ action })
  }
  // Each list holds somebody else already; the new entry goes before them.
  expect(await lists()).toMatchObject({
    muted: [guest, expect.anything()],
    kicked: [guest, expect.anything()],
  })
  // The mute lasts five minutes, 300 seconds, so one second more ends it without any request. The
  // kick would last 24 hours and is taken back by hand.
  vi.setSystemTime(Date.now() + 301_000)
  expect((await lists()).muted).not.toContain(guest)
  await get('KADU_MNG_DEL_KICK', { live_uid: 2001, user_id: guest })
  expect((await lists()).kicked).not.toContain(guest)
  // A manager cannot make others managers.
  expect(await post('KADU_MNG_HANDLE', { ...room, uid: guest, action: 'set_manager' })).toMatchObject({
    dm_error: 1,
  })
  // Without the role the button goes away, and the list itself is refused too, not just hidden.
  host.room('manager', false)
  expect(await get('KADU_MANAGE_BUTTON_DISPLAY', may)).toMatchObject({ data: { isDisplayManagebutton: 0 } })
  expect(await get('KADU_ROOM_USER_MANAGE_LIST', room)).toMatchObject({ dm_error: 1 })
})

test('recommends everybody once a round, never the user or whom they block, and fewer with a filter', async () => {
  const { get } = logIn()
  const all = async (filter: object) => {
    const ids: number[] = []
    // Follows the offset that the host returns, and stops when `has_more` is 0. The filter is
    // spread last, so it replaces the defaults: both genders and no limit of age.
    for (let offset = 0, more = 1; more; ) {
      const page = await get('HALL_USER_RECOMMEND', { offset, need_gender: 2, age_range: '0,0', ...filter })
      ids.push(...page.data.map(({ info }: Answer) => info.user.id))
      offset = page.offset
      more = page.has_more
    }
    return ids
  }
  const [first, second] = [await all({}), await all({})]
  expect(first.length).toBeGreaterThan(150)
  expect(new Set(first).size).toBe(first.length)
  // Two rounds hold the same people in another order. Sorting without a comparison goes by text,
  // which is enough here since both are sorted alike.
  expect(first).not.toEqual(second)
  expect(first.toSorted()).toEqual(second.toSorted())
  for (const id of [me, dealer, recluse, 100]) expect(first).not.toContain(id)
  const [women, men] = [await all({ need_gender: 0 }), await all({ need_gender: 1 })]
  // The two halves together make up the whole, so nobody is left out by both filters.
  expect(women.length + men.length).toBe(first.length)
  expect((await all({ age_range: '45,0' })).length).toBeLessThan(5)
  // An upper limit of 17 finds nobody, so no one under 18 is recommended.
  expect(await all({ age_range: '0,17' })).toEqual([])
})
