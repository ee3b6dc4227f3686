import { isObject, type JsonObject } from '../models/record'
import { readJson } from '../platform/host/port_text'
import { loggable, nativeLogError, nativeLogInfo } from '../platform/log'

/** One message of a room, as the host delivers it. */
export class RoomMessagePacket {
  /** What is still to do for it, once it has been offered. Each step tells whether it is done now. */
  steps: (() => boolean)[] | null = null

  constructor(readonly data: JsonObject) {}

  /** Empty for a message without a header, null for a header without a name. */
  get eventName(): string | null {
    const header = this.data.b
    if (!isObject(header)) return ''
    return typeof header.ev === 'string' ? header.ev : null
  }

  toString(): string {
    return `MessageEvent{tp: ${this.eventName}, data: ${loggable(this.data)}}`
  }
}

/** True: the packet is dealt with. False: a part that must take it is not there yet, so offer it again. */
export type RoomMessageHandler = (packet: RoomMessagePacket) => boolean

/** A link or a PK concerns two rooms: what tells of it may name the one from which the viewer has come over. */
const isShared = ({ ms }: JsonObject) =>
  Array.isArray(ms) && ms.some(item => isObject(item) && /link|pk/.test(String(item.tp)))

const RETRY_AFTER = 50
const REFUSALS = 40
/** So long after a change of rooms, in milliseconds, the earlier one's messages may still be on their way. */
const CHANGING = 3000

/** Keeps the messages of the entered room in order until its page takes them, one at a time. */
export class RoomMessageQueue {
  #packets: RoomMessagePacket[] = []
  #handler: RoomMessageHandler | null = null
  #refusals = 0
  #liveId = ''
  /** When each room gave way to another one. */
  readonly #left = new Map<string, number>()

  /** Gives the messages to a page. The function given back ends that, unless a newer page has taken over. */
  setHandler(handler: RoomMessageHandler): () => void {
    this.#handler = handler
    return () => {
      if (this.#handler === handler) this.#handler = null
    }
  }

  /** Forgets what an earlier room has left, and passes over what still comes from there. */
  enter(liveId: string): void {
    if (this.#liveId) this.#left.set(this.#liveId, performance.now())
    this.#left.delete(liveId)
    this.#liveId = liveId
    this.#packets = []
    this.#refusals = 0
  }

  /** Takes a map or its JSON text. */
  push(message: unknown): void {
    const data = typeof message === 'string' ? readJson(message) : message
    if (data === null || data === undefined) return
    if (!isObject(data)) throw new TypeError('A room message is no JSON object')
    // Whatever else names another room is meant for this one: somebody there may invite to a link.
    const leftAt = this.#left.get(String(data.liveid)) ?? Number.NEGATIVE_INFINITY
    if (performance.now() - leftAt < CHANGING && !isShared(data)) return
    this.#packets.push(new RoomMessagePacket(data))
    this.#dispatchNext()
  }

  #dispatchNext = (): void => {
    const packet = this.#packets[0]
    if (!packet || !this.#handler) return
    if (this.#offer(packet, this.#handler)) this.#drop(packet)
    else if (++this.#refusals >= REFUSALS) {
      this.#drop(packet)
      nativeLogInfo(`lorvan dropMessage: ${packet}`)
    }
    if (this.#packets.length > 0) setTimeout(this.#dispatchNext, RETRY_AFTER)
  }

  /** A page that fails on a packet has had it: offered again, it would block those behind it. */
  #offer(packet: RoomMessagePacket, handler: RoomMessageHandler): boolean {
    try {
      return handler(packet)
    } catch (error) {
      nativeLogError(`lorvan ❌❌ dispatchMessage error:\n${error instanceof Error ? error.stack : error}`)
      return true
    }
  }

  /** The handler may have entered another room meanwhile, which emptied the queue. */
  #drop(packet: RoomMessagePacket): void {
    if (this.#packets[0] !== packet) return
    this.#packets.shift()
    this.#refusals = 0
  }
}
