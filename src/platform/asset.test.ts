import { afterEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { fetchFile } from './asset'

afterEach(() => vi.unstubAllGlobals())

it('gets a file from the host that no web page may read, and says why there is none', async () => {
  const refused = new TypeError('Failed to fetch')
  vi.stubGlobal('document', { baseURI: 'https://app/' })
  vi.stubGlobal('fetch', () => Promise.reject(refused))
  const files: Record<string, string> = { 'https://files/gift.svga': btoa('film') }
  fakeHost({ 'lvlive.resources': { load: ({ url }: { url: string }) => ({ data: files[url] }) } })
  expect(await (await fetchFile('https://files/gift.svga')).text()).toBe('film')
  await expect(fetchFile('https://files/gone.svga')).rejects.toBe(refused)
})
