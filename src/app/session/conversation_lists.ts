import { ContactType, type Conversation, conversationSummary } from '../../net/message/conversation'

/** The user's conversations by their class, each list newest first. */
export interface ConversationLists {
  /** Private chats, and one entry each for all greetings and for all notices. */
  conversations: Conversation[]
  greetings: Conversation[]
  notices: Conversation[]
}

export const noConversations: ConversationLists = { conversations: [], greetings: [], notices: [] }

/** Takes fresh entries in: a known one is replaced, a new one is added unless it is deleted. */
export function mergeConversations(held: ConversationLists, fresh: Conversation[]): ConversationLists {
  const lists = {
    conversations: [...held.conversations],
    greetings: [...held.greetings],
    notices: [...held.notices],
  }
  for (const entry of fresh) takeIn(lists, entry)
  const chats = lists.conversations.filter(({ contactType }) => contactType === ContactType.chat)
  const partners = new Set(chats.map(({ peerId }) => peerId))
  const greetings = lists.greetings.filter(({ peerId }) => !partners.has(peerId)).sort(newestFirst)
  const notices = lists.notices.sort(newestFirst)
  const summaries = [
    summaryOf(ContactType.greeting, greetings, partners),
    summaryOf(ContactType.notice, notices),
  ].filter(entry => entry !== null)
  return { conversations: [...chats, ...summaries].sort(newestFirst), greetings, notices }
}

export function countUnread({ conversations }: ConversationLists): number {
  return conversations.reduce((sum, { unreadCount }) => sum + unreadCount, 0)
}

function takeIn({ conversations, greetings, notices }: ConversationLists, entry: Conversation): void {
  const { contactType, delStatus } = entry
  const holders =
    contactType === ContactType.greeting ? [conversations, greetings, notices] : [conversations, notices]
  let known = false
  for (const list of holders) {
    const place = list.findIndex(({ peerId }) => peerId === entry.peerId)
    if (place < 0) continue
    list[place] = entry
    known = true
  }
  if (known) return
  if (contactType === ContactType.notice) notices.push(entry)
  else if (delStatus !== 0) return
  else if (contactType === ContactType.chat) conversations.push(entry)
  else if (contactType === ContactType.greeting) greetings.push(entry)
}

/** The entry for a whole class, from its newest conversation; none when that is from someone the user chats with. */
function summaryOf(contactType: number, group: Conversation[], partners?: Set<number>): Conversation | null {
  const lastMsg = group.find(({ delStatus }) => delStatus === 0)?.lastMsg
  if (!lastMsg || partners?.has(lastMsg.sendId)) return null
  return conversationSummary(contactType, lastMsg, group)
}

/** Conversations without a message come last. */
function newestFirst(a: Conversation, b: Conversation): number {
  const [keyA, keyB] = [a.lastMsg?.sortKey ?? 0n, b.lastMsg?.sortKey ?? 0n]
  return keyA === keyB ? 0 : keyA > keyB ? -1 : 1
}
