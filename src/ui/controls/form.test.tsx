// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it } from 'vitest'
import { Form } from './form'

it('puts the keyboard away for a tap beside the field, and for Enter where nothing is handed in', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  await act(async () =>
    root.render(
      <Form>
        <input />
      </Form>,
    ),
  )
  const form = document.querySelector('form') as HTMLFormElement
  const field = document.querySelector('input') as HTMLInputElement
  const hasKeyboardAfter = (what: () => void) => {
    field.focus()
    act(what)
    return document.activeElement === field
  }
  expect([() => field.click(), () => form.click(), () => form.requestSubmit()].map(hasKeyboardAfter)).toEqual(
    [true, false, false],
  )
  await act(async () => root.unmount())
})
