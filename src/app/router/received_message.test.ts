// @vitest-environment jsdom
import { act, type ReactElement } from 'react'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { PushMessageEvent } from '../../base/events'
import type { PageContext } from '../../platform/pages/page_state'
import { pageRoute } from '../../platform/pages/route'
import { shared, usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { CurrentRoom } from '../session/current_room'
import { MessageController } from '../session/message_controller'
import { UserManager } from '../session/user_manager'
import { AppContextHolder, CurrentTabHolder } from './app_context_holder'
import { InAppNotice } from './in_app_notice'
import { listenMessages } from './received_message'
import { WaitingLink } from './waiting_link'

let host: FakeHost
let home: PageContext
let tab: CurrentTabHolder

const receive = (fields: object = {}) =>
  host.call('kadu.message.bridge', 'receivedMessage', {
    type: 'msg',
    sendid: '2002',
    link: 'lorvan://pname=message',
    alert: { title: '小雨', body: '在吗' },
    ...fields,
  })
const notices = () => home.navigator.overlays.length

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  host = fakeHost()

  shared(CurrentRoom).broadcastRoom = null
  home = fakePage('/main')
  tab = new CurrentTabHolder()
  shared(AppContextHolder).hold(home, tab)
  listenMessages()
})
afterEach(() => {
  usersOwn(InAppNotice).hide()
  vi.useRealTimers()
})

it("counts and shows another user's message, also as JSON text", async () => {
  logInAs()
  await receive()
  await host.call('kadu.message.bridge', 'receivedMessage', '{"type":"msg","sendid":"2003"}')
  expect(usersOwn(MessageController).unreadTotal).toBe(2)
  expect(notices()).toBe(1)
})

it("only announces the user's own message", async () => {
  logInAs()
  const announced = vi.fn()
  AppEventBus.on(PushMessageEvent, announced)
  await receive({ sendid: '1001' })
  expect(announced).toHaveBeenCalledOnce()
  expect([usersOwn(MessageController).unreadTotal, notices()]).toEqual([0, 0])
})

it('opens what a notice leads to once, however often 查看 is tapped', async () => {
  const open = vi.spyOn(shared(WaitingLink), 'open').mockImplementation(() => {})
  logInAs()
  await receive()
  const { node } = home.navigator.overlays[0] as { node: ReactElement }
  const view = document.createElement('div')
  const root = createRoot(view)
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  await act(async () => root.render(node))
  const button = [...view.querySelectorAll('button')].find(({ textContent }) => textContent === '查看')
  await act(async () => button?.click())
  expect([open.mock.calls, notices()]).toEqual([[['lorvan://pname=message']], 0])
  await act(async () => root.unmount())
})

it('does nothing while nobody is logged in', async () => {
  expect(await receive()).toBeNull()
  expect([usersOwn(MessageController).unreadTotal, notices()]).toEqual([0, 0])
})

it('shows no notice without a text, over the conversations or during a broadcast', async () => {
  logInAs()
  await receive({ alert: { title: '小雨', body: '' } })
  tab.currentTab = 'conversations'
  await receive()
  tab.currentTab = 'live'
  shared(CurrentRoom).broadcastRoom = { dm_error: 0, error_msg: null, slot: 1, id: 'a1', publish_addr: '' }
  await receive()
  expect(notices()).toBe(0)
})

it('shows a notice over a page that was opened from the conversations', async () => {
  logInAs()
  tab.currentTab = 'conversations'
  home.navigator.push(pageRoute({ build: () => null }))
  await receive()
  expect(notices()).toBe(1)
})

it('neither counts nor shows what is read in an open chat', async () => {
  logInAs()
  const close = usersOwn(MessageController).readChat(2002)
  await receive()
  expect([usersOwn(MessageController).unreadTotal, notices()]).toEqual([0, 0])
  close()
  await receive()
  expect([usersOwn(MessageController).unreadTotal, notices()]).toEqual([1, 1])
})

it('takes the notice away with its user', async () => {
  logInAs()
  await receive()
  shared(UserManager).logout()
  expect(notices()).toBe(0)
})

it('gives each notice its full time', async () => {
  logInAs()
  await receive()
  vi.advanceTimersByTime(2000)
  await receive()
  vi.advanceTimersByTime(2000)
  expect(notices()).toBe(1)
  vi.advanceTimersByTime(1300)
  expect(notices()).toBe(0)
})

it('leaves the top of the pages free of somebody who writes without end', async () => {
  logInAs()
  let covered = 0
  for (let second = 0; second < 60; second++) {
    await receive()
    covered += notices()
    vi.advanceTimersByTime(1000)
  }
  expect(covered).toBeGreaterThanOrEqual(10)
  expect(covered).toBeLessThan(20)
})
