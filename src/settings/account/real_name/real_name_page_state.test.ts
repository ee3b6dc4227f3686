/*
 * Checks how ID numbers are masked and what RealNamePageState makes of the service's answers and
 * of RealNameVerifiedEvent. The page tests run the state against a fake host and wait for the load
 * to settle before they look at it.
 */
import { expect, it, vi } from 'vitest'
import { AppEventBus } from '../../../base/app_event_bus'
import { RealNameVerifiedEvent } from '../../../base/events'
import { fakeHost, fakeServices } from '../../../testing/fake_host'
import { fakePage, startState } from '../../../testing/fake_page'
import { resetApp } from '../../../testing/reset_app'
import { maskIdNumber, RealNamePageState } from './real_name_page_state'

// Of '1234' one character is hidden, as 4 - 3 = 1; it is the shortest number with a star.
it.each([
  ['110105199003072316', '1***************16'],
  ['1234', '1*34'],
  ['123', '123'],
  ['', ''],
])('shows of %j only %j', (idNumber, shown) => expect(maskIdNumber(idNumber)).toBe(shown))

it('leads to a verified name also where the service refuses to tell of one', async () => {
  resetApp()
  fakeHost(fakeServices({ CERTIFICATION_DETAIL: { dm_error: 5 } }))
  const page = startState(new RealNamePageState(fakePage()))
  await vi.waitFor(() => expect([page.progress, page.detail]).toEqual(['loaded', null]))
})

it.each([
  ['closes as the way to a verified name', {}, false],
  ['stays open as the verified name', { real_name: '王小明', cert_no: '110101199001010018' }, true],
])('%s', async (_, data, stays) => {
  resetApp()
  fakeHost(fakeServices({ CERTIFICATION_DETAIL: { dm_error: 0, data } }))
  const page = startState(new RealNamePageState(fakePage()))
  await vi.waitFor(() => expect(page.progress).toBe('loaded'))
  // Fired only after the load: while the detail is still null, the page would close in both cases.
  AppEventBus.fire(new RealNameVerifiedEvent())
  // Lets one timer turn pass, so that a close has time to take effect before `mounted` is read.
  await new Promise(resolve => setTimeout(resolve))
  expect(page.context.mounted).toBe(stays)
})
