import type { HostSettings } from '../settings'
import type { Broadcaster } from './cast'
import type { LiveDays } from './live_days'
import { OwnLives } from './own_lives'
import { type RoomLabel, roomLabel, weekStar } from './room_tags'

/** A live room, as the platform's services tell of it. */
export interface Room {
  id: string
  slot: number
  stream_addr: string
  city: string
  name: string
  creator: Broadcaster['user']
  label: RoomLabel
}

/** A room among the broadcasters in their fixed order, with its cover's badge. */
export interface LiveRoom {
  place: number
  room: Room
  cover: { week_star_url?: string }
}

const minute = 60_000
/** Of these minutes a broadcaster is live for two thirds, then rests. */
const shiftLength = 45 * minute
/** The best known open their room as the world begins, so that nobody finds it closing. */
const stars = 12

/** `rooms` bounds how many are live at once. */
type RoomSettings = Pick<HostSettings, 'rooms' | 'room'>

interface Past {
  liveDays: LiveDays
  /** Those who were given most last week. */
  weekStars: readonly number[]
}

/** Who is live now. It follows from the time since the start alone, so it needs no timers. */
export class Rooms {
  readonly #broadcasters: Broadcaster[]
  readonly #site: string
  readonly #settings: RoomSettings
  readonly #started: number
  #closed = new Set<string>()
  readonly #weekStars: readonly number[]
  readonly own: OwnLives
  /** Who holds this phone goes live with it alone. */
  phoneUid = () => 0

  constructor(broadcasters: Broadcaster[], site: string, settings: RoomSettings, past: Past) {
    this.#broadcasters = broadcasters
    this.#site = site
    this.#settings = settings
    this.#started = Date.now()
    this.own = new OwnLives(site, past.liveDays)
    this.#weekStars = past.weekStars
  }

  /**
   * A page of the live rooms. `offset` counts broadcasters, not rooms: rooms that open or close between two pages
   * repeat none and hide none.
   */
  page(offset: number, size: number): { rooms: LiveRoom[]; offset: number; more: boolean } {
    const all = this.live().filter(({ place }) => place >= offset)
    const page = all.slice(0, size)
    return {
      rooms: page,
      offset: (page.at(-1)?.place ?? offset - 1) + 1,
      more: all.length > page.length,
    }
  }

  ofUser(uid: number): Room | undefined {
    return this.own.openOf(uid) ?? this.live().find(({ room }) => room.creator.id === uid)?.room
  }

  find(id: string): Room | undefined {
    const own = this.own.find(id)
    return own ? (own.isOpen ? own.room : undefined) : this.live().find(({ room }) => room.id === id)?.room
  }

  /** Whoever broadcasts, or did, under this live id. */
  broadcaster(id: string): Broadcaster | undefined {
    return this.#broadcasters.find(({ user }) => user.id === Math.floor(Number(id) / 1000))
  }

  /** Also a room that has closed. */
  known(id: string): Room | undefined {
    const own = this.own.find(id)
    if (own) return own.room
    const broadcaster = this.broadcaster(id)
    return broadcaster && this.#room(broadcaster, this.#broadcasters.indexOf(broadcaster), id)
  }

  /** The number of the broadcaster's picture; 0 when the room is unknown. */
  pictureOf(id: string): number {
    return Number(/p(\d+)\.webp$/.exec(this.broadcaster(id)?.user.portrait ?? '')?.[1] ?? 0)
  }

  /** Ends a live before its time. */
  close(id: string): void {
    const own = this.own.find(id)
    if (own) this.own.close(own)
    else this.#closed.add(id)
  }

  live(at = Date.now()): LiveRoom[] {
    const live: LiveRoom[] = []
    for (const [place, broadcaster] of this.#broadcasters.entries()) {
      const time = at - this.#started + (place < stars ? 0 : (place * 13 * minute) % shiftLength)
      const id = `${broadcaster.user.id}${String(Math.floor(time / shiftLength) + 1).padStart(3, '0')}`
      const works = time % shiftLength < (shiftLength * 2) / 3 && !this.#closed.has(id)
      const isElsewhere = broadcaster.user.id !== this.phoneUid()
      if (works && isElsewhere && live.length < this.#settings.rooms) {
        const room = this.#room(broadcaster, place, id)
        live.push({ place, room, cover: this.#isWeekStar(broadcaster) ? weekStar(this.#site) : {} })
      }
    }
    return live
  }

  #isWeekStar({ user }: Broadcaster): boolean {
    return this.#weekStars.includes(user.id)
  }

  #room(broadcaster: Broadcaster, place: number, id: string): Room {
    const { user, roomName } = broadcaster
    return {
      id,
      slot: 1,
      stream_addr: `${this.#site}streams/${id}`,
      city: user.location,
      name: this.#settings.room.has('untitled') ? '' : roomName,
      creator: user,
      label: roomLabel(this.#site, broadcaster, place, this.#isWeekStar(broadcaster)),
    }
  }
}
