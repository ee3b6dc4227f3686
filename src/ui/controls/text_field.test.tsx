// @vitest-environment jsdom
import { act, useState } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { codeDigits, phoneDigits } from './sms_form_state'
import { TextField } from './text_field'

let root: Root
let field: HTMLInputElement
let held: string

beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  root = createRoot(document.body.appendChild(document.createElement('div')))
})
afterEach(() => act(async () => root.unmount()))

function Page({ text, ...rules }: { text: string; maxLength: number; clean?: (text: string) => string }) {
  const [value, setValue] = useState(text)
  held = value
  return <TextField value={value} {...rules} onTyped={setValue} />
}

async function open(text: string, maxLength: number, clean?: (text: string) => string) {
  await act(async () => root.render(<Page text={text} maxLength={maxLength} clean={clean} />))
  field = document.querySelector('input') as HTMLInputElement
}

/** "|" is the cursor. */
const shown = () =>
  `${field.value.slice(0, field.selectionStart ?? 0)}|${field.value.slice(field.selectionStart ?? 0)}`

async function type(text: string, at: number, isComposing = false) {
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set
  setValue?.call(field, field.value.slice(0, at) + text + field.value.slice(at))
  field.setSelectionRange(at + text.length, at + text.length)
  await act(async () => field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing })))
}

it.each([
  ['a full number', '13800001234', 11, phoneDigits, '9', 3, '138|00001234'],
  ['a number with a place left', '1380000123', 11, phoneDigits, '9', 3, '1389|0000123'],
  ['no letters in a number', '138000', 11, phoneDigits, 'x', 3, '138|000'],
  ['a pasted number', '', 11, phoneDigits, '+86 138-0013-8000', 0, '13800138000|'],
  ['a full code', '123456', 6, codeDigits, '9', 6, '123456|'],
  ['a full name, in characters', '一二三🌟五', 5, undefined, '六七', 2, '一二|三🌟五'],
  ['an emoji whole, or not at all', '一二三四', 5, undefined, '👨‍👩‍👧🇨🇳', 2, '一二👨‍👩‍👧|三四'],
  ['what fits of a pasted text', '一二三', 5, undefined, '四五六', 1, '一四五|二三'],
  ['a text that was longer already', '一二三四五六', 5, undefined, '七', 1, '一|二三四五六'],
])('holds %s', async (_, text, maxLength, clean, typed, at, expected) => {
  await open(text, maxLength, clean)
  await type(typed, at)
  expect([shown(), held]).toEqual([expected, expected.replace('|', '')])
})

it('leaves what is being composed alone, and cuts it afterwards', async () => {
  await open('一二三四', 5)
  await type('niha', 2, true)
  expect([shown(), held]).toEqual(['一二niha|三四', '一二n三四'])
  await act(async () => field.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true })))
  expect([shown(), held]).toEqual(['一二n|三四', '一二n三四'])
})
