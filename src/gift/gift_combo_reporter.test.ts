import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { PageState } from '../platform/page_state'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, startState } from '../testing/fake_page'
import { logInAs } from '../testing/fake_user'
import { resetApp } from '../testing/reset_app'
import { GiftComboReporter } from './gift_combo_reporter'

class Visit extends PageState {
  readonly reporter = new GiftComboReporter(this)
}

let host: FakeHost
let reporter: GiftComboReporter
beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  logInAs()
  host = fakeHost(fakeServices({}))
  reporter = startState(new Visit(fakePage())).reporter
})
afterEach(() => void vi.useRealTimers())

const gift = (consecutive: number, { num = 1, sender = 1001, kind = 1 } = {}) =>
  reporter.onGiftMessage(
    {
      gift: { gift_id: 7, res_type: kind },
      gift_num: num,
      consecutive,
      sender: { id: sender },
      receiver: { id: 1 },
    },
    'live1',
  )
const reports = () => host.paramsOf('BUSI_GIFT_LOG_UPLOAD')

it('reports a row of gifts once, with its highest count, 5 seconds after the last one', () => {
  gift(1)
  vi.advanceTimersByTime(4000)
  gift(3)
  gift(2)
  gift(1, { num: 10 })
  gift(9, { sender: 5 })
  gift(9, { kind: 3 })
  vi.advanceTimersByTime(4999)
  expect(reports()).toEqual([])
  vi.advanceTimersByTime(1)
  const row = { gift_id: 7, receiver: 1, liveid: 'live1', action: 0 }
  expect(reports()).toEqual([
    { ...row, gift_num: 1, consecutive: 3 },
    { ...row, gift_num: 10, consecutive: 1 },
  ])
})

it('reports at once when the room is left, and not again', () => {
  gift(2)
  reporter.flushAll('live1')
  vi.advanceTimersByTime(5000)
  expect(reports()).toMatchObject([{ consecutive: 2, action: 1 }])
})
