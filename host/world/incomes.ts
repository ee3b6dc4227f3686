import { Kept } from '../kept'
import { dayText } from './days'
import type { People } from './people'
import type { User } from './user'

export interface Giver {
  user: User
  /** Diamonds. */
  gold: number
}

/** From how many days ago to how many each list counts; 0 is today. */
const periods: Record<string, [first: number, last: number]> = {
  day: [0, 0],
  week: [4, 0],
  month: [18, 0],
  yesterday: [1, 1],
  lastweek: [11, 5],
  lastm: [48, 19],
}

/** Every so many-th broadcaster was given nothing before today. */
const newcomers = 9

interface Given {
  day: string
  from: number
  to: number
  gold: number
}

type Sums = Map<number, number>
const add = (sums: Sums, uid: number, gold: number) => sums.set(uid, (sums.get(uid) ?? 0) + gold)

/** What broadcasters were given, and by whom. An evening begins with what the day has brought. */
export class Incomes {
  readonly #viewers: User[]
  readonly #people: People
  readonly #broadcasters: User[]
  /** By broadcaster, what the viewers have given today. */
  readonly #today = new Map<number, Sums>()
  /** What the person at this phone has given lasts. */
  readonly #own = new Kept<Given[]>('given', [])

  /** Without viewers nobody has given anything yet. */
  constructor(viewers: User[], people: People, broadcasters: User[]) {
    this.#viewers = viewers
    this.#people = people
    this.#broadcasters = broadcasters
  }

  /** Those who gave a broadcaster most first. `period` as the board's services name it. */
  givers(hostUid: number, period = 'day'): Giver[] {
    return this.#ranked(this.#sums(hostUid, period))
  }

  /** The same for all broadcasters together. */
  greatestGivers(period: string): Giver[] {
    const all: Sums = new Map()
    for (const { id } of this.#broadcasters) {
      for (const [uid, gold] of this.#sums(id, period)) add(all, uid, gold)
    }
    return this.#ranked(all)
  }

  #ranked(sums: Sums): Giver[] {
    const givers = [...sums].map(([uid, gold]) => ({ user: this.#people.get(uid), gold }))
    return givers.sort((one, other) => other.gold - one.gold)
  }

  #sums(hostUid: number, period: string): Sums {
    const [first, last] = periods[period] ?? [0, 0]
    const sums: Sums = new Map(last === 0 ? this.#of(hostUid) : [])
    if (first > 0)
      for (const [uid, gold] of this.#earlier(hostUid, first - Math.max(last, 1) + 1)) add(sums, uid, gold)
    for (const { day, from, to, gold } of this.#own.value) {
      if (to === hostUid && day >= dayText(first) && day <= dayText(last)) add(sums, from, gold)
    }
    return sums
  }

  today(hostUid: number): number {
    return this.givers(hostUid).reduce((sum, { gold }) => sum + gold, 0)
  }

  /** `lasts` is for the person at this phone: the world begins each time as it was, but for what they did. */
  give(uid: number, hostUid: number, gold: number, lasts: boolean): void {
    if (!lasts) {
      add(this.#of(hostUid), uid, gold)
      return
    }
    const day = dayText()
    const isSame = (one: Given) => one.day === day && one.from === uid && one.to === hostUid
    const before = this.#own.value.find(isSame)?.gold ?? 0
    const others = this.#own.value.filter(one => !isSame(one))
    this.#own.value = [...others, { day, from: uid, to: hostUid, gold: before + gold }]
  }

  #of(hostUid: number): Sums {
    const sums = this.#today.get(hostUid) ?? this.#earlier(hostUid, 0)
    this.#today.set(hostUid, sums)
    return sums
  }

  /** The same at every start. */
  #earlier(hostUid: number, days: number): Sums {
    if (this.#viewers.length === 0 || (days > 0 && hostUid % newcomers === 0)) return new Map()
    const count = Math.min(70, 5 + (hostUid % 14) + days * 4)
    const most = (900 + ((hostUid * 2741) % 9000)) * Math.max(1, days * 0.8)
    return new Map(
      Array.from({ length: count }, (_, place) => {
        const viewer = this.#viewers[(hostUid * 13 + days * 5 + place * 7) % this.#viewers.length] as User
        return [viewer.id, Math.round(most / (place + 1) ** 1.4) + count - place]
      }),
    )
  }
}
