import { beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { UserNetManager } from '../../net/people/user_net_manager'
import { deferred, pause } from '../../platform/deferred'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { setBlock, setFollow } from './follow'

beforeEach(resetApp)

it.each([
  ['its user', 1001, 1],
  ['nobody else', 1002, 0],
])('tells %s that a block has ended a follow', async (_, uid, count) => {
  const relation = deferred<object>()
  fakeHost(fakeServices({ USER_BLACK: { dm_error: 0 }, USER_RELATION_RELATION: () => relation.promise }))
  logInAs()
  const told = vi.fn()
  const stop = AppEventBus.on(FollowChangeEvent, told)
  expect(await setBlock(true, 7, fakePage())).toBe(true)
  logInAs(fakeUser({ id: uid }))
  relation.resolve({ dm_error: 0, relation: 'null' })
  await pause(0)
  stop()
  expect(told).toHaveBeenCalledTimes(count)
})

it('tells every page of a follow whose answer got lost, once', async () => {
  const relation = { dm_error: 0, relation: 'null' }
  fakeHost(fakeServices({ USER_RELATION_FOLLOW: null, USER_RELATION_RELATION: () => relation }))
  logInAs()
  const told = vi.fn()
  const stop = AppEventBus.on(FollowChangeEvent, told)
  await UserNetManager.loadRelation(7, fakePage())
  relation.relation = 'following'
  for (let taps = 0; taps < 2; taps++) expect(await setFollow(true, 7, fakePage())).toBe(true)
  await pause(0)
  stop()
  expect(told.mock.calls).toEqual([[new FollowChangeEvent(7, true, false)]])
})
