import { pause } from '../deferred'
import { nativeLogError } from '../log'

type Setting = string | number | boolean

interface Entry {
  /** Null once it has been removed. */
  value: unknown
  /** In milliseconds; each newer entry of a key is later. 0 for those of versions that did not say. */
  at: number
}

const NAME = 'settings'
/** Some web views of iOS open their database only at the next start. */
const PATIENCE = 2000

/**
 * The user's settings, kept between starts. A browser brings its `localStorage` to the disk up to a minute late: whoever
 * ends all of its processes takes that away. Its database lasts at once, but may be closed to us for a whole run. So every
 * setting lies in both, and the newer one counts. What cannot be read counts as absent.
 */
export class SettingsStore {
  /** What the database holds. */
  readonly #lasting = new Map<string, Entry>()
  /** Begins with the app's code, so that the first page need not wait for it. */
  readonly #opened = inTime(this.#open())

  async getText(key: string): Promise<string | null> {
    const value = await this.#read(key)
    return typeof value === 'string' ? value : null
  }

  async getInt(key: string): Promise<number | null> {
    const value = await this.#read(key)
    return Number.isSafeInteger(value) ? (value as number) : null
  }

  async getBool(key: string): Promise<boolean | null> {
    const value = await this.#read(key)
    return typeof value === 'boolean' ? value : null
  }

  /** Completes when the value will be there at the next start; with false when the phone has no room for it. */
  async set(key: string, value: Setting): Promise<boolean> {
    return this.#write(key, value)
  }

  /** As `set`. */
  async remove(key: string): Promise<boolean> {
    return this.#write(key, null)
  }

  async #read(key: string): Promise<unknown> {
    await this.#opened
    return this.#newest(key).value
  }

  async #write(key: string, value: Setting | null): Promise<boolean> {
    await this.#opened
    const entry = { value, at: Math.max(Date.now(), this.#newest(key).at + 1) }
    const isMirrored = mirror(key, entry)
    const isLasting = await inTime(this.#keep(key, entry))
    return isLasting || isMirrored
  }

  #newest(key: string): Entry {
    const [mirrored, lasting] = [mirroredEntry(key), this.#lasting.get(key)]
    return lasting && lasting.at >= mirrored.at ? lasting : mirrored
  }

  async #open(): Promise<void> {
    const rows = await inDatabase('readonly', store => store.getAll())
    for (const { key, ...entry } of rows) this.#lasting.set(key, entry)
  }

  async #keep(key: string, entry: Entry): Promise<void> {
    await inDatabase('readwrite', store => store.put({ key, ...entry }))
    this.#lasting.set(key, entry)
  }
}

/** False when it fails, or takes too long; it may still be done then. */
function inTime(work: Promise<void>): Promise<boolean> {
  const done = work.then(
    () => true,
    error => {
      nativeLogError(`lorvan == settings: ${error}`)
      return false
    },
  )
  return Promise.race([done, pause(PATIENCE).then(() => false)])
}

/** Opened for each piece of work: a phone may close it while the app is in the background. */
async function inDatabase<T>(
  mode: IDBTransactionMode,
  work: (store: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const opening = indexedDB.open(NAME)
  opening.onupgradeneeded = () => opening.result.createObjectStore(NAME, { keyPath: 'key' })
  const database = await new Promise<IDBDatabase>((opened, failed) => {
    opening.onsuccess = () => opened(opening.result)
    opening.onerror = () => failed(opening.error)
  })
  try {
    const transaction = database.transaction(NAME, mode, { durability: 'strict' })
    const request = work(transaction.objectStore(NAME))
    await new Promise((done, failed) => {
      transaction.oncomplete = done
      transaction.onabort = () => failed(transaction.error)
    })
    return request.result
  } finally {
    database.close()
  }
}

/** False when there is no room. */
function mirror(key: string, entry: Entry): boolean {
  try {
    localStorage.setItem(key, JSON.stringify(entry))
    return true
  } catch {
    return false
  }
}

function mirroredEntry(key: string): Entry {
  try {
    const stored = JSON.parse(localStorage.getItem(key) ?? 'null')
    return typeof stored?.at === 'number' ? stored : { value: stored, at: 0 }
  } catch {
    return { value: null, at: 0 }
  }
}

export const settingsStore = new SettingsStore()
