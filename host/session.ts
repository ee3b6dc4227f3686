import { Kept } from './kept'

const nobody = { uid: 0, token: '' }

export const sessionToken = (uid: number) => `session-${uid}`

/** Whom the host's requests speak for. Kept on the phone, as a native host would. */
export class HostSession {
  readonly #saved = new Kept('session', nobody)

  /** 0 when nobody is logged in, or the session has expired. */
  get uid(): number {
    const { uid, token } = this.#saved.value
    return token === sessionToken(uid) ? uid : 0
  }

  /** Also when the session has expired. */
  get savedUid(): number {
    return this.#saved.value.uid
  }

  set(uid: number, token: string): void {
    this.#saved.value = { uid, token }
  }

  expire(): void {
    this.#saved.value = { ...this.#saved.value, token: 'expired' }
  }

  clear(): void {
    this.#saved.value = nobody
  }
}
