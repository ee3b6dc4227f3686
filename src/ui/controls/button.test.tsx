// @vitest-environment jsdom
import { act, type ReactNode, useState } from 'react'
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Button, type ButtonProps } from './button'

function Choice() {
  const [chosen, setChosen] = useState(false)
  // As a browser does it: drawn before the tap is over.
  const choose = () => flushSync(() => setChosen(true))
  return chosen ? <Button submits>下一步</Button> : <Button onTap={choose}>公会</Button>
}

let root: Root
let place: HTMLElement
const handedIn = vi.fn((event: { preventDefault(): void }) => event.preventDefault())

const show = (button: ReactNode) => act(async () => root.render(<form onSubmit={handedIn}>{button}</form>))
const tap = () => act(async () => place.querySelector('button')?.click())

beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  handedIn.mockClear()
  place = document.body.appendChild(document.createElement('div'))
  root = createRoot(place)
})
afterEach(() => act(async () => root.unmount()))

it.each<[string, Partial<ButtonProps>, number]>([
  ['is tapped', {}, 1],
  ['takes no tap while it is busy', { busy: true }, 0],
  ['takes no tap while it is disabled', { disabled: true }, 0],
  ['may still say what is missing before it is ready', { ready: false }, 1],
])('%s', async (_, props, times) => {
  const tapped = vi.fn()
  await show(
    <Button submits onTap={tapped} {...props}>
      保存
    </Button>,
  )
  await tap()
  expect([tapped.mock.calls.length, handedIn.mock.calls.length]).toEqual([times, times])
})

it('does not hand in the form that its tap brings', async () => {
  await show(<Choice />)
  await tap()
  expect(place.textContent).toBe('下一步')
  expect(handedIn).not.toHaveBeenCalled()
})
