// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, it } from 'vitest'
import { fakeHost } from '../../testing/fake_host'
import { NetworkImage } from './network_image'

// Renders NetworkImage and drives it with events sent straight to its img, since jsdom loads no
// picture here by itself. React warns about updates inside act unless this flag is set.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true })

async function showPicture() {
  const place = document.createElement('div')
  const root = createRoot(place)
  // Looks the img up anew on each call, because the fallback is another element than the picture
  // it replaces.
  const shown = () => place.querySelector('img')?.getAttribute('src')
  await act(async () => root.render(<NetworkImage url="https://a.example/b.png" unscaled />))
  return { place, root, shown }
}

it('shows the fallback for a broken address, and tries again once the network is back', async () => {
  const { place, root, shown } = await showPicture()
  await act(async () => place.querySelector('img')?.dispatchEvent(new Event('error')))
  expect(shown()).toContain('default_room')
  await act(async () => window.dispatchEvent(new Event('online')))
  expect(shown()).toBe('https://a.example/b.png')
  await act(async () => root.unmount())
})

it.each([
  [3000, 'https://a.example/b.png'],
  [16_000, expect.stringContaining('default_room')],
])('shows no picture that would fill a phone: %i pixels wide and high', async (side, expected) => {
  fakeHost()
  const { place, root, shown } = await showPicture()
  const picture = place.querySelector('img')
  // Unloaded pictures have a natural size of 0, which would pass the limit. 3000 × 3000 is 9
  // million pixels and stays; 16000 × 16000 is 256 million and is treated like a broken address.
  Object.defineProperties(picture, { naturalWidth: { value: side }, naturalHeight: { value: side } })
  await act(async () => picture?.dispatchEvent(new Event('load')))
  expect(shown()).toEqual(expected)
  await act(async () => root.unmount())
})
