import { Kept } from '../kept'
import { monthText } from './days'
import { progress } from './levels'
import { nobleOf, rankFor, ranks, upkeep } from './nobles'
import type { People } from './people'
import type { User } from './user'

/** What people become by what they give: a level, which stays, and for much in a month a noble rank, to be kept up. */
export class Honours {
  readonly #people: People
  readonly #site: string
  readonly #months = new Kept<Record<number, { month: string; spent: number }>>('nobles', {})

  constructor(people: People, site: string) {
    this.#people = people
    this.#site = site
  }

  /** Diamonds given this month. With a new month, a rank falls that the last one has not kept up. */
  spent(user: User): number {
    const month = monthText()
    const { level } = user.noble
    // Whoever had a rank before has only just reached it.
    const last = this.#months.value[user.id] ?? { month, spent: ranks[level - 1]?.price ?? 0 }
    if (last.month === month) return last.spent
    if (last.spent < upkeep(level)) {
      this.#people.change(user.id, { noble: nobleOf(rankFor(last.spent), this.#site) })
    }
    this.#keep(user, 0)
    return 0
  }

  /** Tells what has risen. `lasts` is for the person at this phone; ranks of others stay what they are. */
  give(user: User, gold: number, lasts: boolean): { level: boolean; noble: boolean } {
    if (!lasts) {
      user.consume += gold
      user.level = progress(user.consume).level
      return { level: false, noble: false }
    }
    const spent = this.spent(user) + gold
    this.#keep(user, spent)
    const before = { level: user.level, noble: user.noble.level }
    const consume = user.consume + gold
    const { level, noble } = this.#people.change(user.id, {
      consume,
      level: progress(consume).level,
      noble: rankFor(spent) > before.noble ? nobleOf(rankFor(spent), this.#site) : user.noble,
    })
    return { level: level > before.level, noble: noble.level > before.noble }
  }

  #keep({ id }: User, spent: number): void {
    this.#months.value = { ...this.#months.value, [id]: { month: monthText(), spent } }
  }
}
