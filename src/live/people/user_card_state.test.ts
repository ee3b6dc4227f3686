import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { tellFollow } from '../../app/session/follow'
import { AppEventBus } from '../../base/app_event_bus'
import { SelectItemChatEvent } from '../../base/events'
import { REQUEST_FAILED } from '../../net/service_reply'
import { deferred } from '../../platform/deferred'
import { PageContext } from '../../platform/pages/page_state'
import { fakeServices } from '../../testing/fake_host'
import { fakePages, shownActions, shownToast, startState } from '../../testing/fake_page'
import { enterFakeRoom, type FakeRoom } from '../../testing/fake_room'
import type { ManagedRoom } from './managed_users_state'
import { type PeopleState, peopleLayer } from './people_layer'
import { UserCardState } from './user_card_state'

const person = { id: 42, nick: '阿澈' }
const services = {
  ROOM_LIVE_STAT: { dm_error: 0, alive: 1 },
  USER_INFO: { dm_error: 0, user: { ...person, num_followers: 9 } },
  USER_RELATION_RELATION: { dm_error: 0, relation: 'befollow' },
  USER_RELATION_FOLLOW: { dm_error: 0, relation: 'mutual' },
  KADU_MANAGE_BUTTON_DISPLAY: { dm_error: 0, data: { isDisplayManagebutton: 1 } },
}
let fake: FakeRoom<PeopleState>

/** Lets some services answer something else than usual. */
const answer = (others: Parameters<typeof fakeServices>[0]) =>
  fake.host.answer(fakeServices({ ...services, ...others }))

// A card waits for its code, which is there in a room that has begun.
beforeAll(() => Promise.all([import('./user_card'), import('./online_user_sheet')]))
beforeEach(async () => {
  vi.useFakeTimers()
  fake = await enterFakeRoom(peopleLayer, services)
})
afterEach(() => {
  fake.leave()
  vi.useRealTimers()
})

const settle = () => vi.advanceTimersByTimeAsync(0)

/** Taps somebody in the room, and gives the state that the card's view makes. */
async function openCard(seen = person, home?: ManagedRoom): Promise<UserCardState> {
  const { room } = fake
  const { navigator } = room.context
  const below = navigator.top
  room.showPerson(seen, { pos: 2 })
  await vi.waitFor(() => expect(navigator.top).not.toBe(below))
  const context = new PageContext(navigator, navigator.top as NonNullable<typeof below>)
  const card = startState(new UserCardState(context, room, seen, home))
  void context.route.closed.then(() => card.end())
  return card
}

it('counts a follow once, also one that comes from elsewhere', async () => {
  const card = await openCard()
  expect([card.user.nick, card.isLoaded]).toEqual(['阿澈', false])
  await settle()
  expect([card.followed, card.canManage, card.user.num_followers]).toEqual([false, true, 9])
  void card.follow()
  void card.follow()
  expect(card.isFollowed).toBe(true)
  await settle()
  await card.follow()
  expect(fake.host.paramsOf('USER_RELATION_FOLLOW')).toEqual([{ id: 42 }])
  expect([card.followed, card.user.num_followers, shownToast(card.context)]).toEqual([true, 10, '关注成功'])
  for (const uid of [42, 42, 8]) tellFollow(uid, false)
  await settle()
  expect([card.followed, card.user.num_followers]).toEqual([false, 9])
})

it('asks for the number again when the follow was quicker than the first answers', async () => {
  const first = deferred<object>()
  const counts = vi.fn(() => ({ dm_error: 0, user: { ...person, num_followers: 10 } }))
  answer({ USER_INFO: () => first.promise, USER_RELATION_RELATION: () => first.promise })
  const card = await openCard()
  answer({ USER_INFO: counts, USER_RELATION_FOLLOW: { dm_error: 0 } })
  await card.follow()
  await settle()
  first.resolve({ dm_error: 0, relation: 'null', user: { ...person, num_followers: 9 } })
  await settle()
  expect([card.followed, card.user.num_followers]).toEqual([true, 10])
})

it.each([
  ['stays after a refusal', { dm_error: 5, error_msg: '用户不存在' }, '用户不存在 5', true],
  ['stays without an answer', null, '网络请求失败，请稍后再试', true],
  ['closes for a deleted account', { dm_error: 0, user: { id: 42, updated: 2 } }, '当前用户已注销', false],
])('%s, and says why', async (_, info, told, stays) => {
  answer({ USER_INFO: info })
  const card = await openCard()
  await settle()
  expect([card.context.mounted, shownToast(card.context)]).toEqual([stays, told])
  expect([card.canManage, card.hasFailed]).toEqual([true, stays])
  answer({})
  if (stays) card.load()
  await settle()
  expect([card.isLoaded, card.hasFailed]).toEqual([stays, false])
})

it('lets whoever manages the room do so also when the first answer got lost', async () => {
  answer({ KADU_MANAGE_BUTTON_DISPLAY: null })
  const card = await openCard()
  await settle()
  expect(card.canManage).toBe(false)
  answer({})
  await vi.advanceTimersByTimeAsync(5000)
  expect(card.canManage).toBe(true)
})

it('opens the chat for them alone, whatever lies below the card', async () => {
  const mentioned = vi.fn()
  const stop = AppEventBus.on(SelectItemChatEvent, mentioned)
  fake.layer.showOnlineUsers()
  await vi.waitFor(() => expect(fake.room.context.navigator.stack).toHaveLength(2))
  const card = await openCard()
  card.mention()
  await settle()
  expect(mentioned).toHaveBeenCalledWith(new SelectItemChatEvent('阿澈', 42))
  expect(fake.room.context.navigator.top).toBe(fake.room.context.route)
  stop()
})

