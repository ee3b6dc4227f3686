import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { ServiceReply } from '../../net/service_reply'
import { deferred } from '../../platform/deferred'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { codeDigits, phoneDigits, type SmsFormSettings, SmsFormState } from './sms_form_state'

type Sent = ServiceReply<{ sms_id: string | null }>

const accepted: Sent = { accepted: true, record: { sms_id: 's1' } }
const refused: Sent = { accepted: false, answered: true, code: 7, message: '', text: '请求太频繁' }
const unanswered: Sent = { ...refused, answered: false }

class Form extends SmsFormState {
  sendCode = vi.fn(async () => accepted)
  checked = vi.fn(async (_id: string | null): Promise<Sent> => refused)
  submit = this.handIn(({ id }) => ({ about: 'x', send: () => this.checked(id) }))
}

let form: Form

function open(settings: Partial<SmsFormSettings> = {}): Form {
  form = startState(
    new Form(fakePage(), {
      fitsPhone: phone => phone.length === 11,
      fitsForm: (phone, code) => phone.length === 11 && code.length === 6,
      idleLabel: '发验证码',
      countingLabel: String,
      seconds: 60,
      countsFromTap: true,
      ...settings,
    }),
  )
  return form
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  vi.stubGlobal('navigator', { onLine: true })
})
afterEach(() => {
  form?.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('the code button', () => {
  it('follows the number, and is left alone while it counts', async () => {
    open().phone = '1380013800'
    expect(form.canRequestCode).toBe(false)
    await form.requestCode()
    expect(form.sendCode).not.toHaveBeenCalled()
    form.phone = '13800138000'
    expect(form.canRequestCode).toBe(true)
    await form.requestCode()
    expect(form.codeButtonLabel).toBe('60')
    form.phone = '138'
    vi.advanceTimersByTime(59_000)
    expect(form.codeButtonLabel).toBe('1')
    vi.advanceTimersByTime(1000)
    expect(form.codeButtonLabel).toBe('发验证码')
    expect(form.canRequestCode).toBe(false)
    form.phone = '13800138000'
    expect(form.canRequestCode).toBe(true)
  })

  it('sends once for two quick taps, with one countdown', async () => {
    open().phone = '13800138000'
    await Promise.all([form.requestCode(), form.requestCode()])
    expect(form.sendCode).toHaveBeenCalledTimes(1)
    vi.advanceTimersByTime(2000)
    expect(form.secondsLeft).toBe(58)
  })

  it('does nothing without a network', async () => {
    vi.stubGlobal('navigator', { onLine: false })
    open().phone = '13800138000'
    await form.requestCode()
    expect(form.sendCode).not.toHaveBeenCalled()
    expect(form.canRequestCode).toBe(true)
  })

  it('counts the time that the app spent in the background', async () => {
    open().phone = '13800138000'
    await form.requestCode()
    vi.setSystemTime(Date.now() + 30_000)
    vi.advanceTimersByTime(1000)
    expect(form.secondsLeft).toBe(29)
  })

  it.each([
    ['a sent code', accepted, true],
    ['a refusal', refused, false],
    ['no answer', unanswered, false],
  ])('after %s counts, or can be asked again at once', async (_, reply, counts) => {
    for (const countsFromTap of [true, false]) {
      open({ countsFromTap, boundPhone: '13800138000' })
      const answer = deferred<Sent>()
      form.sendCode.mockReturnValue(answer.promise)
      const request = form.requestCode()
      await vi.advanceTimersByTimeAsync(0)
      expect(form.secondsLeft).toBe(countsFromTap ? 60 : 0)
      expect(form.canRequestCode).toBe(false)
      answer.resolve(reply)
      await request
      expect(form.secondsLeft).toBe(counts ? 60 : 0)
      expect(form.canRequestCode).toBe(!counts)
      form.end()
      resetApp()
    }
  })

  it('goes on for whoever comes back, whose code is still good', async () => {
    const answer = deferred<Sent>()
    open({ countsFromTap: false }).phone = '13800138000'
    form.sendCode.mockReturnValue(answer.promise)
    const request = form.requestCode()
    await vi.advanceTimersByTimeAsync(0)
    form.end()
    open({ countsFromTap: false }).phone = '13800138000'
    expect([form.secondsLeft, form.canRequestCode, form.isSending]).toEqual([0, false, true])
    await form.requestCode()
    expect(form.sendCode).not.toHaveBeenCalled()
    // It comes when the user has already come back.
    answer.resolve(accepted)
    await request
    expect(form.secondsLeft).toBe(60)
    form.end()
    vi.setSystemTime(Date.now() + 20_000)
    open().phone = '13900139000'
    expect(form.secondsLeft).toBe(0)
    form.phone = '13800138000'
    expect(form.secondsLeft).toBe(40)
    form.code = '123456'
    await form.submit()
    expect(form.checked).toHaveBeenCalledWith('s1')
    expect([shownToast(form.context), form.submit.busy]).toEqual(['请求太频繁', false])
    form.end()
    logInAs()
    open().phone = '13800138000'
    expect(form.secondsLeft).toBe(0)
  })

  it.each([false, true])(
    'forgets the countdown of a code that has passed, unless it counts on: %s',
    async countsOn => {
      open({ countsOn, boundPhone: '13800138000' })
      await form.requestCode()
      form.code = '123456'
      form.checked.mockResolvedValue(accepted)
      await form.submit()
      const left = countsOn ? 60 : 0
      expect(form.secondsLeft).toBe(left)
      form.end()
      open({ countsOn, boundPhone: '13800138000' })
      expect(form.secondsLeft).toBe(left)
    },
  )

  it('lets a code that came before its answer wait for it', async () => {
    const answer = deferred<Sent>()
    open({ boundPhone: '13800138000' }).sendCode.mockReturnValue(answer.promise)
    const request = form.requestCode()
    await vi.advanceTimersByTimeAsync(0)
    form.code = '123456'
    const submit = form.submit()
    await vi.advanceTimersByTimeAsync(3000)
    expect([form.checked.mock.calls, form.submit.busy]).toEqual([[], true])
    answer.resolve(accepted)
    await Promise.all([request, submit])
    expect(form.checked.mock.calls).toEqual([['s1']])
  })

  it('stops with its page', async () => {
    open().phone = '13800138000'
    await form.requestCode()
    form.end()
    // The toast has its time.
    vi.advanceTimersByTime(2000)
    expect(vi.getTimerCount()).toBe(0)
  })
})

it.each([
  ['+86 138-0013-8000', '13800138000'],
  ['8613800138000', '13800138000'],
  ['138001380009', '13800138000'],
  ['138x', '138'],
  ['１３８', '138'],
])('takes the number in %j', (text, digits) => expect(phoneDigits(text)).toBe(digits))

it.each([
  ['【星澜直播】验证码 123456，5 分钟内有效', '123456'],
  ['123 456', '123456'],
  ['1234567', '123456'],
  ['12a', '12'],
])('takes the code in %j', (text, digits) => expect(codeDigits(text)).toBe(digits))
