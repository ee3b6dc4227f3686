import type { Blocks } from './blocks'
import { chance } from './chance'
import { isOfficial } from './officials'
import type { People } from './people'
import type { User } from './user'

interface Wanted {
  /** 0 women, 1 men, 2 either. */
  gender: number
  /** 0 for no limit. */
  minAge: number
  maxAge: number
}

const year = 365.25 * 24 * 60 * 60 * 1000

/** Whom the platform shows to people who look for new ones: everyone with a name, in another order each time. */
export class Recommendations {
  #round = 0

  constructor(
    readonly people: People,
    readonly blocks: Blocks,
  ) {}

  /** `offset` 0 begins a new round. */
  page(uid: number, offset: number, size: number, wanted: Wanted): { users: User[]; more: boolean } {
    if (offset === 0) this.#round++
    const users = this.people.all
      .filter(user => this.#isFree(uid, user) && fits(user, wanted))
      .map(user => ({ user, order: this.#orderOf(user) }))
      .sort((one, other) => one.order - other.order)
    return {
      users: users.slice(offset, offset + size).map(({ user }) => user),
      more: users.length > offset + size,
    }
  }

  #isFree(uid: number, { id, updated }: User): boolean {
    return id !== uid && updated === 0 && !isOfficial(id) && this.blocks.state(uid, id) === 'null'
  }

  /** Broadcasters come a little earlier. */
  #orderOf({ id, zlevel }: User): number {
    return chance(this.#round, id) + (zlevel > 0 ? 0 : 0.2)
  }
}

function fits({ gender, birth }: User, wanted: Wanted): boolean {
  const age = Math.floor((Date.now() - Date.parse(birth)) / year)
  const isYoungEnough = wanted.maxAge === 0 || age <= wanted.maxAge
  return (wanted.gender === 2 || gender === wanted.gender) && age >= wanted.minAge && isYoungEnough
}
