/*
 * Runs SearchHistory against the settings store and checks both the exact stored text and what is
 * read back from it.
 */
import { beforeEach, expect, it } from 'vitest'
import { settingsStore } from '../../platform/storage/settings_store'
import { fakeHost } from '../../testing/fake_host'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { SearchHistory } from './search_history'

beforeEach(() => {
  resetApp()
  fakeHost()
})

it('keeps each user once, the latest first, in the form that other versions read', async () => {
  // User 1 comes twice: the third add drops the entry 甲 and puts 甲甲 in front, so two entries
  // remain, 1 before 2.
  for (const [uid, nick] of [
    [1, '甲'],
    [2, '"乙"'],
    [1, '甲甲'],
  ] as const) {
    await SearchHistory.add({ uid, nick })
  }
  expect(await settingsStore.getText('search_history')).toBe(
    String.raw`{"datas": [{"uid": 1,"nick": "甲甲"}, {"uid": 2,"nick": "\"乙\""}]}`,
  )
  expect((await SearchHistory.load()).map(({ nick }) => nick)).toEqual(['甲甲', '"乙"'])
  await SearchHistory.clear()
  expect(await settingsStore.getText('search_history')).toBe('{"datas": []}')
})

// Both texts load as an empty history. Since add builds on what load returns, the next add
// replaces the damaged text with a list of one.
it.each(['{"datas": [{"uid": "1"}]}', 'no JSON'])('begins anew after a damaged text: %s', async stored => {
  await settingsStore.set('search_history', stored)
  expect(await SearchHistory.load()).toEqual([])
  await SearchHistory.add({ uid: 3, nick: null })
  expect(await SearchHistory.load()).toEqual([{ uid: 3, nick: null }])
})

// The stored owner is compared with the current user on load. Loading as 1002 hides the entry but
// writes nothing, so the first user finds it again; an add or clear by 1002 would have replaced
// it.
it('shows nobody whom another user has looked for', async () => {
  logInAs()
  await SearchHistory.add({ uid: 3, nick: '丙' })
  logInAs(fakeUser({ id: 1002 }))
  expect(await SearchHistory.load()).toEqual([])
  logInAs()
  expect(await SearchHistory.load()).toHaveLength(1)
})
