import type { User } from './user'

export interface Giver {
  user: User
  /** Diamonds of today. */
  gold: number
}

/** What broadcasters were given today, and by whom. An evening begins with what the day has brought. */
export class Incomes {
  readonly #viewers: User[]
  #givers = new Map<number, Map<User, number>>()

  constructor(viewers: User[]) {
    this.#viewers = viewers
  }

  /** Those who gave most first. */
  givers(hostUid: number): Giver[] {
    return [...this.#of(hostUid)].map(([user, gold]) => ({ user, gold })).sort((a, b) => b.gold - a.gold)
  }

  today(hostUid: number): number {
    return this.givers(hostUid).reduce((sum, { gold }) => sum + gold, 0)
  }

  give(user: User, hostUid: number, gold: number): void {
    const givers = this.#of(hostUid)
    const known = [...givers.keys()].find(one => one.id === user.id) ?? user
    givers.set(known, (givers.get(known) ?? 0) + gold)
  }

  #of(hostUid: number): Map<User, number> {
    let givers = this.#givers.get(hostUid)
    if (!givers) {
      const count = 5 + (hostUid % 14)
      const most = 900 + ((hostUid * 2741) % 9000)
      givers = new Map(
        Array.from({ length: count }, (_, place) => {
          const viewer = this.#viewers[(hostUid * 13 + place * 7) % this.#viewers.length] as User
          return [viewer, Math.round(most / (place + 1) ** 1.4) + place]
        }),
      )
      this.#givers.set(hostUid, givers)
    }
    return givers
  }
}
