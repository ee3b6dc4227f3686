interface SavedSession {
  uid: number
  token: string
  phone: string
}

/** The start of every key that the host keeps in the browser's storage; the client has its own keys there. */
export const storagePrefix = 'stand-in-host.'
const key = `${storagePrefix}session`
const nobody: SavedSession = { uid: 0, token: '', phone: '' }

export const sessionToken = (uid: number) => `session-${uid}`

/** Whom the host's requests speak for. Kept on the phone, as a native host would. */
export class HostSession {
  #saved: SavedSession = nobody

  constructor() {
    try {
      this.#saved = { ...nobody, ...JSON.parse(localStorage.getItem(key) ?? '{}') }
    } catch {
      // A store that cannot be read: nobody is logged in.
    }
  }

  /** 0 when nobody is logged in, or the session has expired. */
  get uid(): number {
    return this.#saved.token === sessionToken(this.#saved.uid) ? this.#saved.uid : 0
  }

  /** Also when the session has expired. */
  get savedUid(): number {
    return this.#saved.uid
  }

  /** The number with which the user came, which the platform forgets between starts. */
  get phone(): string {
    return this.#saved.phone
  }

  set(uid: number, token: string, phone: string): void {
    this.#save({ uid, token, phone })
  }

  expire(): void {
    this.#save({ ...this.#saved, token: 'expired' })
  }

  clear(): void {
    this.#save(nobody)
  }

  #save(saved: SavedSession): void {
    this.#saved = saved
    localStorage.setItem(key, JSON.stringify(saved))
  }
}
