/*
 * Checks how a name and an identity number get from the form to the host's check, and what the
 * user is told at the end. Most tests play the two services and the host's bridge with fixed
 * answers, submit a form state, and compare the toast, the call to the host and the call of
 * onVerified. Two of them hold answers back with promises, to fix the order in which a prefill, a
 * submission and its follow-up end. The last two tables need no host: they call the plain
 * functions for objections and for cleaning a typed number.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { deferred } from '../../platform/deferred'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { idNumberIn, objectionTo, RealNameFormState } from './real_name_form_state'

const name = '王小明'
const idNumber = '110101199001010018'
/**
 * Empty fields mean that nobody has the number. An empty data object is something else: the form
 * takes it for a failed lookup.
 */
const free = { dm_error: 0, data: { uid: '', real_name: '' } }
const owned = (uid: string) => ({ dm_error: 0, data: { uid, real_name: '李雷' } })

let host: FakeHost

beforeEach(() => {
  resetApp()
  host = fakeHost()
})

/**
 * The same name and number as the form sends, so asking for it after a lost answer of the host
 * proves the check done.
 */
const certified = { dm_error: 0, data: { real_name: name, cert_no: idNumber } }

async function submit(
  owner: unknown,
  answer: unknown,
  { prefills = false, detail = certified as object } = {},
) {
  const identifyReal = vi.fn(() => answer)
  const services = { KADU_GET_DETAIL_BY_CERT_NO: owner, CERTIFICATION_DETAIL: detail }
  host.answer({ ...fakeServices(services), 'kadu.identify.bridge': { identifyReal } })
  const onVerified = vi.fn()
  const form = startState(new RealNameFormState(fakePage(), { uid: 1001, prefills, onVerified }))
  // The prefill has to be in before the submission, or it would run as a first check. Without a
  // prefill the name is typed with spaces around it, which submit trims.
  if (prefills) await vi.waitFor(() => expect(form.locked).toBe(true))
  else Object.assign(form, { name: ` ${name} `, idNumber })
  // The second call comes while the first is busy and must do nothing; the tests expect a single
  // call to the host.
  await Promise.all([form.submit(), form.submit()])
  return { toast: shownToast(form.context), identifyReal, onVerified, busy: form.submit.busy }
}

it.each([
  ['a free number', free, { dm_error: 0 }, '验证成功'],
  ['the own number', owned('1001'), { dm_error: 0 }, '验证成功'],
  ['a refused one', free, { dm_error: 4, error_msg: '姓名与身份证号不匹配' }, '姓名与身份证号不匹配'],
  ['an answer of the host that got lost', free, null, '验证成功'],
  ['the own number without an answer of the host', owned('1001'), null, '验证失败'],
  ["somebody else's", owned('7'), null, '当前身份证已经绑定其他账号'],
  ['an empty answer', { dm_error: 0, data: {} }, null, '获取身份信息失败'],
  ['no answer', null, null, '获取身份信息失败'],
])('verifies %s', async (_, owner, answer, toast) => {
  const outcome = await submit(owner, answer)
  expect([outcome.toast, outcome.busy]).toEqual([toast, false])
  // These two toasts come from the lookup of the number's owner, which ends the submission before
  // the host is asked.
  const asked = toast !== '获取身份信息失败' && toast !== '当前身份证已经绑定其他账号'
  expect(outcome.identifyReal.mock.calls).toEqual(
    asked ? [[{ uid: 1001, name, cardId: idNumber, isOnlyCheck: false }]] : [],
  )
  expect(outcome.onVerified.mock.calls).toEqual(toast === '验证成功' ? [[name, idNumber]] : [])
})

it('only confirms what was verified before', async () => {
  // A locked form skips the lookup, so an owner with another uid does not stop it.
  const { identifyReal } = await submit(owned('7'), { dm_error: 0 }, { prefills: true })
  expect(identifyReal).toHaveBeenCalledWith({ uid: 1001, name, cardId: idNumber, isOnlyCheck: true })
})

it('takes nothing that was known before for a check of the host', async () => {
  // The certification on record would match, but it was there before the tap. It is therefore not
  // asked for, and the lost answer counts as a failure.
  const { toast, onVerified } = await submit(owned('1001'), null, { prefills: true })
  expect([toast, onVerified.mock.calls]).toEqual(['验证失败', []])
})

