import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PageContext } from '../../platform/pages/page_state'
import { dialogRoute } from '../../platform/pages/route'
import { fakePage, startState } from '../../testing/fake_page'
import { type ConfirmDialogOptions, ConfirmDialogState, showConfirmDialog } from './confirm_dialog'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function openDialog(options: ConfirmDialogOptions, { navigator } = fakePage()) {
  const route = navigator.push(dialogRoute({ build: () => null }))
  return startState(new ConfirmDialogState(new PageContext(navigator, route), options))
}

const RED = '#ff464f'
const GREY = '#a9a9a9'

test.each<[ConfirmDialogOptions, [string, string][]]>([
  [
    {},
    [
      ['取消', GREY],
      ['确认', RED],
    ],
  ],
  [{ buttonTexts: ['确定'] }, [['确定', RED]]],
  [
    { buttonTexts: ['甲', '', '丙'], buttonColors: ['blue'] },
    [
      ['甲', 'blue'],
      ['确认', RED],
    ],
  ],
  [{ countdown: 3 }, [['确认 (3)', RED]]],
])('%j gives its buttons', (options, buttons) => {
  expect(openDialog(options).buttons.map(({ text, color }) => [text, color])).toEqual(buttons)
})

test('A choice is told once, and closes this dialog only', () => {
  const [onCancel, page] = [vi.fn(), fakePage()]
  const dialog = openDialog({ onCancel, onConfirm: () => showConfirmDialog(page, '还有一个') }, page)
  const { navigator, route } = dialog.context
  for (const button of [...dialog.buttons].reverse()) dialog.choose(button)
  expect(route.alive).toBe(false)
  expect(onCancel).not.toHaveBeenCalled()
  expect(navigator.stack).toHaveLength(2)
})

test('A countdown closes the dialog without an answer', () => {
  const onConfirm = vi.fn()
  const dialog = openDialog({ countdown: 2, onConfirm })
  vi.advanceTimersByTime(1000)
  expect(dialog.buttons.map(button => button.text)).toEqual(['确认 (1)'])
  vi.advanceTimersByTime(1000)
  expect(dialog.context.mounted).toBe(false)
  expect(onConfirm).not.toHaveBeenCalled()
})
