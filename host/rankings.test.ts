// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { type Answer, logIn, me } from './testing/log_in'

beforeEach(() => localStorage.clear())

const periods = [1, 2, 3]
const ranking = (settings: string) => {
  const { get } = logIn(settings)
  return Promise.all(periods.map(async type => (await get('BOARD_USER_LIST', { type })).data))
}
const board = async (settings: string, id: number, subtyp: string) =>
  logIn(settings).get('BUSI_BILLBOARD_LIST', { id, start: 0, count: 60, type: 'day', subtyp })

test('each period has another winner, and the user a place for what they gave', async () => {
  const winners = (await ranking('')).map(([first]: Answer) => first.uid)
  expect(new Set(winners).size).toBe(3)
  const places = (await ranking('?given=160')).map((rows: Answer[]) =>
    rows.findIndex(({ uid }) => uid === me),
  )
  expect(places).toEqual([expect.any(Number), -1, -1])
  expect(places[0]).toBeGreaterThan(2)
  expect((await board('', 2001, 'day')).self.rank).toBe(-1)
  expect((await board('?given=300', 2001, 'day')).self).toMatchObject({ rank: 7, contribution: 300 })
})

test('periods can be empty', async () => {
  expect(await ranking('?boards=empty')).toEqual([[], [], []])
  // A new broadcaster.
  expect((await board('', 2007, 'lastm')).data).toEqual([])
  expect((await board('', 2007, 'month')).data).not.toEqual([])
})