it('fails where the host has done nothing', async () => {
  const { toast } = await submit(free, null, { detail: { dm_error: 0, data: {} } })
  expect(toast).toBe('验证失败')
})

it('lets nobody pass without a face check by a certification that comes after the tap', async () => {
  const [owner, detail] = [deferred<unknown>(), deferred<unknown>()]
  const identifyReal = vi.fn(() => ({ dm_error: 1, error_msg: '已取消认证' }))
  const services = {
    KADU_GET_DETAIL_BY_CERT_NO: () => owner.promise,
    CERTIFICATION_DETAIL: () => detail.promise,
  }
  host.answer({ ...fakeServices(services), 'kadu.identify.bridge': { identifyReal } })
  const form = startState(new RealNameFormState(fakePage(), { uid: 1001, prefills: true }))
  Object.assign(form, { name: '李雷', idNumber: '110101199203040017' })
  const submission = form.submit()
  detail.resolve(certified)
  // Gives the certification time to arrive. It has to wait until the submission is no longer busy,
  // so what was typed stays and the form is not locked.
  await new Promise(resolve => setTimeout(resolve))
  expect([form.name, form.locked]).toEqual(['李雷', false])
  owner.resolve(free)
  await submission
  expect(identifyReal).toHaveBeenCalledWith(expect.objectContaining({ name: '李雷', isOnlyCheck: false }))
  await vi.waitFor(() => expect([form.name, form.locked]).toEqual([name, true]))
})

it('shows no second face check when what follows the first one has failed, and none while it runs', async () => {
  const identifyReal = vi.fn(() => ({ dm_error: 0 }))
  const services = fakeServices({ KADU_GET_DETAIL_BY_CERT_NO: free })
  host.answer({ ...services, 'kadu.identify.bridge': { identifyReal } })
  // Replaced when onVerified is called. That happens in the same step that locks the form, so
  // waiting for the lock is enough before calling it.
  let finish = () => {}
  const onVerified = () => new Promise<void>(resolve => (finish = resolve))
  const form = startState(new RealNameFormState(fakePage(), { uid: 1001, onVerified }))
  Object.assign(form, { name, idNumber })
  const first = form.submit()
  await vi.waitFor(() => expect(form.locked).toBe(true))
  await form.submit()
  expect(identifyReal).toHaveBeenCalledTimes(1)
  finish()
  await first
  // Not awaited: its onVerified returns a new promise that nobody resolves.
  void form.submit()
  await vi.waitFor(() => expect(identifyReal).toHaveBeenCalledTimes(2))
  expect(identifyReal).toHaveBeenLastCalledWith({ uid: 1001, name, cardId: idNumber, isOnlyCheck: true })
})

/**
 * Noon, so that an hour of clock change between the two dates cannot alter the count of whole
 * days.
 */
const now = new Date(2026, 0, 1, 12).getTime()
const bornBefore = (days: number) => {
  const born = new Date(2026, 0, 1 - days)
  const date = [born.getFullYear(), born.getMonth() + 1, born.getDate()].map(part =>
    `${part}`.padStart(2, '0'),
  )
  return `110101${date.join('')}0018`
}

// A year counts as 365 days, so 18 years are 6570: 6569 gives 17.99 and is refused. A number with
// 15 digits or without a readable date has the age NaN, which is not below 18, and passes.
it.each([
  ['', idNumber, '请输入您的姓名'],
  [name, '', '请输入您的身份证号'],
  [name, '11010119900101001', '请输入正确的身份证号'],
  [name, '110101900101001', ''],
  [name, bornBefore(6569), '未成年认证失败~'],
  [name, bornBefore(6570), ''],
  [name, '110101XXXXXXXX0018', ''],
])('objects to %s %s: %s', (who, number, objection) => expect(objectionTo(who, number, now)).toBe(objection))

// Full-width digits become plain ones, spaces go, and a small x is raised. The second text has 21
// digits and is cut after 18.
it.each([
  ['110101 19900101 001x', '11010119900101001X'],
  ['１１０１０１199001010018999', idNumber],
])('takes the number in %j', (text, number) => expect(idNumberIn(text)).toBe(number))
