/*
 * Checks a switch that shows a choice at once while its requests go out one after another. The
 * save function notes each choice and leaves its answer open, so a test decides when and how the
 * service replies.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ServiceFailure, ServiceReply } from '../../net/service_reply'
import { type Deferred, deferred } from '../../platform/deferred'
import type { PageContext } from '../../platform/pages/page_state'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { ReminderSwitch } from './reminder_switch'

let page: PageContext
let sent: boolean[]
/** What the service says of it when it is asked. */
let saved: ServiceReply<boolean>
/**
 * Belongs to the latest save: a further one replaces it, so a reply goes to the request sent last.
 */
let answer: Deferred<ServiceReply<unknown>>
let reminder: ReminderSwitch

const accepted: ServiceReply<unknown> = { accepted: true, record: {} }
const refused: ServiceFailure = {
  accepted: false,
  answered: true,
  code: 1,
  message: '太频繁',
  text: '太频繁',
}

beforeEach(() => {
  vi.useFakeTimers()
  resetApp()
  fakeHost()
  logInAs()
  page = fakePage()
  sent = []
  saved = refused
  reminder = new ReminderSwitch(page, false, {
    about: 'x',
    // Reads the variable when it is called, so a test can still set it after the switch is made.
    load: async () => saved,
    save(on) {
      sent.push(on)
      answer = deferred()
      return answer.promise
    },
  })
})

afterEach(() => void vi.useRealTimers())

const settle = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const reply = async (text: ServiceReply<unknown>) => {
  // Lets the save start first, as it is what creates the answer to resolve.
  await settle()
  answer.resolve(text)
  await settle()
}

it.each([
  ['taken', accepted],
  ['refused', refused],
])('sends one choice at a time, and the latest one last, the first being %s', async (_, first) => {
  for (const on of [true, false, true, false]) reminder.change(on)
  await settle()
  expect([reminder.on, sent]).toEqual([false, [true]])
  await reply(first)
  // The two choices in between are skipped. A refusal of the first is not told, because a newer
  // choice follows it.
  expect(sent).toEqual([true, false])
  await reply(accepted)
  expect([reminder.on, sent, shownToast(page)]).toEqual([false, [true, false], undefined])
})

it('goes back where the service refuses, and tells why', async () => {
  reminder.change(true)
  expect(reminder.on).toBe(true)
  await reply(refused)
  expect([reminder.on, shownToast(page)]).toEqual([false, '太频繁'])
  // With no choice under way any more, what is learned from elsewhere is taken.
  reminder.learn(true)
  expect(reminder.on).toBe(true)
})

it.each([
  ['saved', true, undefined],
  ['not saved', false, '太频繁'],
])('stays where the answer got lost, if it was %s', async (_, on, told) => {
  saved = { accepted: true, record: on }
  reminder.change(true)
  await reply({ ...refused, answered: false })
  // A saved choice is confirmed by the first question; one that is not saved is given up within
  // the 5000 ms.
  await settle(on ? 0 : 5000)
  expect([reminder.on, shownToast(page)]).toEqual([on, told])
})

it('keeps a choice against an answer that was asked for before', () => {
  reminder.change(true)
  reminder.learn(false)
  expect(reminder.on).toBe(true)
})

it('chooses nothing in the name of the next user', async () => {
  reminder.change(true)
  reminder.change(false)
  await settle()
  // The second choice is still waiting for the first answer when the user changes, and must be
  // dropped.
  logInAs(fakeUser({ id: 1002 }))
  await reply(accepted)
  expect(sent).toEqual([true])
})
