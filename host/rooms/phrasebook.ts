/** Gives out phrases so that none comes twice before all have come once. */
export class Phrasebook {
  #left = new Map<readonly unknown[], unknown[]>()

  /** Whether some have not come since the last round began. */
  hasNew(phrases: readonly unknown[]): boolean {
    return this.#left.get(phrases)?.length !== 0
  }

  /** Begins a new round. */
  renew(phrases: readonly unknown[]): void {
    this.#left.delete(phrases)
  }

  pick<T>(phrases: readonly T[]): T {
    let left = this.#left.get(phrases) as T[] | undefined
    if (!left?.length) {
      left = [...phrases]
      this.#left.set(phrases, left)
    }
    return left.splice(Math.floor(Math.random() * left.length), 1)[0] as T
  }
}

/** Puts names in the place of "{guest}" and the like. */
export const fill = (phrase: string, names: Record<string, string>): string =>
  phrase.replace(/\{(\w+)\}/g, (_, name: string) => names[name] ?? '')
