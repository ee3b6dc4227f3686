import { readJson, writeJson } from '../src/platform/host/port_text'

/** The start of every key that the host keeps in the browser's storage; the client has its own keys there. */
const prefix = 'stand-in-host.'

const databaseName = 'stand-in-host'
let database: IDBDatabase | undefined

/**
 * Brings back all that the host has kept. A browser writes its `localStorage` to the disk a minute late, its database at
 * once: whoever ends the browser takes nothing from the platform that it has already answered.
 */
export async function restoreKept(): Promise<void> {
  const opening = indexedDB.open(databaseName)
  opening.onupgradeneeded = () => opening.result.createObjectStore(databaseName)
  try {
    await done(opening)
    database = opening.result
    const store = database.transaction(databaseName).objectStore(databaseName)
    const [keys, texts] = [store.getAllKeys(), store.getAll()]
    await done(texts)
    for (const [index, key] of keys.result.entries()) localStorage.setItem(String(key), texts.result[index])
  } catch (error) {
    console.warn('The host keeps things in localStorage alone', error)
  }
}

function done(request: IDBRequest): Promise<unknown> {
  return new Promise((resolve, reject) => {
    request.onsuccess = resolve
    request.onerror = () => reject(request.error)
  })
}

/** Something that outlasts a start, as it would on a server. `otherwise` is what there is at first. */
export class Kept<T> {
  readonly #key: string
  #value: T

  constructor(name: string, otherwise: T) {
    this.#key = prefix + name
    this.#value = otherwise
    try {
      const text = localStorage.getItem(this.#key)
      if (text) this.#value = readJson(text) as T
    } catch {
      // A store that cannot be read has nothing.
    }
  }

  get value(): T {
    return this.#value
  }

  set value(value: T) {
    this.#value = value
    try {
      const text = writeJson(value)
      localStorage.setItem(this.#key, text)
      database?.transaction(databaseName, 'readwrite').objectStore(databaseName).put(text, this.#key)
    } catch (error) {
      console.warn(`The host could not keep ${this.#key}`, error)
    }
  }
}
