import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { LivePublishInfo } from '../../models/live_info'
import { newRecord } from '../../models/record'
import { forgetShared, shared, usersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { CurrentRoom } from './current_room'
import { LiveCloser } from './live_closer'

const fine = { dm_error: 0 }
const refused = { dm_error: 9 }

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
})
afterEach(() => vi.useRealTimers())

/** Ends the app, and what of its lives is ended at the next start. */
async function nextStart(): Promise<unknown[]> {
  forgetShared()
  const host = fakeHost(fakeServices({ ROOM_LIVE_STOP: fine }))
  logInAs()
  await usersOwn(LiveCloser).closeForgotten()
  return host.paramsOf('ROOM_LIVE_STOP').map(params => (params as { id: string }).id)
}

it('keeps every live until its end was heard, however long there is no network', async () => {
  const host = fakeHost(fakeServices({ ROOM_LIVE_STOP: null }))
  for (const id of ['a', 'b']) {
    await usersOwn(LiveCloser).remember(id)
    await usersOwn(LiveCloser).stop(id)
  }
  await vi.advanceTimersByTimeAsync(600_000)
  host.answer(fakeServices({ ROOM_LIVE_STOP: ({ id }: { id: string }) => (id === 'a' ? fine : null) }))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await nextStart()).toEqual(['b'])
  expect(await nextStart()).toEqual([])
})

it('ends no earlier live while one goes on: some platforms give both one id, or end what is open', async () => {
  const host = fakeHost(fakeServices({ ROOM_LIVE_STOP: null }))
  const stops = () => host.paramsOf('ROOM_LIVE_STOP').length
  await usersOwn(LiveCloser).remember('a')
  await usersOwn(LiveCloser).stop('a')
  // Nothing is open yet on the page where a live is prepared.
  shared(CurrentRoom).broadcastRoom = { ...newRecord(LivePublishInfo), id: 'b' }
  await vi.advanceTimersByTimeAsync(5000)
  expect(stops()).toBe(2)
  await usersOwn(LiveCloser).remember('b')
  await vi.advanceTimersByTimeAsync(600_000)
  expect(stops()).toBe(2)
  shared(CurrentRoom).broadcastRoom = null
  await vi.advanceTimersByTimeAsync(0)
  expect(stops()).toBe(3)
})

it.each([
  ['is over', { ...fine, alive: 0 }, []],
  ['goes on', { ...fine, alive: 1 }, ['a']],
  ['may go on', null, ['a']],
])('a live whose end was refused and that %s', async (_, stat, again) => {
  fakeHost(fakeServices({ ROOM_LIVE_STOP: refused, ROOM_LIVE_STAT: stat }))
  // As an earlier version has stored it.
  await settingsStore.set('open_live_1001', 'a')
  await usersOwn(LiveCloser).closeForgotten()
  expect(await nextStart()).toEqual(again)
})
