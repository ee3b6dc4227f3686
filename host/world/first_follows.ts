import { chance } from './chance'
import type { User } from './user'

/** People whom nobody knows, so many that stars find their followers among them. They are made when looked at. */
const crowdSize = 1_000_000
const firstStranger = 200_000_001
export const isStranger = (uid: number) => uid >= firstStranger && uid < firstStranger + crowdSize

/** Accounts with short ids have been here for long; whoever comes with a new phone number knows nobody yet. */
export const hasPast = (uid: number) => uid > 1000 && uid < 2000

/** A stranger has fewer followers than this. */
const fewFollowers = 40

/** Who followed whom before anybody logged in here: rules instead of lists, the same at every start. */
export class FirstFollows {
  /** How many strangers follow each of the people with names. */
  readonly #crowds: Map<number, number>
  /** Those who look around: everyone with a name, but for the broadcasters of very long lists. */
  readonly #known: number[]
  readonly #strangers: number

  /** `strangers` follow each account that has been here for long. */
  constructor(people: User[], strangers: number) {
    this.#crowds = new Map(people.map(({ id, num_followers }) => [id, num_followers]))
    this.#known = people.map(({ id }) => id).filter(id => id > 2000 && id < 10_000)
    this.#strangers = strangers
  }

  has(uid: number, other: number): boolean {
    if (uid === other) return false
    if (isStranger(uid)) return this.#placeInCrowd(uid, other) < this.#crowdOf(other)
    if (isStranger(other)) return hasPast(uid) && other % 10 === 0 && this.has(other, uid)
    if (hasPast(uid)) return other % 9 === 4 || other % 35 === 0 || (other < 3000 && other % 14 === 0)
    if (hasPast(other)) return uid % 7 === 0
    // Whoever has come since knows nobody, and nobody them.
    if (!this.#crowds.has(uid) || !this.#crowds.has(other)) return false
    return chance(uid, other) < 0.03 + this.#crowdOf(other) / 400_000
  }

  countFans(uid: number): number {
    return this.#knownFans(uid).length + this.#crowdOf(uid)
  }

  fansOf(uid: number): number[] {
    const start = this.#startOf(uid)
    return [
      ...this.#knownFans(uid),
      ...Array.from(
        { length: this.#crowdOf(uid) },
        (_, place) => firstStranger + ((start + place) % crowdSize),
      ),
    ]
  }

  followedBy(uid: number): number[] {
    const neighbours = Array.from({ length: fewFollowers }, (_, index) => uid - 1 - index)
    const strangers = isStranger(uid) ? neighbours : hasPast(uid) ? this.fansOf(uid).filter(isStranger) : []
    return [...this.#known, ...strangers].filter(other => this.has(uid, other))
  }

  #knownFans(uid: number): number[] {
    return this.#known.filter(one => this.has(one, uid))
  }

  #crowdOf(uid: number): number {
    if (hasPast(uid)) return this.#strangers
    return isStranger(uid) ? Math.floor(chance(uid) * fewFollowers) : (this.#crowds.get(uid) ?? 0)
  }

  /** The strangers who follow somebody have numbers in a row, which begins here. */
  #startOf(uid: number): number {
    return isStranger(uid) ? uid - firstStranger + 1 : (uid * 7919) % crowdSize
  }

  #placeInCrowd(stranger: number, other: number): number {
    return (stranger - firstStranger - this.#startOf(other) + crowdSize) % crowdSize
  }
}
