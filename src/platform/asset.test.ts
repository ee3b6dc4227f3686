import { afterEach, expect, it, vi } from 'vitest'
import { fakeHost } from '../testing/fake_host'
import { fakeNetwork } from '../testing/fake_network'
import { fetchFile } from './asset'

afterEach(() => vi.unstubAllGlobals())

it('gets a file from the host that no web page may read, also a long one in lines', async () => {
  vi.stubGlobal('document', { baseURI: 'https://app/' })
  fakeNetwork(() => Promise.reject(new TypeError('Failed to fetch')))
  const film = 'film'.repeat(300_000)
  const lines = btoa(film).replace(/.{76}/g, '$&\n')
  const load = ({ url }: { url: string }) => ({ data: url.endsWith('gift.svga') ? lines : undefined })
  fakeHost({ 'lvlive.resources': { load } })
  expect((await (await fetchFile('//files/gift.svga')).text()) === film).toBe(true)
  await expect(fetchFile('https://files/gone.svga')).rejects.toThrow('cannot be loaded')
})

it('reads files of the phone, for which a browser has no status', async () => {
  vi.stubGlobal('document', { baseURI: 'app://client/' })
  fakeNetwork(async () => Response.error())
  expect((await fetchFile('assets/like.svga')).ok).toBe(true)
})
