import { beforeEach, expect, it, vi } from 'vitest'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { NoblePageState } from './noble_page_state'

beforeEach(() => {
  resetApp()
  logInAs()
})

it.each([
  ['is one', { dm_error: 0, data: { name: '伯爵', level: 6 } }, '伯爵', undefined],
  ['is none', { dm_error: 0 }, null, undefined],
  ['has nothing to tell', { dm_error: 0, data: [] }, null, undefined],
  ['may be one, but nobody says so', { dm_error: 9, error_msg: '服务繁忙' }, undefined, '服务繁忙'],
])('knows who %s', async (_, answer, name, failure) => {
  fakeHost(fakeServices({ BUSI_NOBLE_LEVEL_INFO: answer }))
  const page = startState(new NoblePageState(fakePage()))
  await vi.waitFor(() => expect(page.loadStatus.busy).toBe(false))
  expect([page.status?.name, page.statusFailure?.text]).toEqual([name, failure])
})
