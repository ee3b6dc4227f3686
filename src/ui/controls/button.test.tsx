// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it, vi } from 'vitest'
import { Button, type ButtonProps } from './button'

it.each<[string, Partial<ButtonProps>, number]>([
  ['is tapped', {}, 1],
  ['takes no tap while it is busy', { busy: true }, 0],
  ['takes no tap while it is disabled', { disabled: true }, 0],
  ['may still say what is missing before it is ready', { ready: false }, 1],
])('%s', async (_, props, times) => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const place = document.body.appendChild(document.createElement('div'))
  const root = createRoot(place)
  const tapped = vi.fn()
  const handedIn = vi.fn((event: { preventDefault(): void }) => event.preventDefault())
  await act(async () =>
    root.render(
      <form onSubmit={handedIn}>
        <Button submits onTap={tapped} {...props}>
          保存
        </Button>
      </form>,
    ),
  )
  await act(async () => place.querySelector('button')?.click())
  expect([tapped.mock.calls.length, handedIn.mock.calls.length]).toEqual([times, times])
  await act(async () => root.unmount())
})
