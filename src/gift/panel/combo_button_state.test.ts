import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent } from '../../base/events'
import { pageRoute } from '../../platform/pages/route'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { GiftComboButtonState, type SendOutcome } from './combo_button_state'

const sendOne = vi.fn(async (): Promise<SendOutcome> => 'more')
let combo: GiftComboButtonState
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const sent = () => {
  const times = sendOne.mock.calls.length
  sendOne.mockClear()
  return times
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  sendOne.mockReset().mockResolvedValue('more')
  combo = startState(new GiftComboButtonState(fakePage(), sendOne))
  combo.notify()
})
afterEach(() => {
  combo.end()
  vi.useRealTimers()
})

it('sends once for a tap, and every 350 ms while it is held, however late the answers are', async () => {
  combo.press()
  combo.letGo()
  combo.tap()
  expect(sent()).toBe(1)
  sendOne.mockReturnValue(new Promise(() => {}))
  combo.press()
  await pass(400)
  expect([sent(), combo.pressing]).toEqual([1, true])
  await pass(1000)
  combo.letGo()
  combo.tap()
  await pass(1000)
  expect(sent()).toBe(2)
})

it('goes 5 seconds after the last success, also while it is held', async () => {
  await pass(4000)
  await combo.send()
  await pass(4000)
  sendOne.mockResolvedValue('unanswered')
  await combo.send()
  combo.press()
  await pass(999)
  expect(combo.shown).toBe(true)
  await pass(1)
  expect([combo.shown, combo.pressing]).toEqual([false, false])
  sent()
  await pass(1000)
  expect(sent()).toBe(0)
})

it.each<[SendOutcome, boolean, boolean]>([
  ['more', true, true],
  ['unanswered', true, false],
  ['refused', true, true],
  ['last', false, false],
  ['over', false, false],
])('after "%s" it is shown: %s, and sends on: %s', async (outcome, shown, pressing) => {
  sendOne.mockResolvedValue(outcome)
  combo.press()
  await pass(400)
  expect([combo.shown, combo.pressing]).toEqual([shown, pressing])
})

it('does not come back for a gift that is no longer wanted', async () => {
  let answer = (_: SendOutcome) => {}
  sendOne.mockReturnValue(new Promise(done => (answer = done)))
  const sending = combo.send()
  combo.hide()
  answer('more')
  await sending
  expect(combo.shown).toBe(false)
})

it.each([
  ['the app is left', () => AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))],
  ['a link opens a page over it', () => combo.context.navigator.push(pageRoute({ build: () => null }))],
])('lets go when %s', async (_, interrupt) => {
  combo.press()
  await pass(400)
  interrupt()
  await pass()
  expect([combo.shown, combo.pressing]).toEqual([true, false])
})

it('is hidden by what is sold over it', async () => {
  AppEventBus.fire(new GiftViewEvent(GiftViewEvent.hidden))
  await pass()
  expect(combo.shown).toBe(false)
})