it('gives way to the profile, and with its sheets to the end of the live', async () => {
  fakePages('userProfile')
  const { navigator, route } = fake.room.context
  const card = await openCard()
  card.openProfile()
  expect(navigator.stack.map(({ name }) => name)).toEqual(['/roomPage', 'userProfile'])
  navigator.top?.close()
  const other = await openCard()
  other.report()
  expect(navigator.stack).toHaveLength(3)
  fake.room.onLiveEnded()
  expect(navigator.stack).toEqual([route])
})

it.each([
  [null, '网络请求出错了'],
  [{ dm_error: 3, error_msg: '没有操作权限' }, '没有操作权限'],
  [{ dm_error: 3 }, '网络请求失败，请稍后再试'],
  [{ dm_error: 0, error_msg: '对方已离开', data: [] }, '对方已离开'],
])('manages nobody with the answer %j', async (list, told) => {
  answer({ KADU_MNG_ACTION_LIST: list })
  const card = await openCard()
  await settle()
  await card.manage()
  expect([card.context.navigator.top, shownToast(card.context)]).toEqual([card.context.route, told])
})

it.each([
  // The service may do something else than it was asked for.
  ['chat_forbid_forever', 'chat_forbid_5m', undefined, '禁言成功'],
  ['kick_user_24h', 'kick_user_24h', undefined, '踢出成功'],
  ['set_manager', 'set_manager', '确认将“阿澈”设为直播间管理员', '处理成功'],
  ['del_manager', 'del_manager', '确认将“阿澈”的直播间管理员权限撤销', '处理成功'],
  ['sing', 'sing', undefined, undefined],
])('carries out %s', async (action, done, question, told) => {
  const data = [{ id: 1, action, name: '它' }]
  const handle = { dm_error: 0, action: done }
  answer({ KADU_MNG_ACTION_LIST: { dm_error: 0, data }, KADU_MNG_HANDLE: handle })
  const card = await openCard()
  await settle()
  await card.manage()
  shownActions(card.context).choose('它')
  if (question) {
    expect(shownActions(card.context).message).toBe(question)
    shownActions(card.context).choose('确定')
  }
  await settle()
  expect(fake.host.paramsOf('KADU_MNG_HANDLE')).toEqual([{ action, live_id: 'live1', live_uid: 1, uid: 42 }])
  expect(shownToast(card.context)).toBe(told)
})

const soon = Math.round(Date.now() / 1000) + 300

it.each([
  ['kick_user_24h', { kicks: { users: [{ id: 42 }] } }, '踢出成功'],
  ['kick_user_24h', {}, REQUEST_FAILED],
  ['chat_forbid_forever', { forbids: { users: [{ id: 42, deadline: 0 }] } }, '禁言成功'],
  ['chat_forbid_forever', { forbids: { users: [{ id: 42, deadline: soon }] } }, REQUEST_FAILED],
  ['chat_forbid_5m', { forbids: { users: [{ id: 42, deadline: soon }] } }, '禁言成功'],
])('looks whether it did %s when the answer got lost: %j', async (action, lists, told) => {
  const data = [{ id: 1, action, name: '它' }]
  answer({
    KADU_MNG_ACTION_LIST: { dm_error: 0, data },
    KADU_MNG_HANDLE: null,
    KADU_ROOM_USER_MANAGE_LIST: { dm_error: 0, data: lists },
  })
  const card = await openCard()
  await settle()
  await card.manage()
  shownActions(card.context).choose('它')
  await vi.advanceTimersByTimeAsync(told === REQUEST_FAILED ? 5000 : 0)
  expect(shownToast(card.context)).toBe(told)
})

it('keeps order in the room in which somebody is', async () => {
  const data = [{ id: 1, action: 'kick_user_24h', name: '踢出' }]
  answer({ KADU_MNG_ACTION_LIST: { dm_error: 0, data }, KADU_MNG_HANDLE: { dm_error: 0 }, USER_REPORT: null })
  const card = await openCard(person, { hostUid: 2, liveId: 'live2' })
  await settle()
  await card.manage()
  shownActions(card.context).choose('踢出')
  card.report()
  shownActions(card.context).choose('其他')
  await settle()
  const { paramsOf } = fake.host
  const asked = { live_id: 'live2', live_uid: 2, uid: 42 }
  expect(paramsOf('KADU_MANAGE_BUTTON_DISPLAY')).toMatchObject([{ live_owner_id: 2 }])
  expect(paramsOf('KADU_MNG_ACTION_LIST')).toEqual([asked])
  expect(paramsOf('KADU_MNG_HANDLE')).toEqual([{ ...asked, action: 'kick_user_24h' }])
  expect(paramsOf('USER_REPORT')).toMatchObject([{ live_id: 'live2' }])
})

it('follows nobody any more who was blocked', async () => {
  const data = [{ id: 1, action: 'black_user', name: '拉黑' }]
  answer({ KADU_MNG_ACTION_LIST: { dm_error: 0, data }, USER_BLACK: { dm_error: 0 } })
  const card = await openCard()
  await settle()
  await card.follow()
  await card.manage()
  shownActions(card.context).choose('拉黑')
  shownActions(card.context).choose('确定')
  await settle()
  expect(fake.host.paramsOf('USER_BLACK')).toEqual([{ id: [42] }])
  expect([card.followed, card.user.num_followers, shownToast(card.context)]).toEqual([false, 9, '拉黑成功'])
})
