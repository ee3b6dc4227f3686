import { Kept } from '../kept'
import { Refusal } from '../refusal'
import { hasPast, isStranger } from './first_follows'
import { makeStranger } from './strangers'
import { makeUser, type User } from './user'

/** Everyone whom the services know. */
export class People {
  readonly #site: string
  readonly #users: Map<number, User>
  readonly #strangers = new Map<number, User>()
  /** What has changed about people since. */
  readonly #changes = new Kept<Record<number, Partial<User>>>('profiles', {})
  /** Hears of everyone who comes later. */
  onNew: (user: User) => void = () => {}

  constructor(cast: User[], site: string) {
    this.#site = site
    this.#users = new Map(cast.map(user => [user.id, user]))
    for (const user of cast) Object.assign(user, this.#changes.value[user.id])
  }

  /** Those with names. */
  get all(): User[] {
    return [...this.#users.values()]
  }

  find(id: number): User | undefined {
    return this.#users.get(id) ?? this.#strangers.get(id) ?? this.#meet(id)
  }

  get(id: number): User {
    const user = this.find(id)
    if (!user) throw new Refusal('用户不存在')
    return user
  }

  /** Someone who was here before stays as they are. */
  add(id: number, nick: string): User {
    const known = this.#users.get(id)
    if (known) return known
    const standing = hasPast(id) ? { level: 3, zlevel: 1 } : { new_user: 1, consume: 0 }
    const user = makeUser({ id, nick, ...standing, ...this.#changes.value[id] })
    this.#users.set(id, user)
    this.onNew(user)
    return user
  }

  /** What is told of them from now on. */
  change(id: number, fields: Partial<User>): User {
    const all = this.#changes.value
    this.#changes.value = { ...all, [id]: { ...all[id], ...fields } }
    return Object.assign(this.get(id), fields)
  }

  #meet(id: number): User | undefined {
    if (!isStranger(id)) return undefined
    const user = makeStranger(id, this.#site)
    this.#strangers.set(id, user)
    this.onNew(user)
    return user
  }
}
