import type { User } from './user'

export interface Giver {
  user: User
  /** Diamonds. */
  gold: number
}

/** How many earlier days count, and whether today does. */
const periods: Record<string, { before: number; today: boolean }> = {
  day: { before: 0, today: true },
  week: { before: 4, today: true },
  month: { before: 18, today: true },
  yesterday: { before: 1, today: false },
  lastweek: { before: 7, today: false },
  lastm: { before: 30, today: false },
}

/** What broadcasters were given, and by whom. An evening begins with what the day has brought. */
export class Incomes {
  readonly #viewers: User[]
  #today = new Map<number, Map<User, number>>()

  constructor(viewers: User[]) {
    this.#viewers = viewers
  }

  /** Those who gave most first. `period` as the board's services name it. */
  givers(hostUid: number, period = 'day'): Giver[] {
    const { before, today } = periods[period] ?? { before: 0, today: true }
    const gold = new Map(today ? this.#of(hostUid) : [])
    for (const [user, more] of before ? this.#earlier(hostUid, before) : []) {
      gold.set(user, (gold.get(user) ?? 0) + more)
    }
    return [...gold].map(([user, sum]) => ({ user, gold: sum })).sort((a, b) => b.gold - a.gold)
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
    const givers = this.#today.get(hostUid) ?? this.#earlier(hostUid, 0)
    this.#today.set(hostUid, givers)
    return givers
  }

  /** The same at every start. */
  #earlier(hostUid: number, days: number): Map<User, number> {
    const count = Math.min(70, 5 + (hostUid % 14) + days * 4)
    const most = (900 + ((hostUid * 2741) % 9000)) * Math.max(1, days * 0.8)
    return new Map(
      Array.from({ length: count }, (_, place) => {
        const viewer = this.#viewers[(hostUid * 13 + days * 5 + place * 7) % this.#viewers.length] as User
        return [viewer, Math.round(most / (place + 1) ** 1.4) + count - place]
      }),
    )
  }
}
