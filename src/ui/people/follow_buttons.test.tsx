// @vitest-environment jsdom
import { act } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { Relations } from '../../net/people/relations'
import { deferred } from '../../platform/deferred'
import { usersOwn } from '../../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { FollowAndRemindState } from './follow_and_remind_view'
import { FollowButtonState } from './follow_button'
import { FollowToggleButton } from './follow_toggle_button'

let host: FakeHost

beforeEach(() => {
  // The toggle compares Date.now() with the time of the last tap. On the faked clock, taps fall on
  // the same moment until a test advances it.
  vi.useFakeTimers()
  resetApp()
  host = fakeHost()
})
afterEach(() => {
  vi.useRealTimers()
})

describe('the toggle', () => {
  let root: Root
  // Not part of the document: React listens at the root container, so a click inside it is heard
  // all the same.
  const place = document.createElement('div')
  const tap = () => act(async () => place.querySelector('button')?.click())
  // Plays a service that takes the choice. It writes the relation to user 7 before it gives true,
  // so the text still fits when the toggle drops its own choice afterwards.
  const know = async (followed: boolean) => {
    usersOwn(Relations).change(7, followed)
    return true
  }
  const render = (onToggle: (follow: boolean) => Promise<boolean>) =>
    act(async () => root.render(<FollowToggleButton uid={7} onToggle={onToggle} />))

  beforeEach(() => {
    Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
    root = createRoot(place)
  })
  afterEach(() => act(async () => root.unmount()))

  it('changes with the tap, and back when the request fails', async () => {
    const reply = deferred<boolean>()
    const onToggle = vi.fn(() => reply.promise)
    await render(onToggle)
    await tap()
    await tap()
    // The second tap comes 0 ms after the first, less than 400, and is dropped. The text rests on
    // the choice alone here: no reply has come and no relation was written.
    expect(onToggle.mock.calls).toEqual([[true]])
    expect(place.textContent).toBe('已关注')
    await act(async () => reply.resolve(false))
    expect(place.textContent).toBe('关注')
  })

  it('follows once for a double tap, and shows what was changed anywhere', async () => {
    const onToggle = vi.fn(know)
    await render(onToggle)
    await tap()
    await tap()
    expect(onToggle.mock.calls).toEqual([[true]])
    // At exactly 400 ms a tap counts again, as the toggle drops those with less than 400 between
    // them.
    await act(() => vi.advanceTimersByTimeAsync(400))
    await tap()
    expect(onToggle.mock.calls).toEqual([[true], [false]])
    await act(() => know(true))
    expect(place.textContent).toBe('已关注')
  })

  it.each([true, false])('sends the last choice after the one before it, taken: %s', async taken => {
    const late = deferred<boolean>()
    const onToggle = vi.fn(know).mockReturnValueOnce(late.promise)
    await render(onToggle)
    for (const text of ['已关注', '关注', '已关注', '关注']) {
      await tap()
      expect(place.textContent).toBe(text)
      await act(() => vi.advanceTimersByTimeAsync(400))
    }
    // The first request is still open, so the three later taps have changed the choice and sent
    // nothing. Once it ends, the toggle compares the true it sent with the latest choice, false,
    // and sends that, whatever the first reply was.
    expect(onToggle.mock.calls).toEqual([[true]])
    await act(async () => late.resolve(taken))
    expect([onToggle.mock.calls, place.textContent]).toEqual([[[true], [false]], '关注'])
  })
})

describe('beside the host', () => {
  it.each([
    ['befollow', true],
    ['null', true],
    ['following', false],
    ['mutual', false],
    ['of a refusal', true],
  ])('for the relation "%s": %s', async (relation, shown) => {
    // A refusal tells no relation, so the button has to come by the state's note of the refusal
    // instead of by a relation known as not following.
    const dm_error = relation === 'of a refusal' ? 5 : 0
    host.answer(fakeServices({ USER_RELATION_RELATION: { dm_error, relation } }))
    const button = startState(new FollowButtonState(fakePage(), 7, async () => true))
    await vi.advanceTimersByTimeAsync(0)
    expect(button.showFollow).toBe(shown)
    // A change for another user must leave the button as it is; the one for the host, 7, hides it.
    usersOwn(Relations).change(8, true)
    await vi.advanceTimersByTimeAsync(0)
    expect(button.showFollow).toBe(shown)
    usersOwn(Relations).change(7, true)
    await vi.advanceTimersByTimeAsync(0)
    expect(button.showFollow).toBe(false)
    button.end()
  })

  it('comes once the network is back', async () => {
    const button = startState(new FollowButtonState(fakePage(), 7, async () => true))
    await vi.advanceTimersByTimeAsync(0)
    host.answer(fakeServices({ USER_RELATION_RELATION: { dm_error: 0, relation: 'null' } }))
    // The first question got no answer and is still being repeated. Until one is heard, the
    // relation is unknown and nothing counts as refused, so the button stays away.
    expect(button.showFollow).toBe(false)
    await vi.advanceTimersByTimeAsync(5000)
    expect(button.showFollow).toBe(true)
    button.end()
  })

  it('asks nothing for a host without an id', async () => {
    const button = startState(new FollowButtonState(fakePage(), 0, async () => true))
    expect([button.showFollow, host.calls]).toEqual([false, []])
    button.end()
  })
})

it('sends the last choice of the reminder, and leaves after three seconds', async () => {
  const late = () => new Promise(resolve => setTimeout(() => resolve({ dm_error: 0 }), 1000))
  host.answer(fakeServices({ USER_NOTIFY_BLOCK: late, USER_NOTIFY_UNBLOCK: late }))
  const notice = startState(new FollowAndRemindState(fakePage(), { id: 7, nick: '小鹿' }, 1001))
  const close = vi.spyOn(notice.context.route, 'close')
  for (const on of [false, true, false, true]) notice.reminder.change(on)
  await vi.advanceTimersByTimeAsync(2999)
  const sent = host.argsOf('ntHttpPost').map(args => args as { key: string; params: unknown })
  // With 1000 ms for an answer, the first choice is still under way when the other three are made.
  // Of those just the last goes out, so four changes make two requests.
  expect(sent.map(({ key }) => key)).toEqual(['USER_NOTIFY_BLOCK', 'USER_NOTIFY_UNBLOCK'])
  expect(sent[0]?.params).toEqual({ id: '7' })
  expect(close).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(close).toHaveBeenCalled()
  notice.end()
})
