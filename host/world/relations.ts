import { Kept } from '../kept'
import { Refusal } from '../refusal'
import { FirstFollows } from './first_follows'
import { broadcasterLevel } from './levels'
import type { People } from './people'
import type { User } from './user'

type Relation = 'null' | 'self' | 'befollow' | 'following' | 'mutual'

/** Who follows whom. What a person does here lasts, and everybody's counts follow it at once. */
export class Relations {
  readonly #people: People
  readonly #first: FirstFollows
  /** What has changed since, the newest last: who, whom, and whether they follow them now. */
  readonly #changes = new Kept<[uid: number, other: number, follows: boolean][]>('relations', [])

  /** `strangers` follow each account that has been here for long. */
  constructor(people: People, strangers: number) {
    this.#people = people
    this.#first = new FirstFollows(people.all, strangers)
    for (const user of people.all) this.#count(user)
    people.onNew = user => this.#count(user)
  }

  /** The newest first. */
  fansOf(uid: number): number[] {
    const changed = this.#changes.value.filter(([, other]) => other === uid)
    return withChanges(
      this.#first.fansOf(uid),
      changed.map(([one, , follows]) => [one, follows]),
    )
  }

  /** The newest first. */
  followedBy(uid: number): number[] {
    const changed = this.#changes.value.filter(([one]) => one === uid)
    return withChanges(
      this.#first.followedBy(uid),
      changed.map(([, other, follows]) => [other, follows]),
    )
  }

  follows(uid: number, other: number): boolean {
    const change = this.#changes.value.find(([one, two]) => one === uid && two === other)
    return change ? change[2] : this.#first.has(uid, other)
  }

  relation(uid: number, other: number): Relation {
    if (uid === other) return 'self'
    const followed = this.follows(other, uid)
    if (this.follows(uid, other)) return followed ? 'mutual' : 'following'
    return followed ? 'befollow' : 'null'
  }

  follow(uid: number, other: number): Relation {
    if (uid === other) throw new Refusal('不能关注自己')
    this.#change(uid, other, true)
    return this.relation(uid, other)
  }

  unfollow(uid: number, other: number): void {
    this.#change(uid, other, false)
  }

  #change(uid: number, other: number, follows: boolean): void {
    if (this.follows(uid, other) === follows) return
    const others = this.#changes.value.filter(([one, two]) => one !== uid || two !== other)
    this.#changes.value = [...others, [uid, other, follows]]
    for (const id of [uid, other]) this.#count(this.#people.get(id))
  }

  #count(user: User): void {
    const followings = this.followedBy(user.id)
    const changes = this.#changes.value.filter(([, other]) => other === user.id)
    const more = changes.map(([uid, , follows]) => Number(follows) - Number(this.#first.has(uid, user.id)))
    user.num_followers = more.reduce((sum, one) => sum + one, this.#first.countFans(user.id))
    if (user.zlevel > 0) user.zlevel = broadcasterLevel(user.num_followers)
    user.num_followings = followings.length
    user.num_mutuals = followings.filter(other => this.follows(other, user.id)).length
  }
}

function withChanges(first: number[], changes: [uid: number, follows: boolean][]): number[] {
  if (changes.length === 0) return first
  const changed = new Set(changes.map(([uid]) => uid))
  const come = changes.filter(([, follows]) => follows).map(([uid]) => uid)
  return [...come.reverse(), ...first.filter(uid => !changed.has(uid))]
}
