import { Kept } from '../kept'
import { isOfCast, lastBroadcaster } from './cast'
import { chance } from './chance'
import { dayNumber, daysAgo, dayText } from './days'
import type { LiveDays } from './live_days'
import type { People } from './people'
import { spendingOf } from './spending'
import type { User } from './user'

interface Giver {
  user: User
  /** Diamonds. */
  gold: number
}

/** The days that each list counts. */
function daysOf(period: string): string[] {
  const now = new Date()
  const [monday, first] = [(now.getDay() + 6) % 7, now.getDate() - 1]
  const lastMonth = new Date(now.getFullYear(), now.getMonth(), 0).getDate()
  if (period === 'yesterday') return daysAgo(1, 1)
  if (period === 'week') return daysAgo(monday, 0)
  if (period === 'lastweek') return daysAgo(monday + 7, monday + 1)
  if (period === 'month') return daysAgo(first, 0)
  if (period === 'lastm') return daysAgo(first + lastMonth, first + 1)
  return [dayText()]
}

/** The least known broadcasters of the hall were given nothing before today. */
const newcomers = 3

interface Given {
  day: string
  from: number
  to: number
  gold: number
}

/** People have a few favourites, mostly among the best known. */
const fondness = (uid: number, hostUid: number): number =>
  chance(uid, hostUid, 8) ** 6 * (isOfCast(hostUid) ? 8 + lastBroadcaster - hostUid : 12)

type Sums = Map<number, number>
const add = (sums: Sums, uid: number, gold: number) => sums.set(uid, (sums.get(uid) ?? 0) + gold)

/** What broadcasters were given, day by day, and by whom. An evening begins with what the day has brought. */
export class Incomes {
  readonly #people: People
  readonly #broadcasters: User[]
  readonly #lives: LiveDays
  /** By broadcaster and day, what the viewers have given. */
  readonly #days = new Map<string, Sums>()
  /** By broadcaster, what each viewer gives them on a usual day. */
  readonly #habits = new Map<number, [uid: number, gold: number][]>()
  /** Of each viewer, the diamonds of a day for each point of fondness. */
  readonly #purses: ReadonlyMap<number, number>
  /** What came from the person at this phone, or to them, lasts. */
  readonly #own = new Kept<Given[]>('given', [])

  /** Without viewers nobody has given anything yet. */
  constructor(viewers: User[], people: People, broadcasters: User[], lives: LiveDays) {
    this.#people = people
    this.#broadcasters = broadcasters
    this.#lives = lives
    this.#purses = new Map(
      viewers.map(viewer => {
        const all = broadcasters.reduce((sum, { id }) => sum + fondness(viewer.id, id), 0)
        return [viewer.id, spendingOf(viewer) / 30 / all]
      }),
    )
  }

  /** What lasts. */
  get kept(): readonly Given[] {
    return this.#own.value
  }

  /** Those who gave a broadcaster most first. `period` as the board's services name it. */
  givers(hostUid: number, period = 'day'): Giver[] {
    return this.giversOn(hostUid, daysOf(period))
  }

  giversOn(hostUid: number, days: readonly string[]): Giver[] {
    return this.#ranked([hostUid], days)
  }

  /** The same for all broadcasters together. */
  greatestGivers(period: string): Giver[] {
    return this.#ranked(
      this.#broadcasters.map(({ id }) => id),
      daysOf(period),
    )
  }

  /** The broadcasters of the hall who were given most. */
  best(period: string, count: number): number[] {
    const days = daysOf(period)
    const sums = this.#broadcasters.map(({ id }) => ({ id, gold: this.total(id, days) }))
    return sums
      .filter(({ gold }) => gold > 0)
      .sort((one, other) => other.gold - one.gold)
      .slice(0, count)
      .map(({ id }) => id)
  }

  total(hostUid: number, days: readonly string[] = [dayText()]): number {
    return this.giversOn(hostUid, days).reduce((sum, { gold }) => sum + gold, 0)
  }

  /** `lasts` is for the person at this phone: the world begins each time as it was, but for what they did. */
  give(uid: number, hostUid: number, gold: number, lasts: boolean): void {
    const day = dayText()
    if (!lasts) {
      add(this.#on(hostUid, day), uid, gold)
      return
    }
    const isSame = (one: Given) => one.day === day && one.from === uid && one.to === hostUid
    const before = this.#own.value.find(isSame)?.gold ?? 0
    const others = this.#own.value.filter(one => !isSame(one))
    this.#own.value = [...others, { day, from: uid, to: hostUid, gold: before + gold }]
  }

  #ranked(hostUids: readonly number[], days: readonly string[]): Giver[] {
    const sums: Sums = new Map()
    for (const hostUid of hostUids)
      for (const day of days) for (const [uid, gold] of this.#on(hostUid, day)) add(sums, uid, gold)
    for (const { day, from, to, gold } of this.#own.value)
      if (hostUids.includes(to) && days.includes(day)) add(sums, from, gold)
    const givers = [...sums].map(([uid, gold]) => ({ user: this.#people.get(uid), gold }))
    return givers.sort((one, other) => other.gold - one.gold)
  }

  #on(hostUid: number, day: string): Sums {
    const key = `${hostUid} ${day}`
    const sums = this.#days.get(key) ?? this.#earlier(hostUid, day)
    this.#days.set(key, sums)
    return sums
  }

  /** The same at every start. Who is not of the hall is given something while they are live. */
  #earlier(hostUid: number, day: string): Sums {
    const isToday = day === dayText()
    const hadPeople = isOfCast(hostUid)
      ? isToday || hostUid <= lastBroadcaster - newcomers
      : !isToday && this.#lives.on(hostUid, day) > 0
    const sums: Sums = new Map()
    for (const [uid, usual] of hadPeople ? this.#habitsOf(hostUid) : []) {
      const date = dayNumber(day)
      const mood = chance(uid, hostUid, date)
      // On some days people give much, to everybody whom they like.
      const spree = 4 * chance(uid, date) ** 3
      const gold = mood < 0.4 ? 0 : Math.round(usual * 2.4 * mood * spree)
      if (gold > 0) sums.set(uid, gold)
    }
    return sums
  }

  #habitsOf(hostUid: number): [uid: number, gold: number][] {
    const known = this.#habits.get(hostUid)
    if (known) return known
    const all = [...this.#purses].map(([uid, purse]): [number, number] => [
      uid,
      purse * fondness(uid, hostUid),
    ])
    const habits = all.filter(([, gold]) => gold > 0.3)
    this.#habits.set(hostUid, habits)
    return habits
  }
}
