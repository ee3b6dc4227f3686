import type { RoomMessagePacket } from '../channels/room_message_queue'
import { type Field, isObject, type JsonObject, readRecord } from '../models/record'
import { loggable, nativeLogError, nativeLogInfo } from '../platform/log'
import {
  notReady,
  type RoomMessageTaker,
  RoomSpecialEffectMessage,
  roomEvents,
  roomItems,
} from './room_messages'

type Take = (message: never) => unknown
type Table<Value> = Readonly<Record<string, Value | undefined>>

/**
 * Brings room messages to those who take them: each item once to each taker, in order. A taker that fails has had the
 * item; one that cannot be read is logged and passed over, as is what nobody takes.
 */
export class RoomDispatcher {
  constructor(private readonly takers: () => readonly RoomMessageTaker[]) {}

  /** False while something of the packet is still to do. */
  readonly handle = (packet: RoomMessagePacket): boolean => {
    packet.steps ??= this.#stepsOf(packet)
    packet.steps = packet.steps.filter(step => !step())
    return packet.steps.length === 0
  }

  #stepsOf({ data, eventName }: RoomMessagePacket): (() => boolean)[] {
    const takers = this.takers()
    const event = stepsFor(
      eventName ?? '',
      data,
      roomEvents,
      takers.map(taker => taker.events),
    )
    if (event) return event
    const items = takers.map(taker => taker.items)
    return (Array.isArray(data.ms) ? data.ms : []).flatMap(item => {
      if (!isObject(item) || typeof item.tp !== 'string') return []
      return stepsFor(item.tp, item, roomItems, items) ?? stepsForOthers(item.tp, item, takers)
    })
  }
}

/** None for a message that cannot be read, null where nobody names its kind. Kinds come from outside. */
function stepsFor(kind: string, message: JsonObject, readers: Table<Field<unknown>>, takers: Table<Take>[]) {
  const takes = takers.flatMap(table => (Object.hasOwn(table, kind) ? (table[kind] ?? []) : []))
  const reader = Object.hasOwn(readers, kind) ? readers[kind] : undefined
  if (takes.length === 0 || !reader) return null
  const read = readRecord(reader, message)
  return read === null ? [] : takes.map(take => stepOf(take, read))
}

function stepsForOthers(kind: string, item: JsonObject, takers: readonly RoomMessageTaker[]) {
  const takes = takers.flatMap(taker => taker.others?.bind(taker) ?? [])
  if (takes.length === 0) nativeLogInfo(`lorvan == room message without a layer: ${kind}`)
  const read = takes.length > 0 ? readRecord(RoomSpecialEffectMessage, item) : null
  return read === null ? [] : takes.map(take => stepOf(take, read))
}

/** True when it is done. */
function stepOf(take: Take, message: unknown): () => boolean {
  return () => {
    try {
      return take(message as never) !== notReady
    } catch (error) {
      nativeLogError(`lorvan == bad room message: ${error} ${loggable(message)}`)
      return true
    }
  }
}
