import type { LiveDays } from './live_days'
import type { Room } from './rooms'
import type { User } from './user'

interface OwnLive {
  room: Room
  isOpen: boolean
  /** Until when its length has been kept, in milliseconds. */
  counted: number
  /** By viewer, in diamonds. */
  given: Map<User, number>
  seen: Set<User>
  fans: number
}

/** Lives of those at this phone, with what each has brought. */
export class OwnLives {
  readonly #site: string
  readonly #days: LiveDays
  readonly #lives = new Map<string, OwnLive>()

  constructor(site: string, days: LiveDays) {
    this.#site = site
    this.#days = days
  }

  /** One that its broadcaster may open. */
  prepare(creator: User): Room {
    const id = `${creator.id}${900 + this.#lives.size}`
    const stream_addr = `${this.#site}streams/${id}`
    const room: Room = { id, slot: 1, stream_addr, city: creator.location, name: '', creator, label: {} }
    this.#lives.set(id, { room, isOpen: false, counted: 0, given: new Map(), seen: new Set(), fans: 0 })
    return room
  }

  open(live: OwnLive): void {
    live.isOpen = true
    live.counted = Date.now()
  }

  close(live: OwnLive): void {
    this.count(live)
    live.isOpen = false
  }

  /** Keeps how long it has been by now: whoever closes the app ends no live. */
  count(live: OwnLive): void {
    if (!live.isOpen) return
    this.#days.add(live.room.creator.id, (Date.now() - live.counted) / 1000)
    live.counted = Date.now()
  }

  find(id: string): OwnLive | undefined {
    return this.#lives.get(id)
  }

  openOf(uid: number): Room | undefined {
    return [...this.#lives.values()].find(({ room, isOpen }) => isOpen && room.creator.id === uid)?.room
  }

  figuresOf(id: string) {
    const { given = new Map<User, number>(), seen, fans = 0 } = this.find(id) ?? {}
    const list = [...given].map(([users, gold_num]) => ({ users, gold_num }))
    list.sort((one, other) => other.gold_num - one.gold_num)
    const gold_num = list.reduce((sum, giver) => sum + giver.gold_num, 0)
    return { gold_num, new_num: fans, viewd_num: seen?.size ?? 0, give_num: list.length, list }
  }
}
