// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { logIn } from './testing/log_in'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] })
  // The spy on the notices has to go as well as the faked clock, or its calls would be counted in
  // the next test.
  return () => {
    vi.useRealTimers()
    vi.restoreAllMocks()
  }
})

/**
 * A user who may not go live yet: the tests expect the button to be false until an application has
 * passed.
 */
const newcomer = 10_005_678

/**
 * Each call logs the same user in anew, so a second apply() within a test shows what has outlasted
 * the first host.
 */
function apply(search = '') {
  const phone = logIn(search, newcomer)
  const told = vi.spyOn(phone.host.screens, 'notice')
  const submit = (step: number, more = {}) => phone.get('RI_GMS_SUBMIT_ANCHOR', { step, ...more })
  const mayGoLive = async () => (await phone.get('ROOM_LIVE_BUTTON')).button
  return { ...phone, told, submit, mayGoLive }
}

test('who applies hears of it after a while, and may go live', async () => {
  const { told, submit, mayGoLive } = apply()
  expect(await submit(0, { guild_id: '777' })).toMatchObject({ dm_error: 1, error_msg: /公会不存在/ })
  expect(await submit(0, { guild_id: '1001' })).toMatchObject({ dm_error: 0 })
  await submit(3)
  expect([await mayGoLive(), told.mock.calls.length]).toEqual([false, 0])
  // Unlike setting the time, this also runs the timers that fall due, and with them the decision
  // on the application.
  vi.advanceTimersByTime(60_000)
  expect(told).toHaveBeenCalledExactlyOnceWith('短信', expect.stringContaining('已通过'))
  expect([await mayGoLive(), await apply().mayGoLive()]).toEqual([true, true])
})

test('who is refused shows themselves anew', async () => {
  const { told, submit, mayGoLive, get } = apply('?application=refused')
  await submit(3)
  vi.advanceTimersByTime(60_000)
  expect(told).toHaveBeenCalledExactlyOnceWith('短信', expect.stringContaining('未通过'))
  expect(await mayGoLive()).toBe(false)
  // The refusal puts the applicant back to step 1, which is reported as text.
  expect(await get('RI_GMS_GET_ANCHOR')).toMatchObject({ data: { step: '1' } })
})
