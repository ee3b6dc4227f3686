// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it } from 'vitest'
import { NetworkImage } from './network_image'

it('shows the fallback for a broken address, and tries again once the network is back', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })
  const place = document.createElement('div')
  const root = createRoot(place)
  const shown = () => place.querySelector('img')?.getAttribute('src')
  await act(async () => root.render(<NetworkImage url="https://a.example/b.png" unscaled />))
  await act(async () => place.querySelector('img')?.dispatchEvent(new Event('error')))
  expect(shown()).toContain('default_room')
  await act(async () => window.dispatchEvent(new Event('online')))
  expect(shown()).toBe('https://a.example/b.png')
  await act(async () => root.unmount())
})
