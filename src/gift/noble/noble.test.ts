import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { UserManager } from '../../app/session/user_manager'
import { shared, usersOwn } from '../../platform/shared'
import { fakeServices } from '../../testing/fake_host'
import { enterFakeRoom } from '../../testing/fake_room'
import { nobleLevelUpLayer } from './noble_level_up'
import { NobleStripState } from './noble_strip_state'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('brings the new rank to the whole app, and congratulates once', async () => {
  const fake = await enterFakeRoom(nobleLevelUpLayer)
  const { context } = fake.room
  fake.host.answer(
    fakeServices({
      BUSI_NOBLE_LEVEL_INFO: { dm_error: 0, data: { level: 3, iconn: 'https://img/4' } },
      USER_INFO: { dm_error: 0, user: { id: 1001, noble: { level: 3 } } },
    }),
  )
  for (const _ of [1, 2]) await usersOwn(NobleStripState).load(context)
  await vi.advanceTimersByTimeAsync(0)
  expect(fake.host.paramsOf('USER_INFO')).toHaveLength(1)
  expect(shared(UserManager).currentUser?.noble?.level).toBe(3)
  const pages = context.navigator.stack.length
  await fake.say({ tp: 'noble_levelup', icon: '', text: '恭喜' })
  expect(context.navigator.stack).toHaveLength(pages)
  const news = { tp: 'noble_levelup', icon: 'https://img/3', text: '恭喜成为伯爵' }
  await fake.say(news, news)
  expect(context.navigator.stack).toHaveLength(pages + 1)
  fake.leave()
  expect(context.navigator.stack).toHaveLength(pages)
})
