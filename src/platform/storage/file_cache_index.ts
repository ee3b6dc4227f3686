import { type Deferred, deferred } from '../deferred'

/** A row of the table `cacheObject`. */
export interface CacheObject {
  _id: number
  url: string
  /** The file's name in its store's folder: made up, never taken from the address. */
  relativePath: string
  eTag: string | null
  /** Milliseconds of the wall clock, as `touched`. */
  validTill: number
  touched: number
}

/** What the worker that holds the files can be asked. Its failures are answers too. */
export type CacheRequest =
  | { ask: 'open'; store: string }
  | { ask: 'write'; store: string; object: Omit<CacheObject, '_id'>; file: Blob }
  | { ask: 'read'; store: string; relativePath: string }
  | { ask: 'touch'; store: string; url: string; eTag: string | null; validTill: number; touched: number }
  | { ask: 'remove'; store: string; urls: string[] }

/** A row with the size of its file, in bytes. */
export type CachedFile = CacheObject & { size: number }

export interface CacheFiles {
  /** All rows of a store; null when another tab holds the files. */
  open(store: string): Promise<CachedFile[] | null>
  /** In place of the file and the row that the address had. */
  write(store: string, object: Omit<CacheObject, '_id'>, file: Blob): Promise<void>
  read(store: string, relativePath: string): Promise<Blob>
  touch(store: string, object: Pick<CacheObject, 'url' | 'eTag' | 'validTill' | 'touched'>): Promise<void>
  remove(store: string, urls: string[]): Promise<void>
}

/** The files on the device, behind a worker that is loaded when the app is idle. */
export class WorkerCacheFiles implements CacheFiles {
  #worker: Promise<Worker> | null = null
  #nextId = 1
  #waiting = new Map<number, Deferred<unknown>>()

  open(store: string): Promise<CachedFile[] | null> {
    return this.#ask({ ask: 'open', store })
  }

  write(store: string, object: Omit<CacheObject, '_id'>, file: Blob): Promise<void> {
    return this.#ask({ ask: 'write', store, object, file })
  }

  read(store: string, relativePath: string): Promise<Blob> {
    return this.#ask({ ask: 'read', store, relativePath })
  }

  touch(store: string, object: Pick<CacheObject, 'url' | 'eTag' | 'validTill' | 'touched'>): Promise<void> {
    const { url, eTag, validTill, touched } = object
    return this.#ask({ ask: 'touch', store, url, eTag, validTill, touched })
  }

  remove(store: string, urls: string[]): Promise<void> {
    return this.#ask({ ask: 'remove', store, urls })
  }

  async #ask<T>(request: CacheRequest): Promise<T> {
    this.#worker ??= idle().then(() => this.#start())
    const worker = await this.#worker
    const id = this.#nextId++
    const answer = deferred<unknown>()
    this.#waiting.set(id, answer)
    worker.postMessage({ id, ...request })
    return answer.promise as Promise<T>
  }

  #start(): Worker {
    const worker = new Worker(new URL('./file_cache_worker.ts', import.meta.url), { type: 'module' })
    worker.onmessage = ({ data: { id, value, error } }) => {
      const waiting = this.#waiting.get(id)
      this.#waiting.delete(id)
      if (error === undefined) waiting?.resolve(value)
      else waiting?.reject(new Error(error))
    }
    worker.onerror = () => {
      for (const waiting of this.#waiting.values()) waiting.reject(new Error('The file cache has failed'))
      this.#waiting.clear()
    }
    return worker
  }
}

/** Safari has no idle callbacks. */
function idle(): Promise<unknown> {
  return new Promise(done => {
    if ('requestIdleCallback' in window) requestIdleCallback(done, { timeout: 10_000 })
    else setTimeout(done, 2000)
  })
}
