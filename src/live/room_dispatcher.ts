import type { RoomMessagePacket } from '../channels/room_message_queue'
import { isObject, type JsonObject } from '../models/record'
import { loggable, nativeLogError, nativeLogInfo } from '../platform/log'

/** Takes a message or one of its items. False: not ready, so it is offered again. */
export type TakeMessage = (message: JsonObject) => unknown

export interface RoomMessageTaker {
  readonly events: Record<string, TakeMessage>
  readonly items: Record<string, TakeMessage>
  others?(item: JsonObject): unknown
}

/**
 * Brings room messages to those who take them: each item once to each taker, in order. A taker that fails has had the
 * item. What nobody takes is logged and done.
 */
export class RoomDispatcher {
  constructor(private readonly takers: () => readonly RoomMessageTaker[]) {}

  /** False while something of the packet is still to do. */
  readonly handle = (packet: RoomMessagePacket): boolean => {
    packet.steps ??= this.#stepsOf(packet)
    packet.steps = packet.steps.filter(step => step() === false)
    return packet.steps.length === 0
  }

  #stepsOf({ data, eventName }: RoomMessagePacket): (() => unknown)[] {
    const takers = this.takers()
    const byEvent = takers.flatMap(taker => taker.events[eventName ?? ''] ?? [])
    if (byEvent.length > 0) return byEvent.map(take => guarded(take, data))
    const items = Array.isArray(data.ms) ? data.ms : []
    return items.flatMap(item => {
      if (!isObject(item) || typeof item.tp !== 'string') return []
      const kind = item.tp
      const byKind = takers.flatMap(taker => taker.items[kind] ?? [])
      if (byKind.length > 0) return byKind.map(take => guarded(take, item))
      const others = takers.flatMap(taker => taker.others?.bind(taker) ?? [])
      if (others.length === 0) nativeLogInfo(`lorvan == room message without a layer: ${kind}`)
      return others.map(take => guarded(take, item))
    })
  }
}

function guarded(take: TakeMessage, message: JsonObject): () => unknown {
  return () => {
    try {
      return take(message)
    } catch (error) {
      nativeLogError(`lorvan == bad room message: ${error} ${loggable(message)}`)
    }
  }
}
