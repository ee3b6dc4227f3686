import { beforeEach, describe, expect, it } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { PushMessageEvent } from '../../base/events'
import { deferred } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { MessageController } from './message_controller'

let host: FakeHost

const controller = () => usersOwn(MessageController)

/** Its last message's number is its version, too. */
const chat = (peer_id: number, unread_count: number, sort_key: number, more: object = {}) => ({
  contact_type: 0,
  peer_id,
  unread_count,
  version_id: sort_key,
  last_msg: { sort_key, send_id: peer_id },
  ...more,
})
const greeting = { contact_type: 1 }
const notice = { contact_type: 100 }
const answerOf = (next_version_id: number, ...chats: object[]) => ({
  dm_error: 0,
  has_more: 0,
  next_version_id,
  chats,
})
const answer = (...chats: object[]) => host.answer(fakeServices({ USER_MESSAGE_LIST: answerOf(7, ...chats) }))
const peers = () =>
  controller().lists.conversations.map(({ peerId, contactType }) => peerId || `all ${contactType}`)
const asked = () => host.paramsOf('USER_MESSAGE_LIST')

beforeEach(() => {
  resetApp()
  host = fakeHost()
  logInAs()
})

describe('conversations', () => {
  it('come newest first, greetings and notices as one entry each, and count as unread', async () => {
    answer(
      chat(1, 5, 10),
      chat(2, 0, 40),
      chat(4, 4, 20, greeting),
      chat(3, 3, 30, greeting),
      chat(5, 2, 35, notice),
      chat(6, 9, 50, { del_status: 1 }),
    )
    await controller().load()
    expect(peers()).toEqual([2, 'all 100', 'all 1', 1])
    expect(controller().lists.greetings.map(({ peerId }) => peerId)).toEqual([3, 4])
    expect(controller().lists.conversations.map(({ unreadCount }) => unreadCount)).toEqual([0, 2, 7, 5])
    expect(controller().unreadTotal).toBe(14)
  })

  it('go on from the newest and from the oldest, and look again for what came meanwhile', async () => {
    answer(chat(1, 1, 10), chat(2, 0, 20), chat(3, 1, 30, greeting))
    await controller().load()
    const first = deferred<object>()
    host.answer(fakeServices({ USER_MESSAGE_LIST: () => first.promise }))
    const loading = controller().load()
    controller().countPushed(1)
    AppEventBus.fire(new PushMessageEvent('msg'))
    expect(controller().unreadTotal).toBe(3)
    // The user has answered the greeting: it is a chat now.
    host.answer(fakeServices({ USER_MESSAGE_LIST: answerOf(60, chat(1, 2, 60)) }))
    first.resolve(answerOf(50, chat(3, 0, 50)))
    await loading
    expect([peers(), controller().lists.greetings, controller().unreadTotal]).toEqual([[1, 3, 2], [], 2])
    answer(chat(4, 0, 5))
    await controller().reader.loadOlder()
    expect(peers()).toEqual([1, 3, 2, 4])
    const [forward, back] = [{ history: 0 }, { history: 1 }]
    expect(asked()).toEqual([
      { version_id: 0, ...back },
      { version_id: 7, ...forward },
      { version_id: 50, ...forward },
      { version_id: 7, ...back },
    ])
  })

  it('stay as they are when a load is refused, and the next load works', async () => {
    answer(chat(1, 5, 10))
    await controller().load()
    host.answer(fakeServices({ USER_MESSAGE_LIST: { dm_error: 1 } }))
    await controller().load()
    expect(peers()).toEqual([1])
    answer(chat(2, 1, 20))
    await controller().load()
    expect(peers()).toEqual([2, 1])
  })

  it('keep a new letter that came while an older page was on its way', async () => {
    answer(chat(1, 0, 40))
    await controller().load()
    const late = deferred<object>()
    host.answer(fakeServices({ USER_MESSAGE_LIST: () => late.promise }))
    const older = controller().reader.loadOlder()
    answer(chat(2, 1, 50))
    await controller().load()
    late.resolve(answerOf(5, chat(2, 0, 30), chat(3, 0, 20)))
    await older
    expect([peers(), controller().unreadTotal]).toEqual([[2, 1, 3], 1])
  })

  it('that were deleted stay away until somebody writes again, and come back when the service refuses', async () => {
    const both = [chat(1, 5, 10), chat(2, 1, 20)]
    answer(chat(2, 0, 15))
    await controller().load()
    // A letter comes while the user is asked.
    const [chosen] = controller().lists.conversations
    answer(...both)
    await controller().load()
    const remove = () => controller().removeConversation(chosen as never)
    host.answer(fakeServices({ USER_MESSAGE_SESSION_DEL: { dm_error: 1 }, USER_MESSAGE_LIST: null }))
    await remove()
    expect([peers(), host.toasts()]).toEqual([[2, 1], ['删除失败，请稍后重试。']])
    host.answer(
      fakeServices({ USER_MESSAGE_SESSION_DEL: { dm_error: 0 }, USER_MESSAGE_LIST: answerOf(7, ...both) }),
    )
    const removed = remove()
    expect([peers(), controller().unreadTotal]).toEqual([[1], 5])
    await removed
    await controller().load()
    expect(peers()).toEqual([1])
    answer(chat(2, 1, 30))
    await controller().load()
    expect(peers()).toEqual([2, 1])
  })

  it('stay away also when only the answer to their deletion got lost', async () => {
    answer(chat(1, 5, 10), chat(2, 1, 20))
    await controller().load()
    const [chosen] = controller().lists.conversations
    host.answer(
      fakeServices({
        USER_MESSAGE_SESSION_DEL: null,
        USER_MESSAGE_LIST: answerOf(30, chat(2, 0, 30, { del_status: 1 })),
      }),
    )
    expect(await controller().removeConversation(chosen as never)).toBe(true)
    expect([peers(), host.toasts()]).toEqual([[1], []])
  })

  it('are read while their chat is in front', async () => {
    answer(chat(1, 5, 10), chat(2, 1, 20))
    await controller().load()
    const close = controller().readChat(1)
    expect(controller().unreadTotal).toBe(1)
    controller().countPushed(1)
    answer(chat(1, 1, 30))
    await controller().load()
    expect([peers(), controller().unreadTotal]).toEqual([[1, 2], 1])
    close()
    controller().countPushed(1)
    expect(controller().unreadTotal).toBe(2)
  })

  it('of a user who has logged out do not reach the next one', async () => {
    const late = deferred<object>()
    host.answer(fakeServices({ USER_MESSAGE_LIST: () => late.promise }))
    const first = controller().load()
    logInAs(fakeUser({ id: 1002 }))
    answer(chat(2, 1, 10))
    await controller().load()
    late.resolve(answerOf(7, chat(1, 5, 10)))
    await first
    expect([peers(), controller().unreadTotal]).toEqual([[2], 1])
  })
})
