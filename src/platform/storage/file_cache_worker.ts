import sqlite3InitModule, { type Database, type SAHPoolUtil } from '@sqlite.org/sqlite-wasm'
import { pause } from '../deferred'
import type { CachedFile, CacheObject, CacheRequest } from './file_cache_index'

type Request = CacheRequest & { id: number }

const TABLE = `CREATE TABLE IF NOT EXISTS cacheObject (
  _id INTEGER PRIMARY KEY, url TEXT UNIQUE, relativePath TEXT, eTag TEXT, validTill INTEGER, touched INTEGER)`

/** A page that was reloaded lets go of the files a moment after the new one has started. */
const ATTEMPTS = 3
const PAUSE = 700

let pool: Promise<SAHPoolUtil | null> | null = null
const stores = new Map<string, { index: Database; folder: FileSystemDirectoryHandle }>()

/** Null when another tab holds the files. */
async function openPool(): Promise<SAHPoolUtil | null> {
  const sqlite3 = await sqlite3InitModule()
  for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
    try {
      return await sqlite3.installOpfsSAHPoolVfs({
        // A name that has failed stays failed.
        name: `file-cache-${attempt}`,
        directory: '.file-cache',
        initialCapacity: 12,
        preserveOnInitFailure: true,
      })
    } catch {
      if (attempt < ATTEMPTS) await pause(PAUSE)
    }
  }
  return null
}

/** The folder of a store, such as "effect/svga": its names are the app's own. */
async function openFolder(store: string): Promise<FileSystemDirectoryHandle> {
  let folder = await navigator.storage.getDirectory()
  for (const name of ['files', ...store.split('/')])
    folder = await folder.getDirectoryHandle(name, { create: true })
  return folder
}

function openIndex(files: SAHPoolUtil, path: string): { index: Database; rows: CacheObject[] } {
  const index = new files.OpfsSAHPoolDb(path)
  try {
    index.exec(TABLE)
    const rows = index.exec('SELECT * FROM cacheObject', { rowMode: 'object', returnValue: 'resultRows' })
    return { index, rows: rows as unknown as CacheObject[] }
  } catch (error) {
    index.close()
    throw error
  }
}

/** A damaged index begins anew, and so do its files. */
function openSoundIndex(files: SAHPoolUtil, path: string): ReturnType<typeof openIndex> {
  try {
    return openIndex(files, path)
  } catch {
    files.unlink(path)
    return openIndex(files, path)
  }
}

async function open(store: string): Promise<CachedFile[] | null> {
  pool ??= openPool()
  const files = await pool
  if (!files) return null
  const { index, rows } = openSoundIndex(files, `/${store}.db`)
  const folder = await openFolder(store)
  stores.set(store, { index, folder })
  const sizes = await sizesOf(folder, new Set(rows.map(row => row.relativePath)))
  return rows.map(row => ({ ...row, size: sizes.get(row.relativePath) ?? 0 }))
}

/** Removes the files whose row was never written, because the app ended before. */
async function sizesOf(folder: FileSystemDirectoryHandle, known: Set<string>): Promise<Map<string, number>> {
  const sizes = new Map<string, number>()
  for await (const [name, entry] of folder.entries()) {
    if (entry.kind !== 'file') continue
    const file = await folder.getFileHandle(name)
    if (known.has(name)) sizes.set(name, (await file.getFile()).size)
    else await folder.removeEntry(name).catch(() => {})
  }
  return sizes
}

function storeOf(name: string) {
  const store = stores.get(name)
  if (!store) throw new Error('The store is not open')
  return store
}

async function write({ store, object, file }: CacheRequest & { ask: 'write' }): Promise<void> {
  const { index, folder } = storeOf(store)
  const handle = await folder.getFileHandle(object.relativePath, { create: true })
  const access = await handle.createSyncAccessHandle()
  try {
    access.write(new Uint8Array(await file.arrayBuffer()))
    access.flush()
  } finally {
    access.close()
  }
  const { url, relativePath, eTag, validTill, touched } = object
  const before = index.selectValue('SELECT relativePath FROM cacheObject WHERE url = ?', [url])
  index.exec(
    'REPLACE INTO cacheObject (url, relativePath, eTag, validTill, touched) VALUES (?, ?, ?, ?, ?)',
    { bind: [url, relativePath, eTag, validTill, touched] },
  )
  if (typeof before === 'string') await folder.removeEntry(before).catch(() => {})
}

async function remove({ store, urls }: CacheRequest & { ask: 'remove' }): Promise<void> {
  const { index, folder } = storeOf(store)
  for (const url of urls) {
    const path = index.selectValue('SELECT relativePath FROM cacheObject WHERE url = ?', [url])
    index.exec('DELETE FROM cacheObject WHERE url = ?', { bind: [url] })
    if (typeof path === 'string') await folder.removeEntry(path).catch(() => {})
  }
}

async function answer(request: CacheRequest): Promise<unknown> {
  if (request.ask === 'open') return open(request.store)
  if (request.ask === 'write') return write(request)
  if (request.ask === 'remove') return remove(request)
  const { index, folder } = storeOf(request.store)
  if (request.ask === 'read') return (await folder.getFileHandle(request.relativePath)).getFile()
  const { eTag, validTill, touched, url } = request
  index.exec('UPDATE cacheObject SET eTag = ?, validTill = ?, touched = ? WHERE url = ?', {
    bind: [eTag, validTill, touched, url],
  })
}

self.onmessage = async ({ data }: MessageEvent<Request>) => {
  try {
    self.postMessage({ id: data.id, value: await answer(data) })
  } catch (error) {
    self.postMessage({ id: data.id, error: String(error) })
  }
}
