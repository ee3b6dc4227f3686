import { fetchFile } from '../asset'
import { reportUncaught } from '../guarded_zone'
import { MOST } from '../limits'
import { type CachedFile, type CacheFiles, WorkerCacheFiles } from './file_cache_index'

const MAX_OBJECTS = 200
const DAY = 86_400_000
/** A file that nobody has asked for in this time goes. */
const STALE_AFTER = 30 * DAY
/** How long a file counts as fresh when its server does not say. */
const FRESH_FOR = 7 * DAY

interface Entry extends Omit<CachedFile, '_id'> {
  /** Kept as long as the file is not on the device. */
  file: Blob | null
}

/**
 * Files from the network, kept between starts: at most 200 a store, and 64 MB, each for 30 days after its last use. What
 * is out of date is handed out once more and loaded anew behind it. Nobody waits for the index: until it is open, and for
 * as long as another tab holds it, files are kept in memory.
 */
export class CachedBytesLoader {
  static #stores = new Map<string, CachedBytesLoader>()
  static #files: CacheFiles = new WorkerCacheFiles()

  /** The one store of this name. Names are the app's own, such as "effect/svga". */
  static forKey(key: string): CachedBytesLoader {
    const store = CachedBytesLoader.#stores.get(key) ?? new CachedBytesLoader(key, CachedBytesLoader.#files)
    CachedBytesLoader.#stores.set(key, store)
    return store
  }

  #entries = new Map<string, Entry>()
  #downloads = new Map<string, Promise<Blob>>()
  /** How often these turned out to be broken. */
  #broken = new Map<string, number>()
  #isOpen = false
  /** One after the other: a file may be forgotten while it is still written. */
  #saving: Promise<unknown> = Promise.resolve()

  constructor(
    readonly key: string,
    readonly files: CacheFiles,
  ) {
    this.#open().catch(() => {})
  }

  /** Fails when the file is not there yet and cannot be loaded. */
  async file(url: string): Promise<Blob> {
    const entry = this.#entries.get(url)
    const kept = entry && (await this.#read(entry))
    if (!entry || !kept) return this.#download(url)
    entry.touched = Date.now()
    if (entry.validTill < entry.touched) this.#download(url).catch(() => {})
    else this.#save(() => this.files.touch(this.key, entry))
    return kept
  }

  async fileBytes(url: string): Promise<Uint8Array> {
    return new Uint8Array(await (await this.file(url)).arrayBuffer())
  }

  /** For a file that turned out to be broken: whoever asks next gets it anew, but not a third time before the next start. */
  forget(url: string): void {
    if (!this.#entries.delete(url)) return
    this.#broken.set(url, (this.#broken.get(url) ?? 0) + 1)
    this.#save(() => this.files.remove(this.key, [url]))
  }

  async #open(): Promise<void> {
    const rows = await this.files.open(this.key)
    if (!rows) return
    this.#isOpen = true
    const early = [...this.#entries.values()]
    for (const { _id, ...row } of rows) {
      if (!this.#entries.has(row.url)) this.#entries.set(row.url, { ...row, file: null })
    }
    for (const entry of early) this.#write(entry)
    this.#tidy()
  }

  async #read(entry: Entry): Promise<Blob | null> {
    return entry.file ?? (await this.files.read(this.key, entry.relativePath).catch(() => null))
  }

  /** One download for all who ask for the same address. */
  #download(url: string): Promise<Blob> {
    const running = this.#downloads.get(url)
    if (running) return running
    const download = this.#load(url).finally(() => this.#downloads.delete(url))
    this.#downloads.set(url, download)
    return download
  }

  async #load(url: string): Promise<Blob> {
    if ((this.#broken.get(url) ?? 0) > 1) throw new Error('It was broken twice')
    const known = this.#entries.get(url)
    const kept = known?.eTag ? await this.#read(known) : null
    const headers = known?.eTag && kept ? { 'If-None-Match': known.eTag } : undefined
    const response = await fetchFile(url, headers)
    const touched = Date.now()
    const validTill = touched + freshFor(response)
    const eTag = response.headers.get('ETag')
    if (known && kept && response.status === 304) {
      Object.assign(known, { validTill, touched })
      this.#save(() => this.files.touch(this.key, known))
      return kept
    }
    const file = await response.blob()
    const entry: Entry = { url, relativePath: newName(), eTag, validTill, touched, size: file.size, file }
    this.#entries.set(url, entry)
    this.#write(entry)
    this.#tidy()
    return file
  }

  #write(entry: Entry): void {
    const { file, size, ...object } = entry
    if (!file) return
    this.#save(async () => {
      await this.files.write(this.key, object, file)
      entry.file = null
    })
  }

  /** Forgets what nobody has asked for lately, and the oldest of too many or too much. */
  #tidy(): void {
    const newest = [...this.#entries.values()].sort((a, b) => b.touched - a.touched)
    let stored = 0
    const gone = newest.filter(({ size, touched }, place) => {
      stored += size
      return place >= MAX_OBJECTS || stored > MOST.stored || touched < Date.now() - STALE_AFTER
    })
    if (gone.length === 0) return
    const urls = gone.map(entry => entry.url)
    for (const url of urls) this.#entries.delete(url)
    this.#save(() => this.files.remove(this.key, urls))
  }

  /** A device that is full, say, costs a download next time and nothing else. */
  #save(work: () => Promise<void>): void {
    if (this.#isOpen) this.#saving = this.#saving.then(work).catch(reportUncaught)
  }
}

/** `randomUUID` is missing on pages without a secure address. */
function newName(): string {
  return `${Date.now()}-${Math.random().toString(36).slice(2)}`
}

function freshFor(response: Response): number {
  const seconds = /max-age=(\d+)/.exec(response.headers.get('Cache-Control') ?? '')?.[1]
  return seconds === undefined ? FRESH_FOR : Number(seconds) * 1000
}
