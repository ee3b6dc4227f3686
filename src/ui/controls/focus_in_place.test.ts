// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { takeKeyboard } from './focus_in_place'

afterEach(() => vi.useRealTimers())

it.each([
  ['an iPhone raises the keyboard by its host', 'ios', true, 1],
  ['not once the field has lost the focus', 'ios', false, 0],
  ['an Android phone raises it by itself', 'android', true, 0],
] as const)('%s', async (_, platform, stays, times) => {
  vi.useFakeTimers()
  const host = fakeHost({}, { platform })
  const field = document.body.appendChild(document.createElement('input'))
  takeKeyboard(field)
  expect(document.activeElement).toBe(field)
  if (!stays) field.blur()
  await vi.advanceTimersByTimeAsync(1000)
  expect(host.argsOf('showKeyboard')).toHaveLength(times)
})
