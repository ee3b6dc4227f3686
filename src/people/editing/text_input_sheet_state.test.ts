import { beforeEach, expect, it, vi } from 'vitest'
import { fakePage, shownToast } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { TextInputSheetState } from './text_input_sheet_state'

beforeEach(resetApp)

const write = (text: string, allowEmpty: boolean) => {
  const onConfirm = vi.fn()
  const options = { hint: '', maxLength: 5, initialText: '', allowEmpty, onConfirm }
  const sheet = new TextInputSheetState(fakePage(), options)
  sheet.text = text
  sheet.confirmInput()
  return { sheet, confirmed: onConfirm.mock.calls.flat() }
}

it.each([
  ['', false, '输入不能为空，请重新编辑~'],
  ['   ', false, '输入不能全部为空格，请重新编辑~'],
  ['   ', true, '输入不能全部为空格，请重新编辑~'],
])('refuses "%s" (empty allowed: %s)', (text, allowEmpty, toast) => {
  const { sheet, confirmed } = write(text, allowEmpty)
  expect([confirmed, shownToast(sheet.context)]).toEqual([[], toast])
})

it.each([
  ['', true, ''],
  [' a ', false, ' a '],
  ['\u3000', false, '\u3000'],
])('hands on "%s" once', (text, allowEmpty, expected) => {
  const { sheet, confirmed } = write(text, allowEmpty)
  expect(confirmed).toEqual([expected])
  expect(shownToast(sheet.context)).toBeUndefined()
})
