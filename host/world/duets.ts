import type { HostSettings } from '../settings'
import { Contest } from './contest'
import type { Room, Rooms } from './rooms'

/** Two live rooms that are linked: each shows both broadcasters. */
export interface Duet {
  id: string
  rooms: readonly [Room, Room]
  /** Milliseconds, like all times here. */
  begun: number
  /** The latest PK, also when it is over. */
  contest?: Contest
  contests: number
  /** Until when nobody notices that one of them is gone. */
  missedAt?: number
}

/** After a PK they talk, before the next one begins or each goes on alone. */
const talk = 30_000
const rest = 60_000
const contestsInRow = 2
/** In which whoever is found for a link stays live. */
const minutes = Array.from({ length: 10 }, (_, place) => (place + 1) * 60_000)

/** These like to be linked: 2007, 2009, 2011, 2015 and so on. The best known have their evening to themselves. */
const isSociable = ({ creator }: Room) => [1, 3, 7].includes(creator.id % 8) && creator.id % 1000 > 5

type DuetSettings = Pick<HostSettings, 'pk' | 'room'>

/** Who is linked with whom now. Whoever asks calls `refresh` first: what happened meanwhile follows from the time. */
export class Duets {
  readonly #rooms: Rooms
  readonly #settings: DuetSettings
  #all: Duet[] = []
  #made = 0
  #refreshed = 0
  /** When each broadcaster was linked last. */
  readonly #parted = new Map<number, number>()

  constructor(rooms: Rooms, settings: DuetSettings) {
    this.#rooms = rooms
    this.#settings = settings
  }

  of(liveId: string): Duet | undefined {
    return this.#all.find(({ rooms }) => rooms.some(({ id }) => id === liveId))
  }

  /** The room with which this one is linked. */
  partnerOf(liveId: string): Room | undefined {
    return this.of(liveId)?.rooms.find(({ id }) => id !== liveId)
  }

  /** A PK by its id, as long as the two are linked. */
  contest(id: string): Contest | undefined {
    return this.#all.find(({ contest }) => contest?.id === id)?.contest
  }

  link(one: Room, other: Room, begun = Date.now()): Duet {
    const duet: Duet = {
      id: `8${String(++this.#made).padStart(6, '0')}`,
      rooms: [one, other],
      begun,
      contests: 0,
    }
    this.#all.push(duet)
    return duet
  }

  /** Lets the two begin a PK. */
  fight(duet: Duet, begun = Date.now()): void {
    const uids = duet.rooms.map(({ creator }) => creator.id)
    duet.contest = new Contest(uids, this.#settings.pk, begun)
    duet.contests++
  }

  part(duet: Duet, at = Date.now()): void {
    this.#all = this.#all.filter(one => one !== duet)
    for (const { creator } of duet.rooms) this.#parted.set(creator.id, at)
  }

  /** A live room that is free for another one, of somebody who does not go home in the middle of it. */
  partnerFor(liveId: string): Room | undefined {
    const later = minutes.map(time => new Set(this.#rooms.live(Date.now() + time).map(({ room }) => room.id)))
    const free = this.#rooms
      .live()
      .filter(({ room: { id } }) => id !== liveId && !this.of(id) && later.every(ids => ids.has(id)))
    return free[Math.floor(Math.random() * free.length)]?.room
  }

  refresh(): void {
    const now = Date.now()
    const live = this.#rooms.live().map(({ room }) => room)
    const ids = new Set(live.map(({ id }) => id))
    const isOpen = ({ id }: Room) => ids.has(id) || this.#rooms.own.find(id)?.isOpen
    for (const duet of this.#all) {
      if (!duet.rooms.every(isOpen)) {
        if (now >= (duet.missedAt ?? 0)) this.part(duet)
      } else if (!duet.rooms.some(({ id }) => this.#rooms.own.find(id))) this.#goOn(duet, now)
    }
    if (!this.#settings.room.has('quiet')) this.#findPairs(live, now)
    this.#refreshed = now
  }

  /** Broadcasters of the hall fight again, or say goodbye. */
  #goOn(duet: Duet, now: number): void {
    const next = (duet.contest?.over ?? duet.begun) + talk
    if (now < next) return
    if (duet.contests >= contestsInRow) {
      this.part(duet, next)
      return
    }
    this.fight(duet, next)
    this.#goOn(duet, now)
  }

  /** Spread over the time in which nobody looked, so that they are not all at the same point. */
  #findPairs(live: Room[], now: number): void {
    const isFree = (room: Room) => !this.of(room.id) && now - (this.#parted.get(room.creator.id) ?? 0) > rest
    const free = live.filter(room => isSociable(room) && isFree(room))
    for (let place = 0; place + 1 < free.length; place += 2) {
      const [one, other] = free.slice(place, place + 2) as [Room, Room]
      const passed = (0.3 + place * 0.31) % 1.2
      const begun = now - Math.min(now - this.#refreshed, passed * this.#settings.pk * 1000)
      this.fight(this.link(one, other, begun), begun)
    }
  }
}
