import { observable, observableRef } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { ConversationDeletedEvent, HomeTabChangedEvent, PushMessageEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { present } from '../../models/record'
import { sendChange } from '../../net/changes'
import { ContactType, type Conversation, type ConversationListReply } from '../../net/message/conversation'
import { MessageNetManager } from '../../net/message/message_net_manager'
import { VersionReader } from '../../net/message/version_reader'
import { onNetworkBack } from '../../platform/host/connectivity'
import type { PageContext } from '../../platform/pages/page_state'
import { UsersOwn } from '../../platform/shared'
import {
  allConversations,
  countUnread,
  keyOfConversation,
  lastKeyOf,
  mergeConversations,
  noConversations,
} from './conversation_lists'

/** The user's conversations and how many messages in them are unread. From its first load on it follows the service. */
export class MessageController extends UsersOwn {
  @observableRef accessor lists = noConversations
  /** Pushed messages that no load has brought yet. */
  @observable accessor #pushed = 0
  readonly reader = new VersionReader<Conversation, ConversationListReply>(this, {
    ask: (version, backward, context) => this.#ask(version, backward, context),
    rowsOf: reply => reply.chats,
    take: conversations => this.#take(conversations),
  })
  /** Whose chats are in front. */
  #inFront: readonly number[] = []
  /** The last message of each conversation that was deleted here: older answers still have it. */
  readonly #deleted = new Map<string, bigint>()

  protected override start(): void {
    this.on(AppEventBus, PushMessageEvent, () => void this.load())
    this.on(AppEventBus, HomeTabChangedEvent, ({ tabKey }) => {
      if (tabKey === 'conversations') void this.load()
    })
    this.onLifecycle(state => {
      if (state === 'resumed') void this.load()
    })
    this.own(onNetworkBack(() => this.load()))
  }

  /** Brings what is new, or everything at first; with the context of a page that shows it. */
  readonly load = (context?: PageContext): Promise<void> => this.reader.load(context)

  get unreadTotal(): number {
    return countUnread(this.lists) + this.#pushed
  }

  /** Counts a message that was pushed, until a load brings it. */
  countPushed(senderId: number): void {
    if (!this.isInFront(senderId)) this.#pushed++
  }

  isInFront(peerId: number): boolean {
    return this.#inFront.includes(peerId)
  }

  /** While somebody's chat is in front, what they write is read at once. The function given back ends that. */
  readChat(peerId: number): () => void {
    this.#inFront = [...this.#inFront, peerId]
    this.clearUnread(peerId)
    return () => {
      this.#inFront = this.#inFront.toSpliced(this.#inFront.indexOf(peerId), 1)
      void this.load()
    }
  }

  clearUnread(peerId: number): void {
    const unread = allConversations(this.lists).filter(one => one.peerId === peerId && one.unreadCount > 0)
    if (unread.length > 0)
      this.lists = mergeConversations(
        this.lists,
        unread.map(one => ({ ...one, unreadCount: 0 })),
      )
  }

  /** The conversation goes at once, and comes back should the service not delete it: that gives false. */
  readonly removeConversation = async (chosen: Conversation, context?: PageContext): Promise<boolean> => {
    const key = keyOfConversation(chosen)
    // A letter may have come while the user was asked.
    const conversation = allConversations(this.lists).find(one => keyOfConversation(one) === key) ?? chosen
    this.#deleted.set(key, lastKeyOf(conversation))
    this.lists = mergeConversations(this.lists, [{ ...conversation, delStatus: 1 }])
    const { peerId, contactType } = conversation
    const { newest } = this.reader
    const reply = await sendChange({
      about: `conversation ${key}`,
      send: () => MessageNetManager.deleteConversation(peerId, contactType, context),
      ask: () => MessageNetManager.loadConversations(newest, false, context),
      isDone: ({ chats }) =>
        present(chats).some(one => one.delStatus !== 0 && keyOfConversation(one) === key),
      onDone: () => {
        AppEventBus.fire(new ConversationDeletedEvent(peerId))
        void this.load()
      },
    })
    if (reply.accepted) return true
    makeToast('删除失败，请稍后重试。', { type: 1 })
    this.#deleted.delete(key)
    const hasNews = allConversations(this.lists).some(one => keyOfConversation(one) === key)
    if (!hasNews) this.#take([conversation])
    return false
  }

  async #ask(version: bigint, backward: boolean, context?: PageContext) {
    const pushed = this.#pushed
    const reply = await MessageNetManager.loadConversations(version, backward, context)
    const bringsNew = !backward || version === 0n
    if (reply.accepted && bringsNew) this.#pushed -= pushed
    return reply
  }

  #take(fresh: readonly Conversation[]): void {
    const isDeletedHere = (one: Conversation) =>
      lastKeyOf(one) <= (this.#deleted.get(keyOfConversation(one)) ?? -1n)
    const current = fresh.filter(one => one.delStatus !== 0 || !isDeletedHere(one))
    this.lists = mergeConversations(
      this.lists,
      current.map(one => (this.isInFront(one.peerId) ? { ...one, unreadCount: 0 } : one)),
    )
    for (const { delStatus, contactType, peerId } of current)
      if (delStatus !== 0 && contactType !== ContactType.notice)
        AppEventBus.fire(new ConversationDeletedEvent(peerId))
  }
}
