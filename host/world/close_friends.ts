import { Kept } from '../kept'
import { chance } from './chance'
import { endOfDay } from './days'
import { hasPast } from './first_follows'
import type { User } from './user'

/** Diamonds, and the days that they buy. Clients know the month as type 1, and take all others for a year. */
export const tiers = [
  { type: 1, price: 600, days: 30 },
  { type: 2, price: 6000, days: 365 },
]

interface Opened {
  uid: number
  hostUid: number
  /** Seconds. */
  until: number
}

/** Who is a close friend of whom, which is paid for and ends. */
export class CloseFriends {
  readonly #viewers: readonly User[]
  readonly #broadcasters: readonly User[]
  readonly #opened = new Kept<Opened[]>('close-friends', [])

  constructor(viewers: readonly User[], broadcasters: readonly User[]) {
    this.#viewers = viewers
    this.#broadcasters = broadcasters
  }

  has(uid: number, hostUid: number): boolean {
    return this.until(uid, hostUid) > Date.now() / 1000
  }

  /** In seconds; 0 when it was never opened. */
  until(uid: number, hostUid: number): number {
    return this.#bought(uid, hostUid)?.until ?? this.#first(uid, hostUid)
  }

  /** Goes on from the end of what has been paid already. Gives the new end. */
  open(uid: number, hostUid: number, days: number): number {
    const start = Math.max(this.until(uid, hostUid), Math.floor(Date.now() / 1000))
    const until = start + days * 24 * 60 * 60
    const others = this.#opened.value.filter(one => one !== this.#bought(uid, hostUid))
    this.#opened.value = [{ uid, hostUid, until }, ...others]
    return until
  }

  /** Those who have opened somebody's tier, the newest first. */
  friendsOf(hostUid: number): number[] {
    const bought = this.#opened.value.filter(one => one.hostUid === hostUid).map(({ uid }) => uid)
    const all = new Set([...bought, ...this.#viewers.map(({ id }) => id)])
    return [...all].filter(uid => this.has(uid, hostUid))
  }

  /** Those whose tier somebody has opened, the newest first. */
  openedBy(uid: number): number[] {
    const bought = this.#opened.value.filter(one => one.uid === uid).map(({ hostUid }) => hostUid)
    const all = new Set([...bought, ...this.#broadcasters.map(({ id }) => id)])
    return [...all].filter(hostUid => this.has(uid, hostUid))
  }

  #bought(uid: number, hostUid: number): Opened | undefined {
    return this.#opened.value.find(one => one.uid === uid && one.hostUid === hostUid)
  }

  /** Accounts that have been here for long know every fifth broadcaster; every broadcaster has some friends. */
  #first(uid: number, hostUid: number): number {
    const isKnown = hasPast(hostUid) || this.#broadcasters.some(({ id }) => id === hostUid)
    const isFriend = hasPast(uid)
      ? hostUid % 5 === 0
      : isKnown && this.#viewers.some(({ id }) => id === uid) && chance(uid, hostUid) < 0.12
    return isFriend ? endOfDay(3 + ((uid + hostUid) % 40)) : 0
  }
}
