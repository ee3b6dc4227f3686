import { Refusal } from '../refusal'
import { makeUser, type User } from './user'

/** Everyone whom the services know. */
export class People {
  #users = new Map<number, User>()

  constructor(cast: User[] = []) {
    for (const user of cast) this.#users.set(user.id, user)
  }

  get all(): User[] {
    return [...this.#users.values()]
  }

  find(id: number): User | undefined {
    return this.#users.get(id)
  }

  get(id: number): User {
    const user = this.#users.get(id)
    if (!user) throw new Refusal('用户不存在')
    return user
  }

  /** Someone who was here before stays as they are. */
  add(id: number, nick: string): User {
    const user = this.#users.get(id) ?? makeUser({ id, nick, level: 3, new_user: 1 })
    this.#users.set(id, user)
    return user
  }
}
