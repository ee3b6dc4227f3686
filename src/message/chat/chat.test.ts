import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { MessageController } from '../../app/session/message_controller'
import { UserManager } from '../../app/session/user_manager'
import { AppEventBus } from '../../base/app_event_bus'
import { ConversationDeletedEvent, PushMessageEvent } from '../../base/events'
import { newRecord } from '../../models/record'
import { BaseBridge } from '../../net/base_bridge'
import { ContactType, Conversation } from '../../net/message/conversation'
import { deferred, pause } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { forgetShared, shared, usersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownActions, shownToast, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { Chats } from './chat'
import { ChatBarState } from './chat_bar_state'
import { showChatMenu } from './chat_menu'
import { PrivateChatPageState } from './private_chat_page_state'

const PEER = 2002

let host: FakeHost

/** A message as the service keeps it; its number is its version, too, and gives its place. */
const message = (id: number, content: string, more: object = {}) => ({
  type: 1,
  msgid: id,
  version_id: id,
  sort_key: 9000 + id,
  send_id: PEER,
  create_time: 1000 + id,
  content: { text_content: { content } },
  ...more,
})
const fetched = (...msgs: { version_id: number }[]) => ({
  USER_MESSAGE_FETCH: { dm_error: 0, next_version_id: msgs[0]?.version_id ?? 7, msgs },
})
const chat = () => usersOwn(Chats).open(PEER)
const lines = () =>
  chat().lines.map(
    ({ message: { content }, unsent }) => `${content?.textContent?.content}${unsent ? ` ${unsent}` : ''}`,
  )
const seqIds = () => host.paramsOf('USER_MESSAGE_SEND').map(params => (params as { seq_id: number }).seq_id)
/** Answers the next send when told to. */
const holdSending = () => {
  const reply = deferred<object | null>()
  host.answer(fakeServices({ ...fetched(), USER_MESSAGE_SEND: () => reply.promise }))
  return reply.resolve
}

beforeEach(async () => {
  resetApp()
  host = fakeHost(fakeServices(fetched(message(10, '在吗'))))
  logInAs()
  await chat().reader.load()
})

describe('a line', () => {
  it('is there at once, and lies where the service put it', async () => {
    const answer = holdSending()
    chat().sendText('在的')
    expect(lines()).toEqual(['在吗', '在的 sending'])
    const [key] = chat()
      .lines.slice(-1)
      .map(line => line.key)
    // The answer need not tell more than that.
    answer({ dm_error: 0, msg: { ...message(12, ''), sort_key: null } })
    await vi.waitFor(() => expect(lines()).toEqual(['在吗', '在的']))
    expect(chat().lines.at(-1)).toMatchObject({ key, message: { isSender: true } })
    // Written before it, and fetched after it.
    host.answer(fakeServices(fetched(message(11, '人呢'), message(12, '在的', { is_sender: 1 }))))
    await chat().reader.load()
    expect(lines()).toEqual(['在吗', '人呢', '在的'])
  })

  it('is there once when it is fetched before its answer, or without one', async () => {
    const answer = holdSending()
    chat().sendText('在的')
    await vi.waitFor(() => expect(seqIds()).toHaveLength(1))
    const stored = message(12, '在的', { is_sender: 1, seq_id: seqIds()[0] })
    host.answer(fakeServices(fetched(stored)))
    await chat().reader.load()
    expect(lines()).toEqual(['在吗', '在的'])
    answer(null)
    await pause(0)
    expect([lines(), chat().draft, host.toasts()]).toEqual([['在吗', '在的'], '', []])
  })

  it('is not written twice when only its answer was lost, and can be deleted then', async () => {
    const stopReading = usersOwn(MessageController).readChat(PEER)
    const arrived: { version_id: number }[] = []
    const take = (params: unknown) => {
      const { seq_id } = params as { seq_id: number }
      arrived.push(message(12 + arrived.length, '在的', { is_sender: 1, seq_id }))
      return null
    }
    host.answer(
      fakeServices({
        USER_MESSAGE_SEND: take,
        USER_MESSAGE_FETCH: () => fetched(...arrived).USER_MESSAGE_FETCH,
        USER_MESSAGE_DEL: { dm_error: 0 },
      }),
    )
    chat().sendText('在的')
    await vi.waitFor(() => expect([lines(), chat().draft]).toEqual([['在吗', '在的'], '']))
    chat().sendText('在的')
    chat().draft = '下一句'
    const asked = chat().lines.at(-1) as never
    await vi.waitFor(() => expect([lines(), chat().draft]).toEqual([['在吗', '在的', '在的'], '下一句']))
    await chat().deleteLine(asked)
    expect([lines(), host.toasts()]).toEqual([['在吗', '在的'], []])
    stopReading()
  })

  it('without an answer is looked for before the same text goes out again', async () => {
    usersOwn(MessageController).readChat(PEER)
    const sent: unknown[] = []
    const take = ({ seq_id }: { seq_id: number }) => void sent.push(seq_id)
    host.answer(fakeServices({ USER_MESSAGE_SEND: take, USER_MESSAGE_FETCH: null }))
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    const isReturned = async () => {
      await vi.advanceTimersByTimeAsync(10_000)
      expect([chat().draft, lines()]).toEqual(['在的', ['在吗']])
    }
    chat().sendText('在的')
    await isReturned()
    // Nobody can tell yet.
    chat().draft = ''
    chat().sendText('在的')
    await isReturned()
    const stored = message(12, '在的', { is_sender: 1, seq_id: sent[0] })
    host.answer(fakeServices({ USER_MESSAGE_SEND: take, ...fetched(stored) }))
    chat().draft = ''
    chat().sendText('在的')
    await vi.waitFor(() => expect(lines()).toEqual(['在吗', '在的']))
    expect([sent.length, chat().draft]).toEqual([1, ''])
    // It is known by now, and may be said again.
    chat().sendText('在的')
    await vi.waitFor(() => expect(sent).toHaveLength(2))
  })

  it('that has arrived without an answer is not called failed to somebody who has left the chat', async () => {
    const stored = { is_sender: 1, seq_id: 0 }
    const chats = () => [{ peer_id: PEER, version_id: 12, last_msg: message(12, '在的', stored) }]
    const take = (params: unknown) => {
      stored.seq_id = (params as { seq_id: number }).seq_id
      return null
    }
    host.answer(
      fakeServices({ USER_MESSAGE_SEND: take, USER_MESSAGE_LIST: () => ({ dm_error: 0, chats: chats() }) }),
    )
    const fetches = host.paramsOf('USER_MESSAGE_FETCH').length
    chat().sendText('在的')
    await vi.waitFor(() => expect(lines()).toEqual(['在吗', '在的']))
    await pause(0)
    expect([chat().draft, host.toasts()]).toEqual(['', []])
    expect(host.paramsOf('USER_MESSAGE_FETCH')).toHaveLength(fetches)
  })

  it('goes after the one before it, and not at all once its user has gone', async () => {
    const answer = holdSending()
    for (const text of ['在的', '刚忙完', '你说']) chat().sendText(text)
    await pause(0)
    expect(seqIds()).toHaveLength(1)
    const second = holdSending()
    answer({ dm_error: 0, msg: message(12, '') })
    await vi.waitFor(() => expect(seqIds()).toHaveLength(2))
    expect(lines()).toEqual(['在吗', '在的', '刚忙完 sending', '你说 sending'])
    logInAs(fakeUser({ id: 1002 }))
    second({ dm_error: 0, msg: message(13, '') })
    await pause(0)
    expect(seqIds()).toHaveLength(2)
  })

  it.each([
    [null, '消息发送失败'],
    [{ dm_error: 1, error_msg: '对方拒收了你的消息' }, '对方拒收了你的消息'],
  ])(
    'that cannot be sent (%j) comes back into the field, or waits there while the user goes on',
    async (reply, reason) => {
      usersOwn(MessageController).readChat(PEER)
      vi.stubGlobal('navigator', { onLine: reply !== null })
      host.answer(fakeServices({ USER_MESSAGE_SEND: reply, ...fetched() }))
      chat().sendText('在的')
      await vi.waitFor(() => expect(host.toasts()).toEqual([reason]))
      expect([lines(), chat().draft]).toEqual([['在吗'], '在的'])
      chat().sendText('又一条')
      await vi.waitFor(() => expect(lines()).toEqual(['在吗', '又一条 failed']))
      host.answer(fakeServices({ USER_MESSAGE_SEND: { dm_error: 0, msg: message(13, '') }, ...fetched() }))
      chat().sendAgain(chat().lines.at(-1) as never)
      await vi.waitFor(() => expect(lines()).toEqual(['在吗', '又一条']))
      expect(chat().draft).toBe('在的')
    },
  )

  it('that arrives brings those before it, which had not come', async () => {
    host.answer(fakeServices({ USER_MESSAGE_FETCH: { dm_error: 5, error_msg: '服务繁忙' } }))
    chat().readAnew(ContactType.chat)
    await chat().reader.load()
    expect([lines(), chat().reader.failure?.text]).toEqual([[], '服务繁忙'])
    const sent = { dm_error: 0, msg: message(12, '') }
    host.answer(fakeServices({ ...fetched(message(10, '在吗')), USER_MESSAGE_SEND: sent }))
    chat().sendText('在的')
    await vi.waitFor(() => expect(lines()).toEqual(['在吗', '在的']))
  })

  it('that was deleted stays away, whatever older answers hold', async () => {
    host.answer(fakeServices({ USER_MESSAGE_DEL: { dm_error: 1 } }))
    const line = chat().lines[0] as never
    await chat().deleteLine(line)
    expect([host.toasts(), lines()]).toEqual([['删除失败，请稍后重试。'], ['在吗']])
    // The answer gets lost, and the service holds the letter no longer.
    host.answer(fakeServices({ ...fetched(), USER_MESSAGE_DEL: null }))
    await chat().deleteLine(line)
    host.answer(fakeServices(fetched(message(10, '在吗'))))
    await chat().reader.load()
    expect([host.toasts().length, lines()]).toEqual([1, []])
  })

  it('does not reach the next user', async () => {
    const answer = holdSending()
    chat().sendText('在的')
    logInAs(fakeUser({ id: 1002 }))
    answer({ dm_error: 1, error_msg: '对方拒收了你的消息' })
    await pause(0)
    expect([lines(), chat().draft, host.toasts()]).toEqual([[], '', []])
  })
})

it('takes what was half written with it when it is deleted, but not what has begun since', async () => {
  const answer = deferred<object>()
  host.answer(fakeServices({ USER_MESSAGE_SESSION_DEL: () => answer.promise, ...fetched() }))
  const conversation = newRecord(Conversation, { peerId: PEER })
  chat().draft = '昨天的话'
  const deleted = usersOwn(Chats).delete(conversation)
  await pause(0)
  chat().draft = '今天的话'
  answer.resolve({ dm_error: 0 })
  await deleted
  expect([chat().draft, lines()]).toEqual(['今天的话', []])
  // Once more, by the list.
  AppEventBus.fire(new ConversationDeletedEvent(PEER))
  expect(chat().draft).toBe('今天的话')
  await usersOwn(Chats).delete(conversation)
  expect(chat().draft).toBe('')
})

describe('what was half written when the system ends the app', () => {
  const startAgain = () => {
    forgetShared()
    logInAs()
  }

  beforeEach(async () => {
    await pause(0)
    chat().draft = '我刚才想说'
    await vi.waitUntil(() => settingsStore.getText('chat_drafts1001'), { timeout: 5000 })
    startAgain()
    await vi.waitFor(() => expect(chat().draft).toBe('我刚才想说'))
  })

  it.each([
    ['a logout', () => shared(UserManager).logout()],
    [
      'it was sent as the last thing',
      () => new ChatBarState(new PrivateChatPageState(fakePage(), { peer: fakeUser({ id: PEER }) })).send(),
    ],
  ])('is there at the next start, but not after %s', async (_, end) => {
    end()
    await pause(0)
    startAgain()
    const again = chat()
    await pause(10)
    expect(again.draft).toBe('')
  })
})

it.each([
  ['reads', (page: PageContext) => chat().reader.load(page)],
  ['writes', (page: PageContext) => chat().sendText('在的', page)],
  ['deletes a line', (page: PageContext) => chat().deleteLine(chat().lines[0] as never, page)],
  [
    'deletes the conversation',
    (page: PageContext) =>
      usersOwn(MessageController).removeConversation(newRecord(Conversation, { peerId: PEER }), page),
  ],
])('leads to the login whoever %s when the session is over, and says nothing else', async (_, act) => {
  const page = fakePage()
  const expired = vi.fn()
  BaseBridge.onLoginExpired = expired
  const reply = { dm_error: 604, error_msg: '登录过期' }
  const services = ['FETCH', 'SEND', 'DEL', 'SESSION_DEL', 'LIST'].map(name => [
    `USER_MESSAGE_${name}`,
    reply,
  ])
  host.answer(fakeServices(Object.fromEntries(services)))
  await usersOwn(MessageController).load()
  expect(expired).not.toHaveBeenCalled()
  void act(page)
  await vi.waitFor(() => expect(expired).toHaveBeenCalledExactlyOnceWith(page))
  await pause(0)
  expect(host.toasts()).toEqual([])
})

it('is read only while it is in front', async () => {
  const context = fakePage()
  const state = startState(new PrivateChatPageState(context, { peer: fakeUser({ id: PEER }) }))
  const fetches = () => host.paramsOf('USER_MESSAGE_FETCH').length
  await vi.waitFor(() => expect(fetches()).toBe(2))
  const profile = context.navigator.push(pageRoute({ build: () => null }))
  AppEventBus.fire(new PushMessageEvent('msg'))
  expect(fetches()).toBe(2)
  profile.close()
  await vi.waitFor(() => expect(fetches()).toBe(3))
  state.end()
})

it('stays a greeting when it is opened from its writer', () => {
  const greeting = usersOwn(Chats).open(7, ContactType.greeting)
  expect([usersOwn(Chats).open(7), greeting.contactType]).toEqual([greeting, ContactType.greeting])
  usersOwn(Chats).open(7, ContactType.chat)
  expect(greeting.contactType).toBe(ContactType.chat)
})

it('offers to delete only own lines, and shows the face of whoever wrote one', async () => {
  const state = startState(new PrivateChatPageState(fakePage(), { peer: fakeUser({ id: PEER }) }))
  host.answer(fakeServices(fetched(message(11, '在的', { is_sender: 1 }))))
  await chat().reader.load()
  const offered = chat().lines.map(line => {
    state.showMessageMenu(line)
    return [state.authorOf(line)?.id, ...shownActions(state.context).labels]
  })
  expect(offered).toEqual([
    [PEER, '复制'],
    [1001, '复制', '删除'],
  ])
  state.end()
})

it('blocks whom the user writes with, once that is confirmed', async () => {
  host.answer(fakeServices({ USER_BLACK: { dm_error: 0 } }))
  const context = fakePage()
  showChatMenu(context, PEER)
  shownActions(context).choose('拉黑')
  expect(host.paramsOf('USER_BLACK')).toEqual([])
  shownActions(context).choose('确定')
  await vi.waitFor(() => expect(shownToast(context)).toBe('拉黑成功'))
  expect(host.paramsOf('USER_BLACK')).toEqual([{ id: [PEER] }])
})

it('types emoji at the end of the text, and takes back whole ones', () => {
  const page = new PrivateChatPageState(fakePage(), { peer: fakeUser({ id: PEER }) })
  const bar = startState(new ChatBarState(page))
  page.chat.draft = '一家人👨‍👩‍👧'
  bar.appendEmoji('😄')
  for (const left of ['一家人👨‍👩‍👧', '一家人', '一家']) {
    bar.deleteLastCharacter()
    expect(page.chat.draft).toBe(left)
  }
  bar.send()
  expect([page.chat.draft, lines().at(-1)]).toEqual(['', '一家 sending'])
})
