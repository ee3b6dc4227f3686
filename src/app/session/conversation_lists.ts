import { ContactType, type Conversation, conversationSummary } from '../../net/message/conversation'

/** The user's conversations by their class, each list newest first. */
export interface ConversationLists {
  /** Private chats, and one entry each for all greetings and for all notices. */
  conversations: Conversation[]
  greetings: Conversation[]
  notices: Conversation[]
}

export const noConversations: ConversationLists = { conversations: [], greetings: [], notices: [] }

/** The conversations themselves, without the entries that stand for many. */
export function allConversations({ conversations, greetings, notices }: ConversationLists): Conversation[] {
  const chats = conversations.filter(({ contactType }) => contactType === ContactType.chat)
  return [...chats, ...greetings, ...notices]
}

/** Somebody may have greeted the user before they began to chat: those are two conversations. */
export const keyOfConversation = ({ contactType, peerId }: Conversation) => `${contactType} ${peerId}`

/**
 * Takes fresh entries in: a known one is replaced, and a deleted one goes. Notices cannot be deleted. An older page that
 * was long on its way holds what has changed since as it was.
 */
export function mergeConversations(
  held: ConversationLists,
  fresh: readonly Conversation[],
): ConversationLists {
  const all = new Map(allConversations(held).map(entry => [keyOfConversation(entry), entry]))
  for (const entry of fresh) {
    const known = all.get(keyOfConversation(entry))
    if (known && known.versionId > entry.versionId) continue
    if (entry.delStatus === 0 || entry.contactType === ContactType.notice)
      all.set(keyOfConversation(entry), entry)
    else all.delete(keyOfConversation(entry))
  }
  const listOf = (type: number) =>
    [...all.values()].filter(({ contactType }) => contactType === type).sort(newestFirst)
  const chats = listOf(ContactType.chat)
  const notices = listOf(ContactType.notice)
  // Whoever the user chats with greets no more.
  const partners = new Set(chats.map(({ peerId }) => peerId))
  const greetings = listOf(ContactType.greeting).filter(({ peerId }) => !partners.has(peerId))
  const summaries = [
    summaryOf(ContactType.greeting, greetings, partners),
    summaryOf(ContactType.notice, notices),
  ].filter(entry => entry !== null)
  return { conversations: [...chats, ...summaries].sort(newestFirst), greetings, notices }
}

export function countUnread({ conversations }: ConversationLists): number {
  return conversations.reduce((sum, { unreadCount }) => sum + unreadCount, 0)
}

/** The entry for a whole class, from its newest conversation; none when that is from someone the user chats with. */
function summaryOf(contactType: number, group: Conversation[], partners?: Set<number>): Conversation | null {
  const lastMsg = group.find(entry => entry.delStatus === 0 && entry.lastMsg)?.lastMsg
  if (!lastMsg || partners?.has(lastMsg.sendId)) return null
  return conversationSummary(contactType, lastMsg, group)
}

/** Conversations without a message come last. */
function newestFirst(one: Conversation, other: Conversation): number {
  const [key, otherKey] = [lastKeyOf(one), lastKeyOf(other)]
  return key === otherKey ? 0 : key > otherKey ? -1 : 1
}

/** Where its last message lies among all others. */
export const lastKeyOf = ({ lastMsg }: Conversation) => lastMsg?.sortKey ?? 0n
