import { Refusal } from '../refusal'
import { storagePrefix } from '../session'

export type Relation = 'null' | 'self' | 'befollow' | 'following' | 'mutual'

const key = `${storagePrefix}follows`

/** Who follows whom. What a person does here lasts, as it would on a server. */
export class Relations {
  #follows = new Map<number, Set<number>>()

  constructor() {
    try {
      const saved: [number, number[]][] = JSON.parse(localStorage.getItem(key) ?? '[]')
      this.#follows = new Map(saved.map(([uid, others]) => [uid, new Set(others)]))
    } catch {
      // A store that cannot be read: nobody follows anyone yet.
    }
  }

  /** Whoever comes as the close friend of every fifth broadcaster. */
  isCloseFriend(_uid: number, hostUid: number): boolean {
    return hostUid % 5 === 0
  }

  /** The newest last. */
  followedBy(uid: number): number[] {
    return [...(this.#follows.get(uid) ?? [])]
  }

  relation(uid: number, other: number): Relation {
    if (uid === other) return 'self'
    const follows = this.#follows.get(uid)?.has(other)
    // Every seventh broadcaster is fond of everyone.
    const followed = this.#follows.get(other)?.has(uid) || (other > 2000 && other % 7 === 0)
    if (follows) return followed ? 'mutual' : 'following'
    return followed ? 'befollow' : 'null'
  }

  follow(uid: number, other: number): Relation {
    if (uid === other) throw new Refusal('不能关注自己')
    this.#follows.set(uid, new Set([...this.followedBy(uid), other]))
    this.#save()
    return this.relation(uid, other)
  }

  unfollow(uid: number, other: number): void {
    this.#follows.get(uid)?.delete(other)
    this.#save()
  }

  #save(): void {
    localStorage.setItem(key, JSON.stringify([...this.#follows].map(([uid, others]) => [uid, [...others]])))
  }
}
