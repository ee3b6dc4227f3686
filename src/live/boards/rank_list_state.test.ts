import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, fakePages, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { boardPeriodParams } from './board_period'
import { type RankListOptions, RankListState } from './rank_list_state'

const person = (uid: number) => ({ uid, contribution: 100 - uid, user: { id: uid } })
const nobody = (rank: number) => ({ uid: 0, rank, contribution: 5 })
const answers: Record<number, object[] | undefined> = {
  0: [person(1), person(2)],
  2: [person(3), nobody(3), nobody(4)],
}
const self = { rank: 3, diff: 30, contribution: 20, uid: 1001 }

async function open(options: Partial<RankListOptions> = {}): Promise<RankListState> {
  const onReady = vi.fn()
  const board: RankListOptions = { anchorUid: 7, liveId: 'live7', period: 'day', isHistory: false, onReady }
  const state = startState(new RankListState(fakePage(), { ...board, ...options }))
  await vi.waitFor(() => expect(onReady).toHaveBeenCalled())
  return state
}

beforeEach(() => {
  resetApp()
  logInAs()
  fakePages('userProfile')
  fakeHost(
    fakeServices({
      BUSI_BILLBOARD_LIST: ({ start }: { start: number }) => ({
        dm_error: 0,
        data: answers[start] ?? [],
        self: answers[start] ? self : null,
      }),
    }),
  )
})

it.each([
  ['2026-03-31T10:00:00', '2026-02-28'],
  ['2026-01-15T10:00:00', '2025-12-15'],
])('asks on %s for the month of %s', (now, moment) => {
  const seconds = (text: string) => new Date(text).getTime() / 1000
  const asked = (type: 'day' | 'week' | 'month', isHistory = true) =>
    boardPeriodParams(type, isHistory, new Date(now))
  expect(asked('month')).toEqual({ type: 'month', subtyp: 'lastm', timestamp: seconds(`${moment}T00:00`) })
  expect(asked('day')).toEqual({ type: 'day', subtyp: 'yesterday', timestamp: seconds(now) - 86_400 })
  expect(asked('week')).toMatchObject({ subtyp: 'lastweek', timestamp: seconds(now) - 604_800 })
  expect(asked('week', false)).toEqual({ type: 'week', subtyp: 'week', timestamp: seconds(now) })
})

it('goes on until an answer is empty, with those whom nobody names, and keeps the own place', async () => {
  const state = await open()
  const { list } = state
  await list.loadMore()
  await list.loadMore()
  expect(list.rows.map(({ uid }) => uid)).toEqual([1, 2, 3, 0, 0])
  expect([list.hasMore, state.selfRank?.rank]).toEqual([false, 3])
})

it.each([
  ['of another broadcaster', {}, 3, ['/', 'userProfile']],
  ['that is over', { isHistory: true }, undefined, ['/', 'userProfile']],
  ['of one’s own', { anchorUid: 1001 }, undefined, ['/']],
])('a board %s', async (_, options, place, pages) => {
  const state = await open(options)
  expect(state.selfRank?.rank).toBe(place)
  state.tapOn(null)?.()
  state.tapOn(state.list.rows[0]?.user)?.()
  expect(state.context.navigator.stack.map(({ name }) => name)).toEqual(pages)
})
