import type { User } from './user'

/** Who gives to one side of a PK. */
interface Backer {
  user: User
  /** Diamonds. */
  gold: number
  /** Gave the first gift of all. */
  isFirst: boolean
  /** Gave most to the winner; nobody, before it is decided. */
  isBest: boolean
}

interface Side {
  score: number
  given: Map<User, number>
}

/** In the last half minute everybody gives. */
export const finish = 30_000

const mostFirst = (one: [User, number], other: [User, number]) => other[1] - one[1]

let contests = 0

/** A PK: whose audience gives more until the time is up. Then the loser has a penalty to pay. */
export class Contest {
  readonly id = `9${String(++contests).padStart(6, '0')}`
  /** Until when the audiences have given what they give by themselves. */
  cheeredUntil: number
  /** In seconds. */
  readonly penaltyTime: number
  readonly #sides: ReadonlyMap<number, Side>
  #decided: number
  #first: User | undefined

  /** `seconds` that it lasts. It may have begun before now. */
  constructor(uids: readonly number[], seconds: number, begun = Date.now()) {
    this.#sides = new Map(uids.map(uid => [uid, { score: 0, given: new Map() }]))
    this.#decided = begun + seconds * 1000
    this.penaltyTime = Math.max(5, Math.round(seconds * 0.3))
    this.cheeredUntil = begun
  }

  get stage(): 'fight' | 'penalty' | 'over' {
    if (Date.now() < this.#decided) return 'fight'
    return Date.now() < this.over ? 'penalty' : 'over'
  }

  /** When the time to give is up. */
  get decided(): number {
    return this.#decided
  }

  /** When the penalty has been paid. */
  get over(): number {
    return this.#decided + this.penaltyTime * 1000
  }

  /** 0: a draw. */
  get winner(): number {
    const [[one, { score }], [other, { score: otherScore }]] = [...this.#sides] as [
      [number, Side],
      [number, Side],
    ]
    return score === otherScore ? 0 : score > otherScore ? one : other
  }

  /** The time is up before its time. */
  decide(): void {
    this.#decided = Math.min(this.#decided, Date.now())
  }

  /** What comes too late, or for somebody else, does not count. */
  give(giver: User, uid: number, gold: number, at = Date.now()): void {
    const side = this.#sides.get(uid)
    if (!side || at >= this.#decided) return
    side.score += gold
    side.given.set(giver, (side.given.get(giver) ?? 0) + gold)
    this.#first ??= giver
  }

  score(uid: number): number {
    return this.#sides.get(uid)?.score ?? 0
  }

  /** Of one side, those who gave most first. */
  backers(uid: number): Backer[] {
    const given = this.#given(uid)
    const best = this.stage === 'fight' ? undefined : this.#best
    return given.map(([user, gold]) => ({
      user,
      gold,
      isFirst: user === this.#first,
      isBest: user === best,
    }))
  }

  /** Who gave most to the winner; after a draw, to anybody. */
  get #best(): User | undefined {
    const uids = this.winner ? [this.winner] : [...this.#sides.keys()]
    const tops = uids.flatMap(uid => this.#given(uid).slice(0, 1))
    return tops.sort(mostFirst)[0]?.[0]
  }

  #given(uid: number): [User, number][] {
    return [...(this.#sides.get(uid)?.given ?? [])].sort(mostFirst)
  }
}
