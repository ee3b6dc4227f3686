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

/** Items that concern every room, whichever room they name. */
function isSiteWide({ tp, type }: JsonObject): boolean {
  // Of the lines that cross the picture only a horn is heard everywhere.
  return (
    ['bcst', 'room_boardcast', 'popup'].includes(String(tp)) || (tp === 'barrage' && type === 'big_speaker')
  )
}

const RETRY_AFTER = 50
const REFUSALS = 40

/** Keeps the messages of the entered room in order until its page takes them, one at a time. */
export class RoomMessageQueue {
  #packets: RoomMessagePacket[] = []
  #handler: RoomMessageHandler | null = null
  #refusals = 0
  #liveId = ''

  /** Gives the messages to a page. The function given back ends that, unless a newer page has taken over. */
  setHandler(handler: RoomMessageHandler): () => void {
    this.#handler = handler
    return () => {
      if (this.#handler === handler) this.#handler = null
    }
  }

  /** Forgets what an earlier room has left, and takes messages of this room only. */
  enter(liveId: string): void {
    this.#liveId = liveId
    this.#packets = []
    this.#refusals = 0
  }

  /** Takes a map or its JSON text. */
  push(message: unknown): void {
    const data = typeof message === 'string' ? readJson(message) : message
    if (data === null || data === undefined) return
    if (!isObject(data)) throw new TypeError('A room message is no JSON object')
    const isElsewhere = data.liveid && this.#liveId && String(data.liveid) !== this.#liveId
    const ours = isElsewhere ? siteWideItems(data) : data
    if (!ours) return
    this.#packets.push(new RoomMessagePacket(ours))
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

/** What another room's message holds for this one. */
function siteWideItems({ ms }: JsonObject): JsonObject | null {
  const items = Array.isArray(ms) ? ms.filter(item => isObject(item) && isSiteWide(item)) : []
  return items.length > 0 ? { ms: items } : null
}
