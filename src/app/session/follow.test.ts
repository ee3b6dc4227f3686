import { beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { FollowChangeEvent } from '../../base/events'
import { deferred, pause } from '../../platform/deferred'
import { fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { setBlock } from './follow'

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
