// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { logIn, me } from './testing/log_in'

/**
 * Both numbers are sent with the country code 86, while accounts keep a phone without it. The
 * checks below therefore cut two characters: 8613900000001 becomes 13900000001.
 */
const first = '8613800001001'
const other = '8613900000001'

beforeEach(() => {
  localStorage.clear()
  // Only the clock and setTimeout are faked, so promises and message ports still run in real time.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] })
  // Vitest runs a function returned from beforeEach as the clean-up after each test.
  return () => vi.useRealTimers()
})

test('a phone is changed once a month, keeps its user, and a code is good once', async () => {
  const { get, post } = logIn()
  const send = (phone: string, action: number) => post('USER_ACCOUNT_SMS_SEND', { phone, action })
  const check = (phone: string, sms_id: string, code = '123456') =>
    post('USER_ACCOUNT_SMS_CHECK', { phone, sms_id, code })
  expect(await get('USER_PHONE_IS_BIND')).toMatchObject({ bind: true, can_update: 1 })
  const { sms_id: proof } = await send(first, 2)
  // A wrong code does not use up its sms_id: the same one passes on the next line with the right
  // code.
  expect(await check(first, proof, '000000')).toMatchObject({ error_msg: '验证码错误，请重新输入' })
  expect(await check(first, proof)).toMatchObject({ dm_error: 0, token: expect.any(String) })
  // Moves the faked clock only; timers that fall due are not run by this.
  vi.setSystemTime(Date.now() + 20_000)
  expect(await check(first, proof)).toMatchObject({ error_msg: '验证码已失效，请重新获取' })
  const { sms_id } = await send(other, 3)
  expect(await check(other, sms_id)).toMatchObject({ dm_error: 0 })
  // A second login has to find the changed phone, so the change must outlive the host that made
  // it. It also finds can_update at 0, where the first login saw 1.
  const later = logIn()
  expect(await later.get('USER_PHONE_IS_BIND')).toMatchObject({ phone: other.slice(2), can_update: 0 })
  // The old number must no longer lead to this user and the new one must, hence false, then true.
  expect([first, other].map(phone => later.host.world.accounts.userOfPhone(phone.slice(2)) === me)).toEqual([
    false,
    true,
  ])
})

test('the address makes an account and its codes what a tester needs', async () => {
  // Options in the address are parted by commas, so one login can be both unbound and verified.
  const unbound = logIn('?account=unbound,verified')
  expect(await unbound.get('USER_PHONE_IS_BIND')).toMatchObject({ bind: false, phone: '' })
  expect(await unbound.get('CERTIFICATION_DETAIL')).toMatchObject({ data: { real_name: '周星星' } })
  expect(await logIn('?account=changed').get('USER_PHONE_IS_BIND')).toMatchObject({ can_update: 0 })
  const { post } = logIn('?codes=rare,expired')
  const { request_id: requestId } = await post('KADU_SMS_SEND_MSG', { phone: other })
  // No time passes between the two requests, and "rare" makes the second one fail. The request id
  // of the first is still the one checked below.
  expect(await post('KADU_SMS_SEND_MSG', { phone: other })).toMatchObject({ dm_error: 1 })
  const checked = await post('KADU_SMS_CHECK_CODE', { phone: other, requestId, code: '123456' })
  expect(checked.error_msg).toBe('验证码已过期，请重新获取')
})

// Each row holds a name, a number and the dm_error expected. Rows three and four share one number:
// it is refused for one name and accepted for the other, so both must belong together.
test.each([
  ['王小明', '110101199001010018', 0],
  ['Ming', '110101199001010018', 1],
  ['王小明', '310101198506152038', 1],
  ['林晓', '310101198506152038', 0],
  ['王小明', '110105199003072316', 1],
])('%s with the number %s: %i', async (name, cardId, dm_error) => {
  const { host, get } = logIn()
  const answer = new Promise(resolve => {
    const { port1, port2 } = new MessageChannel()
    vi.restoreAllMocks()
    // The host gets one end of a real message channel and the test plays the client on the other,
    // so the call takes the whole way through JSON and the link.
    host.link.connect(port1)
    port2.onmessage = ({ data }) => resolve(JSON.parse(data).value)
    const args = { uid: me, name, cardId, isOnlyCheck: false }
    const call = { t: 'call', id: 1, channel: 'kadu.identify.bridge', method: 'identifyReal', args }
    port2.postMessage(JSON.stringify(call))
  })
  expect(await answer).toMatchObject({ dm_error })
  const { data } = await get('CERTIFICATION_DETAIL')
  // A refused person leaves no certificate behind, not even a partial one. After a success the uid
  // comes back as text.
  expect(data).toEqual(dm_error ? {} : { uid: String(me), real_name: name, cert_no: cardId })
})
