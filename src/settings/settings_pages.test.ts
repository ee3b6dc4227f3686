import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../base/app_event_bus'
import { FollowChangeEvent } from '../base/events'
import type { PageState } from '../platform/pages/page_state'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { LiveRemindSettingsPageState } from './live_remind_settings_page_state'
import { MessageRemindSettingsPageState } from './message_remind_settings_page_state'
import { SettingsPageState } from './settings_page_state'

const writeText = vi.fn(async () => {})
let host: FakeHost
let opened: PageState | undefined

function open<S extends PageState>(state: S): S {
  opened = startState(state)
  return state
}
const settle = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost()
  vi.stubGlobal('navigator', { onLine: true, clipboard: { writeText } })
})
afterEach(() => {
  opened?.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it.each([
  [{ cv: 'XL1.2.03_Android' }, '1.2.03'],
  [{ cv: 'beta_' }, ''],
  [{}, '1.0.00'],
])('shows of the version %j what people read', async (getAtom, shown) => {
  host.answer({ 'kadu.base.bridge': { getAtom } })
  const page = open(new SettingsPageState(fakePage()))
  await settle()
  expect(page.version).toBe(shown)
})

it('uploads the logs of a shaken phone, once at a time, and gives their address', async () => {
  const { context } = open(new SettingsPageState(fakePage()))
  const { navigator } = context
  const tell = (event: unknown) => host.call('norta_log_uploader_url', 'onEvent', event).then(settle)
  const url = 'https://logs/7'
  await tell({ event: 'start' })
  expect(navigator.overlays).toHaveLength(1)
  await tell({ event: 'result' })
  expect([navigator.overlays.length, navigator.stack.length]).toEqual([0, 1])
  for (const event of [{ event: 'start' }, { event: 'result', url }, { event: 'result', url }, '太晚了'])
    await tell(event)
  expect([navigator.overlays.length, navigator.stack.length]).toEqual([0, 2])
  expect(writeText).toHaveBeenCalledExactlyOnceWith(url)
  navigator.top?.close()
  await settle()
  await tell('没有网络')
  expect(shownToast(context)).toBe('没有网络')
  opened?.end()
  const shakes = host.calls.map(({ method }) => method).filter(method => /shake/i.test(method))
  expect(shakes).toEqual(['registerShake', 'unRegisterShake', 'registerShake', 'unRegisterShake'])
})

it('reads and writes of which messages the user is told', async () => {
  host.answer(fakeServices({ USER_MESSAGE_USER_CONFIG: { dm_error: 1, error_msg: '服务繁忙' } }))
  const page = open(new MessageRemindSettingsPageState(fakePage()))
  await settle()
  expect([page.isWaiting, page.failure?.text]).toEqual([true, '服务繁忙'])
  host.answer(fakeServices({ USER_MESSAGE_USER_CONFIG: { dm_error: 0, remind: { greet: 1 } } }))
  await page.load()
  expect([page.isWaiting, page.failure]).toEqual([false, null])
  expect(page.rows.map(({ title, reminder }) => [title, reminder.on])).toEqual([
    ['打招呼', true],
    ['聊天消息', false],
  ])
  for (const { reminder } of page.rows) reminder.change(!reminder.on)
  await settle()
  expect(host.paramsOf('USER_MESSAGE_RECEIVE_REMIND')).toEqual([
    { remind_type: 2, contact_type: 1 },
    { remind_type: 1, contact_type: 0 },
  ])
})

it('shows of whose lives the user is told, and leaves out whom they follow no more', async () => {
  const users = [1, 2, 1, 0].map((stat, place) => ({ stat, user: { id: place + 1 } }))
  host.answer(fakeServices({ USER_RELATION_FOLLOWINGS: { dm_error: 0, main_switch: 0, users } }))
  const page = open(new LiveRemindSettingsPageState(fakePage()))
  await settle()
  const shown = () => page.list.rows.map(row => page.reminderOf(row).on)
  expect([page.all.on, shown()]).toEqual([false, [true, false, true, false]])
  AppEventBus.fire(new FollowChangeEvent(1, false))
  await settle()
  expect(shown()).toEqual([false, true, false])
})
