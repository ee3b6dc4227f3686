import { newRecord } from '../../models/record'
import { MessageContent, MessageType, PrivateChatMessage } from '../../net/message/private_chat_message'

/** One line of a chat: a message, the time or a hint. */
export interface ChatLine {
  /** Stays when a sent message gets its id. */
  key: string
  message: PrivateChatMessage
  /** Of the user's own lines that the service does not have yet. */
  unsent?: 'sending' | 'failed'
}

/** Longer pauses than this between two messages show the time. Seconds. */
const PAUSE = 300

/** A message that is on its way to the service. */
export function newLine(text: string, seqId: number): ChatLine {
  const message = newRecord(PrivateChatMessage, {
    type: MessageType.text,
    isSender: true,
    seqId: BigInt(seqId),
    createTime: Math.floor(seqId / 1000),
    content: newRecord(MessageContent, { textContent: { content: text } }),
  })
  return { key: `own ${seqId}`, message, unsent: 'sending' }
}

/**
 * Takes messages in, each once and in its place. What is on its way stays below them until it comes back from the
 * service. Messages that have been deleted go.
 */
export function mergeMessages(held: readonly ChatLine[], fresh: readonly PrivateChatMessage[]): ChatLine[] {
  const lines = new Map(held.map(line => [idOf(line.message), line]))
  for (const message of fresh) {
    const id = idOf(message)
    const unsent = message.isSender ? lines.get(ownId(message.seqId)) : undefined
    if (unsent) lines.delete(ownId(message.seqId))
    if (message.deleteFlag === 1) lines.delete(id)
    else if (!lines.has(id)) lines.set(id, { key: unsent?.key ?? id, message })
  }
  return [...lines.values()].sort(oldestFirst)
}

/** The lines with the times and the hints between them. */
export function withTimes(lines: readonly ChatLine[]): ChatLine[] {
  const shown: ChatLine[] = []
  let before = Number.NEGATIVE_INFINITY
  for (const line of lines) {
    const { createTime, content } = line.message
    if (createTime - before > PAUSE) shown.push(extraLine(line, MessageType.time))
    if (content?.tips) shown.push(extraLine(line, MessageType.tip))
    shown.push(line)
    before = createTime
  }
  return shown
}

/** False for the times and the hints. */
export const isWritten = ({ message: { type } }: ChatLine): boolean =>
  type !== MessageType.time && type !== MessageType.tip

function extraLine({ key, message }: ChatLine, type: number): ChatLine {
  const { createTime, content } = message
  return { key: `${type} ${key}`, message: newRecord(PrivateChatMessage, { type, createTime, content }) }
}

const ownId = (seqId: bigint) => `own ${seqId}`

/** Without an id of the service, the phone's own. */
const idOf = ({ msgid, seqId }: PrivateChatMessage) => (msgid === 0n ? ownId(seqId) : String(msgid))

/** What the service does not have yet comes last. */
function oldestFirst({ message: one }: ChatLine, { message: other }: ChatLine): number {
  if (one.msgid === 0n || other.msgid === 0n) return Number(one.msgid === 0n) - Number(other.msgid === 0n)
  // The answer to a letter may leave out its key.
  if (!one.sortKey || !other.sortKey) return compare(one.msgid, other.msgid)
  return compare(one.sortKey, other.sortKey)
}

const compare = (one: bigint, other: bigint) => (one < other ? -1 : Number(one > other))
