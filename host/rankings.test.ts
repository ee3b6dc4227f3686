// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { type Answer, logIn, me } from './testing/log_in'
import { progress } from './world/levels'

// What one test leaves in localStorage would otherwise carry over into the next one.
beforeEach(() => {
  localStorage.clear()
  // Only the date is faked, so a real setTimeout still runs. The text names no zone and therefore
  // means eight in the evening wherever the test runs.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-18T20:00') })
  // Vitest calls a function that beforeEach returns after each test.
  return () => vi.useRealTimers()
})

/**
 * One login answers for all three types, and the results keep the order in which the tests take
 * them apart: today, week, month.
 */
const ranking = (settings: string) => {
  const { get } = logIn(settings)
  return Promise.all([1, 2, 3].map(async type => (await get('BOARD_USER_LIST', { type })).data))
}
const board = async (settings: string, id: number, subtyp: string) =>
  logIn(settings).get('BUSI_BILLBOARD_LIST', { id, start: 0, count: 60, type: 'day', subtyp })

// The last one is a Monday and the first of its month.
test.each(['2026-03-18', '2026-12-31', '2027-02-01'])(
  'on %s, whoever is on a ranking has given as much in a lifetime, with the level and the rank for it',
  async day => {
    // This has to come before the login in `ranking`, which would otherwise meet the date from
    // beforeEach.
    vi.setSystemTime(new Date(`${day}T20:00`))
    const [today = [], week = [], month = []] = await ranking('')
    for (const { user, contribution } of [...today, ...week, ...month] as Answer[]) {
      expect(user.consume).toBeGreaterThan(contribution)
      expect(user.level).toBe(progress(user.consume).level)
      if (contribution >= 10_000) expect(user.noble.level).toBeGreaterThan(0)
    }
    // Whoever is not on today's list counts as having given 0, so any contribution in the week is
    // enough for them.
    const given = (rows: Answer[], uid: number) => rows.find(row => row.uid === uid)?.contribution ?? 0
    for (const { uid, contribution } of week) expect(contribution).toBeGreaterThanOrEqual(given(today, uid))
  },
)

test('the user has a place for what they gave', async () => {
  const places = (await ranking('?given=160')).map((rows: Answer[]) =>
    rows.findIndex(({ uid }) => uid === me),
  )
  // Places count from 0 and may only stay or get worse as the period grows: 3, 5, 5 passes. The
  // first one is compared with 0, so a -1 for "not on the list" fails in any of the three.
  expect(places.every((place, index) => place >= (places[index - 1] ?? 0))).toBe(true)
  expect((await board('', 2001, 'day')).self.rank).toBe(-1)
  const { data, self } = await board('?given=300', 2001, 'day')
  expect(self).toMatchObject({ contribution: 300 })
  // The rank is the index of the user's own row in `data`, and -1 without a gift.
  expect(data[self.rank]).toMatchObject({ uid: me, contribution: 300 })
})

test('periods can be empty', async () => {
  expect(await ranking('?boards=empty')).toEqual([[], [], []])
  // A new broadcaster.
  expect((await board('', 2064, 'lastm')).data).toEqual([])
  // The same broadcaster does have a current month, so the empty list above is about the period
  // and not about an unknown id.
  expect((await board('', 2064, 'month')).data).not.toEqual([])
})

test('the records of a month hold each live with its length and income, also at the next start', async () => {
  const { host, get, post } = logIn('?room=quiet')
  const { id } = await get('ROOM_LIVE_PRE')
  await post('ROOM_LIVE_START', { id, name: '晚上好' })
  host.roomLink.enter(id)
  host.gift('生日蛋糕')
  await vi.waitFor(() => expect(host.world.incomes.total(me)).toBe(188))
  // Moves the date alone, by 65 minutes, which the record shows below as 1小时05分.
  vi.setSystemTime(Date.now() + 65 * 60_000)
  await post('ROOM_LIVE_STOP', { id })
  host.roomLink.leave(id)

  // A second login without clearing localStorage plays the next start of the client.
  const later = logIn()
  const month = async (query_time: string) => {
    const ask = async (key: string) => (await later.get(key, { query_time, offset: 0 })).data
    const { live_list: lives, month_total_income: total } = await ask('ANCHOR_MONTH_INCOME_LIVE')
    // Both services have to name the same total for a month, and the lives have to add up to it.
    expect(lives.reduce((sum: number, { income }: Answer) => sum + income, 0)).toBe(total)
    expect((await ask('ANCHOR_MONTH_INCOME_USER')).month_total_income).toBe(total)
    return lives
  }
  // The newest live comes first, so the one just ended is taken off before the older ones are
  // looked at.
  const [today, ...before] = await month('2026-03')
  expect(today).toEqual({ date: '2026-03-18', duration: '1小时05分', income: 188 })
  const february = await month('2026-02')
  for (const lives of [before, february])
    expect(new Set(lives.map(({ duration }: Answer) => duration)).size).toBeGreaterThan(2)
  // April is still to come on the faked date.
  expect(await month('2026-04')).toEqual([])
})
