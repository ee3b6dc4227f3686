import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deferred } from '../../platform/deferred'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownActions, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { type ManagedKind, ManagedUsersState } from './managed_users_state'

let host: FakeHost
const settle = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const group = { len: 4, total: 5, users: [1, 2, 3].map(id => ({ id, nick: `用户${id}` })) }

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  host = fakeHost()
})
afterEach(() => void vi.useRealTimers())

async function open(kind: ManagedKind) {
  const data = { [kind]: group }
  host.answer(fakeServices({ KADU_ROOM_USER_MANAGE_LIST: { dm_error: 0, data } }))
  const state = startState(new ManagedUsersState(fakePage(), { hostUid: 7, liveId: 'live7' }, kind))
  await settle()
  return {
    state,
    ids: () => state.list.rows.map(({ id }) => id).filter(id => !state.gone.has(id)),
    users: [...state.list.rows] as const,
  }
}

it.each([
  ['forbids', 'KADU_MNG_DEL_CHAT'],
  ['kicks', 'KADU_MNG_DEL_KICK'],
] as const)('takes two of the %s back at once, each its own', async (kind, service) => {
  const answers = new Map([1, 2].map(id => [id, deferred<object>()]))
  const { state, ids, users } = await open(kind)
  host.answer(
    fakeServices({ [service]: ({ user_id }: { user_id: number }) => answers.get(user_id)?.promise }),
  )
  for (const user of [users[0], users[1], users[1]]) if (user) state.revoke(user)
  await settle()
  expect(host.paramsOf(service)).toEqual([1, 2].map(user_id => ({ live_uid: 7, user_id })))
  answers.get(2)?.resolve({ dm_error: 0 })
  await settle(900)
  expect(state.list.rows).toHaveLength(3)
  await settle(100)
  expect(state.list.rows).toHaveLength(2)
  expect([ids(), [...state.revoking]]).toEqual([[1, 3], [1]])
  answers.get(1)?.resolve({ dm_error: 9, error_msg: '没有操作权限' })
  await settle()
  expect([ids(), [...state.revoking], shownToast(state.context)]).toEqual([[1, 3], [], '没有操作权限'])
})

it.each([
  ['done', { managers: { users: [{ id: 1 }] } }, [1, 3], '撤销成功'],
  ['done, which leaves nobody', {}, [1, 3], '撤销成功'],
  ['not done', { managers: group }, [1, 2, 3], '网络请求失败，请稍后再试'],
])('looks whether it was %s when the answer got lost', async (_, data, left, text) => {
  const { state, ids, users } = await open('managers')
  host.answer(fakeServices({ KADU_MNG_HANDLE: null, KADU_ROOM_USER_MANAGE_LIST: { dm_error: 0, data } }))
  if (users[1]) state.revoke(users[1])
  shownActions(state.context).choose('确定')
  await settle(text === '撤销成功' ? 0 : 5000)
  expect([ids(), shownToast(state.context)]).toEqual([left, text])
})

it('asks before it takes an administrator back, and believes only that answer', async () => {
  const { state, ids, users } = await open('managers')
  const revoke = async (action: string) => {
    host.answer(fakeServices({ KADU_MNG_HANDLE: { dm_error: 0, action } }))
    if (users[1]) state.revoke(users[1], { dark: true })
    expect(shownActions(state.context).message).toBe('确认将“用户2”的直播间场控权限撤销')
    shownActions(state.context).choose('确定')
    await settle()
  }
  await revoke('set_manager')
  expect([ids(), state.counts, shownToast(state.context)]).toEqual([[1, 2, 3], '4/5', undefined])
  await revoke('del_manager')
  expect([ids(), state.counts, shownToast(state.context)]).toEqual([[1, 3], '3/5', '撤销成功'])
  expect(host.paramsOf('KADU_MNG_HANDLE')[0]).toEqual({
    action: 'del_manager',
    live_id: 'live7',
    live_uid: 7,
    uid: 2,
  })
})
