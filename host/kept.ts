import { readJson, writeJson } from '../src/platform/port_text'

/** The start of every key that the host keeps in the browser's storage; the client has its own keys there. */
const prefix = 'stand-in-host.'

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
      localStorage.setItem(this.#key, writeJson(value))
    } catch (error) {
      console.warn(`The host could not keep ${this.#key}`, error)
    }
  }
}
