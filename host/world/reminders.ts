import { Kept } from '../kept'

interface Wishes {
  /** Of lives, of the first letters of strangers, and of all other letters. */
  lives: boolean
  greet: boolean
  normal: boolean
  /** Broadcasters whose lives are not told. */
  silenced: number[]
}

/** What each person wants to be told of while the app is closed. Nothing here tells them. */
export class Reminders {
  readonly #wishes = new Kept<Record<number, Wishes>>('reminders', {})

  of(uid: number): Wishes {
    return this.#wishes.value[uid] ?? { lives: true, greet: true, normal: true, silenced: [] }
  }

  change(uid: number, wishes: Partial<Wishes>): void {
    this.#wishes.value = { ...this.#wishes.value, [uid]: { ...this.of(uid), ...wishes } }
  }

  /** Whether somebody is told when this broadcaster goes live. */
  setLive(uid: number, other: number, on: boolean): void {
    const others = this.of(uid).silenced.filter(id => id !== other)
    this.change(uid, { silenced: on ? others : [...others, other] })
  }
}
