import { Kept } from '../kept'
import { monthText } from './days'
import { progress } from './levels'
import { nobleOf, ranks } from './nobles'
import type { People } from './people'
import type { User } from './user'

/** What people become by what they give: a level, and for much in one month a noble rank. Nobody loses either. */
export class Honours {
  readonly #people: People
  readonly #site: string
  readonly #months = new Kept<Record<number, { month: string; spent: number }>>('nobles', {})

  constructor(people: People, site: string) {
    this.#people = people
    this.#site = site
  }

  /** Diamonds given this month. A rank from before counts as reached just now. */
  spent({ id, noble }: User): number {
    const kept = this.#months.value[id]
    if (!kept) return ranks[noble.level - 1]?.price ?? 0
    return kept.month === monthText() ? kept.spent : 0
  }

  /** Tells what has risen. */
  give(user: User, gold: number): { level: boolean; noble: boolean } {
    const before = { level: user.level, noble: user.noble.level }
    const spent = this.spent(user) + gold
    this.#months.value = { ...this.#months.value, [user.id]: { month: monthText(), spent } }
    const consume = user.consume + gold
    const rank = ranks.findLast(({ price }) => price <= spent)?.level ?? 0
    const { level, noble } = this.#people.change(user.id, {
      consume,
      level: progress(consume).level,
      noble: rank > before.noble ? nobleOf(rank, this.#site) : user.noble,
    })
    return { level: level > before.level, noble: noble.level > before.noble }
  }
}
