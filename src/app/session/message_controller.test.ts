import { beforeEach, describe, expect, it } from 'vitest'
import { deferred } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { MessageController } from './message_controller'
import { UnreadCounter } from './unread_counter'

let host: FakeHost

const controller = () => usersOwn(MessageController)

const chat = (peer_id: number, unread_count: number, sort_key: number, more: object = {}) => ({
  contact_type: 0,
  peer_id,
  unread_count,
  last_msg: { sort_key, send_id: peer_id },
  ...more,
})
const greeting = { contact_type: 1 }
const notice = { contact_type: 100 }
const answer = (...chats: object[]) =>
  host.answer(fakeServices({ USER_MESSAGE_LIST: { dm_error: 0, next_version_id: 7, chats } }))
const peers = () =>
  controller().lists.conversations.map(({ peerId, contactType }) => peerId || `all ${contactType}`)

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
      chat(3, 3, 30, greeting),
      chat(4, 4, 20, greeting),
      chat(5, 2, 35, notice),
      chat(6, 9, 50, { del_status: 1 }),
    )
    await controller().loadConversations(0n)
    expect(peers()).toEqual([2, 'all 100', 'all 1', 1])
    expect(controller().lists.conversations.map(({ unreadCount }) => unreadCount)).toEqual([0, 2, 7, 5])
    expect(usersOwn(UnreadCounter).total).toBe(14)
  })

  it('take in what came since the last load', async () => {
    answer(chat(1, 1, 10), chat(2, 0, 20), chat(3, 1, 30, greeting))
    await controller().loadConversations(0n)
    answer(chat(1, 2, 40), chat(3, 1, 50))
    await controller().loadConversations(controller().versionId)
    // The user has answered the greeting: it is a chat now.
    expect(peers()).toEqual([3, 1, 2])
    expect(controller().lists.greetings).toEqual([])
    expect(usersOwn(UnreadCounter).total).toBe(3)
  })

  it('stay as they are when a load fails, and the next load works', async () => {
    answer(chat(1, 5, 10))
    await controller().loadConversations(0n)
    host.answer(fakeServices({ USER_MESSAGE_LIST: { dm_error: 1 } }))
    await controller().loadConversations(0n)
    expect(peers()).toEqual([1])
    answer(chat(2, 1, 10))
    await controller().loadConversations(0n)
    expect(peers()).toEqual([2])
  })

  it('of a user who has logged out do not reach the next one', async () => {
    const late = deferred<object>()
    host.answer(fakeServices({ USER_MESSAGE_LIST: () => late.promise }))
    const first = controller().loadConversations(0n)
    logInAs(fakeUser({ id: 1002 }))
    answer(chat(2, 1, 10))
    await controller().loadConversations(0n)
    late.resolve({ dm_error: 0, chats: [chat(1, 5, 10)] })
    await first
    expect([peers(), usersOwn(UnreadCounter).total]).toEqual([[2], 1])
  })
})
