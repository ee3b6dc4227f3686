import { Kept } from '../kept'
import type { Content, Letter } from './letter'

/** Longer than a plain number holds, as the platform's are. */
const firstVersion = 9_100_000_000_000_000_000n

const pageSize = 20

export interface Conversation {
  peer: number
  /** Somebody wrote, and the owner has not answered. */
  greeting: boolean
  unread: number
  closed: boolean
  version: bigint
  /** By their versions. */
  letters: Letter[]
}

export interface NewLetter {
  peer: number
  mine: boolean
  greeting: boolean
  content: Content
  time: number
  seq: number
}

type Event = { letter: NewLetter } | { read: number } | { deleted: bigint } | { closed: number }

/** A part of what has versions, and the version from which to go on. */
interface Page<T> {
  items: T[]
  next: bigint
  more: boolean
}

/**
 * Everything that has versions is given out in the same way. Looking back: the newest page below a version, 0 being
 * above all. Else all that is above it. With nothing to give, the version stays as it is.
 */
function pageOf<T extends { version: bigint }>(all: T[], version: bigint, back: boolean): Page<T> {
  if (!back) {
    const items = all.filter(one => one.version > version)
    return { items, next: items.at(-1)?.version ?? version, more: false }
  }
  const older = version === 0n ? all : all.filter(one => one.version < version)
  const items = older.slice(-pageSize)
  return { items, next: items[0]?.version ?? version, more: older.length > items.length }
}

/** One user's private messages. Whatever happens in it gets the next version, and happens again at the next start. */
export class Mailbox {
  readonly #events: Kept<Event[]>
  readonly #conversations = new Map<number, Conversation>()
  #version = firstVersion

  /** `past` was there before anything else happened. */
  constructor(uid: number, past: NewLetter[], unread: Map<number, number>) {
    this.#events = new Kept<Event[]>(`mail.${uid}`, [])
    for (const letter of past) this.#apply({ letter })
    for (const one of this.#conversations.values()) one.unread = unread.get(one.peer) ?? 0
    for (const event of this.#events.value) this.#apply(event)
  }

  conversation(peer: number): Conversation | undefined {
    return this.#conversations.get(peer)
  }

  conversations(version: bigint, back: boolean): Page<Conversation> {
    const all = [...this.#conversations.values()].sort((one, other) => (one.version < other.version ? -1 : 1))
    return pageOf(back ? all.filter(({ closed }) => !closed) : all, version, back)
  }

  letters(peer: number, version: bigint, back: boolean): Page<Letter> {
    return pageOf(this.#conversations.get(peer)?.letters ?? [], version, back)
  }

  put(letter: NewLetter): Letter {
    this.#happen({ letter })
    return this.#conversations.get(letter.peer)?.letters.at(-1) as Letter
  }

  read(peer: number): void {
    if (this.#conversations.get(peer)?.unread) this.#happen({ read: peer })
  }

  delete(id: bigint): void {
    this.#happen({ deleted: id })
  }

  close(peer: number): void {
    this.#happen({ closed: peer })
  }

  #happen(event: Event): void {
    this.#events.value = [...this.#events.value, event]
    this.#apply(event)
  }

  #apply(event: Event): void {
    const version = ++this.#version
    if ('letter' in event) this.#add(event.letter, version)
    else if ('read' in event) this.#change(event.read, { unread: 0, version })
    else if ('closed' in event) this.#change(event.closed, { unread: 0, closed: true, letters: [], version })
    else {
      for (const { peer, letters } of this.#conversations.values()) {
        const letter = letters.find(({ id }) => id === event.deleted)
        if (!letter) continue
        const others = letters.filter(one => one !== letter)
        this.#change(peer, { letters: [...others, { ...letter, deleted: true, version }], version })
      }
    }
  }

  #add({ peer, mine, greeting, ...letter }: NewLetter, version: bigint): void {
    const known = this.#conversations.get(peer)
    const letters = known?.letters ?? []
    letters.push({ ...letter, mine, id: version, version, deleted: false })
    this.#conversations.set(peer, {
      peer,
      letters,
      version,
      greeting: !mine && (known ? known.greeting : greeting),
      unread: mine ? 0 : (known?.unread ?? 0) + 1,
      closed: false,
    })
  }

  #change(peer: number, change: Partial<Conversation>): void {
    const conversation = this.#conversations.get(peer)
    if (conversation) Object.assign(conversation, change)
  }
}
