import { beforeEach, expect, it, vi } from 'vitest'
import { AppRouter } from '../../app/router/app_router'
import { newRecord } from '../../models/record'
import { ContactType, Conversation } from '../../net/message/conversation'
import { fakeHost } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { ConversationListState } from './conversation_list_state'

beforeEach(() => {
  resetApp()
  fakeHost()
  logInAs()
})

it.each([
  [ContactType.greeting, 0, 'greetings'],
  [ContactType.notice, 0, 'notices'],
  [ContactType.greeting, 7, 'privateChat'],
  [ContactType.notice, 100, 'privateChat'],
])('an entry of class %i with %i leads to %s', (contactType, peerId, page) => {
  const openPage = vi.spyOn(AppRouter, 'openPage').mockReturnValue(null as never)
  const state = new ConversationListState(fakePage(), { kind: 'conversations' })
  state.openConversation(newRecord(Conversation, { contactType, peerId }))
  expect(openPage.mock.calls.map(([, name, values]) => [name, values])).toMatchObject([
    [page, page === 'privateChat' ? { contactType, peer: { id: peerId } } : {}],
  ])
  openPage.mockRestore()
})
