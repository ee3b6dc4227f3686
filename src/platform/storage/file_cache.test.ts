// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { fakeNetwork } from '../../testing/fake_network'
import { pause } from '../deferred'
import { MOST } from '../limits'
import { CachedBytesLoader } from './file_cache'
import type { CacheFiles, CacheObject } from './file_cache_index'

const DAY = 86_400_000
const settle = () => vi.advanceTimersByTimeAsync(1000)

/** A device that keeps its files in memory. */
class FakeFiles implements CacheFiles {
  rows = new Map<string, Omit<CacheObject, '_id'>>()
  contents = new Map<string, Blob>()
  inUse = false

  async open() {
    const sizeOf = (path: string) => this.contents.get(path)?.size ?? 0
    const rows = [...this.rows.values()].map((row, _id) => ({ _id, ...row, size: sizeOf(row.relativePath) }))
    return this.inUse ? null : rows
  }
  async write(_store: string, object: Omit<CacheObject, '_id'>, file: Blob) {
    await pause(1)
    this.rows.set(object.url, object)
    this.contents.set(object.relativePath, file)
  }
  async read(_store: string, relativePath: string) {
    const file = this.contents.get(relativePath)
    if (!file) throw new Error('No such file')
    return file
  }
  async touch(_store: string, change: Pick<CacheObject, 'url' | 'eTag' | 'validTill' | 'touched'>) {
    const row = this.rows.get(change.url)
    if (row) Object.assign(row, { validTill: change.validTill, touched: change.touched, eTag: change.eTag })
  }
  async remove(_store: string, urls: string[]) {
    for (const url of urls) this.rows.delete(url)
  }
}

let files: FakeFiles
/** What the network has, and what it was asked. */
let version = 'v1'
let asked: string[] = []

const open = async () => {
  const store = new CachedBytesLoader('effect/svga', files)
  await settle()
  return store
}
const textOf = async (store: CachedBytesLoader, url: string) =>
  new TextDecoder().decode(await store.fileBytes(url))

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  files = new FakeFiles()
  version = 'v1'
  asked = []
  fakeNetwork(async (url, { headers: asking }) => {
    const known = asking.get('If-None-Match')
    asked.push(known ? `${url} ${known}` : url)
    if (url.endsWith('gone')) return new Response(null, { status: 404 })
    const headers = { ETag: version, 'Cache-Control': 'max-age=3600' }
    if (known === version) return new Response(null, { status: 304, headers })
    return new Response(`${version} of ${url}`, { headers })
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

describe('a store of files', () => {
  it('loads a file once, also for several at a time and after a restart', async () => {
    const store = await open()
    await Promise.all([store.file('https://a/1'), store.file('https://a/1')])
    await settle()
    expect(await textOf(await open(), 'https://a/1')).toBe('v1 of https://a/1')
    expect(asked).toEqual(['https://a/1'])
    store.forget('https://a/1')
    await store.file('https://a/1')
    expect(asked).toHaveLength(2)
  })

  it('hands out what is out of date once more, and asks for a change behind it', async () => {
    const store = await open()
    await store.file('https://a/1')
    vi.advanceTimersByTime(2 * 3600_000)
    expect(await textOf(store, 'https://a/1')).toBe('v1 of https://a/1')
    await settle()
    expect(await textOf(store, 'https://a/1')).toBe('v1 of https://a/1')
    expect(asked).toEqual(['https://a/1', 'https://a/1 v1'])

    version = 'v2'
    vi.advanceTimersByTime(2 * 3600_000)
    await store.file('https://a/1')
    await settle()
    expect(await textOf(store, 'https://a/1')).toBe('v2 of https://a/1')
  })

  it('keeps the 200 that were used last, and none for more than 30 days', async () => {
    const store = await open()
    for (let file = 0; file < 201; file++) {
      vi.advanceTimersByTime(10)
      if (file === 200) await store.file('https://a/0')
      await store.file(`https://a/${file}`)
    }
    await settle()
    expect(files.rows.size).toBe(200)
    expect([files.rows.has('https://a/0'), files.rows.has('https://a/1')]).toEqual([true, false])
    vi.advanceTimersByTime(31 * DAY)
    await open()
    expect(files.rows.size).toBe(0)
  })

  it('keeps no more than a phone has room for', async () => {
    Object.assign(MOST, { stored: 80 })
    const store = await open()
    for (const name of ['a', 'b', 'c', 'd', 'e']) {
      vi.advanceTimersByTime(10)
      await store.file(`https://a/${name}`)
    }
    await settle()
    const kept = ['https://a/b', 'https://a/c', 'https://a/d', 'https://a/e']
    expect([...files.rows.keys()]).toEqual(kept)
    Object.assign(MOST, { stored: 40 })
    await open()
    await settle()
    expect([...files.rows.keys()]).toEqual(kept.slice(2))
    Object.assign(MOST, { stored: 64_000_000 })
  })

  it('forgets also what is still written, and loads what is broken again and again no third time', async () => {
    const store = await open()
    for (let time = 1; time <= 2; time++) {
      await store.file('https://a/bad')
      store.forget('https://a/bad')
      await settle()
      expect([asked.length, files.rows.size]).toEqual([time, 0])
    }
    await expect(store.file('https://a/bad')).rejects.toThrow('broken')
    expect(asked).toHaveLength(2)
  })

  it.each([
    ['says so', { 'Content-Length': '16000001' }, 1],
    ['does not say so', undefined, 17],
  ])('ends the download of too large a file that %s, and begins no other', async (name, headers, parts) => {
    let sent = 0
    const cancel = vi.fn()
    const fetch = vi.fn(async () => {
      const pull = (file: ReadableStreamDefaultController) => {
        sent++
        file.enqueue(new Uint8Array(1_000_000))
      }
      return new Response(new ReadableStream({ pull, cancel }, { highWaterMark: 0 }), { headers })
    })
    fakeNetwork(fetch)
    const store = await open()
    for (let time = 1; time <= 2; time++)
      await expect(store.file(`https://a/${name}`)).rejects.toThrow('too many bytes')
    expect(fetch).toHaveBeenCalledOnce()
    expect(cancel).toHaveBeenCalledOnce()
    expect(sent).toBeLessThanOrEqual(parts + 1)
  })

  it('works in memory while another tab holds the files, and loads a lost file anew', async () => {
    files.inUse = true
    const second = await open()
    await second.file('https://a/1')
    await second.file('https://a/1')
    expect([asked.length, files.rows.size]).toEqual([1, 0])

    files.inUse = false
    const store = await open()
    await store.file('https://a/2')
    await settle()
    files.contents.clear()
    expect(await textOf(store, 'https://a/2')).toBe('v1 of https://a/2')
    await expect(store.file('https://a/gone')).rejects.toThrow('404')
  })
})
