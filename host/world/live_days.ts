import { Kept } from '../kept'
import { isOfCast } from './cast'
import { chance } from './chance'
import { dayNumber, dayText } from './days'
import { hasPast } from './first_follows'

/** Accounts that have been here for long have broadcast since this day. */
const firstDay = '2023-11-15'

/** How long everybody was live on each day. */
export class LiveDays {
  /** In seconds, by user and day: what came from this phone. */
  readonly #kept = new Kept<Record<string, number>>('live-days', {})

  add(uid: number, seconds: number): void {
    const key = `${uid} ${dayText()}`
    this.#kept.value = { ...this.#kept.value, [key]: (this.#kept.value[key] ?? 0) + seconds }
  }

  /** In seconds. */
  on(uid: number, day: string): number {
    return Math.floor(this.#kept.value[`${uid} ${day}`] ?? 0) + this.#earlier(uid, day)
  }

  /** The broadcasters of the hall are live every evening, others when they like. */
  #earlier(uid: number, day: string): number {
    const isLive = isOfCast(uid) || (hasPast(uid) && chance(uid, dayNumber(day)) < 0.45)
    if (!isLive || day < firstDay || day >= dayText()) return 0
    return 60 * (35 + Math.floor(chance(uid, dayNumber(day), 1) * 190))
  }
}
