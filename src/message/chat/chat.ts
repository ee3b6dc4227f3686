import { computed, observable, observableRef } from 'mobx'
import { allConversations } from '../../app/session/conversation_lists'
import { MessageController } from '../../app/session/message_controller'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { ConversationDeletedEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { present } from '../../models/record'
import { sendChange } from '../../net/changes'
import { ContactType, type Conversation, type MessageFetchReply } from '../../net/message/conversation'
import { MessageNetManager } from '../../net/message/message_net_manager'
import { displayText, type PrivateChatMessage } from '../../net/message/private_chat_message'
import { VersionReader } from '../../net/message/version_reader'
import { lookTwice } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { type ChatLine, mergeMessages, newLine, withTimes } from './chat_lines'
import { Drafts } from './drafts'

/** A chat that somebody has scrolled through for long is read anew when it is next opened. */
const KEPT_LINES = 500

/** The official accounts. Their conversations are fetched as another class than they are listed in. */
const OFFICIALS: readonly number[] = [100, 101]

/** The chats that were open in this session: what is being sent or half written outlasts their pages. */
export class Chats extends UsersOwn {
  readonly #chats = new Map<number, Chat>()

  protected override start(): void {
    // What is half written may have begun since.
    this.on(AppEventBus, ConversationDeletedEvent, ({ peerId }) => this.#chats.get(peerId)?.readAnew())
  }

  /** `contactType` is the conversation's class, where the opener knows it. */
  open(peerId: number, contactType?: number): Chat {
    const known = this.#chats.get(peerId)
    const usual = OFFICIALS.includes(peerId) ? ContactType.notice : ContactType.chat
    // A greeting stays one when it is opened from its writer's profile.
    const { lists } = usersOwn(MessageController)
    const listed = allConversations(lists).find(one => one.peerId === peerId)
    const type = contactType ?? listed?.contactType ?? known?.contactType ?? usual
    const chat = known ?? new Chat(this, peerId, type)
    this.#chats.set(peerId, chat)
    if (!known) void usersOwn(Drafts).follow(chat)
    if (chat.contactType !== type || chat.lines.length > KEPT_LINES) chat.readAnew(type)
    return chat
  }

  /** Takes away with the conversation what was half written in it, but nothing that begins meanwhile. */
  async delete(conversation: Conversation, context?: PageContext): Promise<void> {
    const chat = this.#chats.get(conversation.peerId)
    const { draft, lines = [] } = chat ?? {}
    const isDeleted = await usersOwn(MessageController).removeConversation(conversation, context)
    if (!isDeleted) return
    if (!chat) return usersOwn(Drafts).forget(conversation.peerId)
    if (chat.draft === draft) chat.draft = ''
    chat.lines = chat.lines.filter(line => !lines.includes(line))
  }
}

/** What the user and somebody else have written to each other. */
export class Chat {
  /** Oldest first. */
  @observableRef accessor lines: readonly ChatLine[] = []
  /** What is written in the field. */
  @observable accessor draft = ''
  @observableRef accessor reader: VersionReader<PrivateChatMessage, MessageFetchReply>
  /** Answers under way still have them. */
  readonly #deleted = new Set<bigint>()
  /** Lines without an answer, by their keys: they may have arrived all the same. */
  readonly #unanswered = new Map<string, ChatLine>()
  #lastSeqId = 0
  /** The line before. They arrive in the order in which they were written. */
  #before: Promise<unknown> = Promise.resolve()

  constructor(
    readonly owner: Chats,
    readonly peerId: number,
    public contactType: number,
  ) {
    this.reader = this.#newReader()
  }

  readAnew(contactType = this.contactType): void {
    this.contactType = contactType
    this.reader = this.#newReader()
    this.lines = this.lines.filter(line => line.unsent)
  }

  /** Notices are only read. */
  get canWrite(): boolean {
    return this.contactType !== ContactType.notice
  }

  @computed get linesWithTimes(): readonly ChatLine[] {
    return withTimes(this.lines)
  }

  /** Blanks can be meant. */
  sendText(text: string, context?: PageContext): void {
    if (!text) return
    const unanswered = [...this.#unanswered.values()].find(line => textOf(line) === text)
    // It names the line, so that no two may have the same.
    this.#lastSeqId = Math.max(Date.now(), this.#lastSeqId + 1)
    if (unanswered) this.sendAgain(unanswered, context)
    else void this.#send(newLine(text, this.#lastSeqId), context)
  }

  sendAgain(line: ChatLine, context?: PageContext): void {
    const unanswered = this.#unanswered.get(line.key)
    this.#unanswered.delete(line.key)
    this.#dropUnsent(line)
    if (unanswered) void this.#send(unanswered, context, { isAgain: true })
    else this.sendText(textOf(line), context)
  }

  async deleteLine({ key }: ChatLine, context?: PageContext): Promise<void> {
    // It may have arrived since the user was asked.
    const line = this.lines.find(other => other.key === key)
    if (!line) return
    const { msgid, versionId } = line.message
    if (msgid === 0n) return this.#dropUnsent(line)
    const ownUid = shared(UserManager).currentUser?.id ?? 0
    const reply = await sendChange({
      about: `letter ${msgid}`,
      send: () => MessageNetManager.deleteMessage(msgid, ownUid, this.peerId, context),
      ask: () => this.#fetch(versionId && versionId + 1n, true, context),
      isDone: ({ msgs }) => !present(msgs).some(other => other.msgid === msgid && other.deleteFlag !== 1),
      onDone: () => {
        this.#deleted.add(msgid)
        this.#take([])
        void usersOwn(MessageController).load()
      },
    })
    if (!reply.accepted) makeToast('删除失败，请稍后重试。', { type: 1 })
  }

  async #send(line: ChatLine, context?: PageContext, { isAgain = false } = {}): Promise<void> {
    this.lines = [...this.lines, line]
    const { seqId, type, content } = line.message
    const ask = async () => {
      // Better not at all than twice.
      if (isAgain && (await this.#find(line)) !== false) return this.#giveBack(line)
      if (!this.owner.alive) return
      return MessageNetManager.sendTextMessage(this.peerId, textOf(line), Number(seqId), context)
    }
    const asked = this.#before.then(ask)
    this.#before = asked
    const reply = await asked
    if (!reply || !this.owner.alive) return
    if (!reply.accepted) {
      // An answer without a code is none.
      const isUnanswered = reply.code === -1
      if (isUnanswered && !reply.unsent)
        await lookTwice(
          () => this.#find(line),
          Boolean,
          () => this.owner.alive,
        )
      return this.#giveBack(line, isUnanswered ? undefined : reply.text)
    }
    AnalyticsTracker.trackClick({ eid: 'msg_send', obj_uid: this.peerId })
    const { msg, tips } = reply.record
    if (msg) this.#take([{ ...msg, type, seqId, isSender: true, content: content && { ...content, tips } }])
    // The line would hide that those before it did not come, too.
    if (!msg || this.reader.failure) await this.reader.load()
    this.#dropUnsent(line)
    void usersOwn(MessageController).load()
  }

  /**
   * Whether the service has an own line, which is taken then; null where nobody says. To fetch the chat would tell its
   * other side that it has been read.
   */
  async #find({ message: { seqId } }: ChatLine): Promise<boolean | null> {
    const isIt = (message: PrivateChatMessage | null | undefined) =>
      !!message && message.msgid !== 0n && message.isSender && message.seqId === seqId
    const conversations = usersOwn(MessageController)
    const isRead = conversations.isInFront(this.peerId)
    if (isRead) await this.reader.load()
    else {
      await conversations.load()
      const chat = allConversations(conversations.lists).find(({ peerId }) => peerId === this.peerId)
      if (chat?.lastMsg && isIt(chat.lastMsg)) this.#take([chat.lastMsg])
    }
    if (this.lines.some(({ message }) => isIt(message))) return true
    return isRead && !this.reader.failure ? false : null
  }

  /**
   * Into the field, unless the user goes on already: then it stays where it is, marked. Without a reason nobody knows
   * what became of it.
   */
  #giveBack(line: ChatLine, reason?: string): void {
    // It has arrived all the same.
    if (!this.owner.alive || !this.lines.includes(line)) return
    if (reason === undefined) this.#unanswered.set(line.key, line)
    makeToast(reason ?? '消息发送失败', { type: reason === undefined ? 1 : 0 })
    if (this.draft || this.lines.at(-1) !== line) {
      this.lines = this.lines.map(other => (other === line ? { ...line, unsent: 'failed' } : other))
      return
    }
    this.#dropUnsent(line)
    this.draft = textOf(line)
  }

  #take(messages: readonly PrivateChatMessage[]): void {
    const arrived = new Set(messages.filter(({ isSender }) => isSender).map(({ seqId }) => seqId))
    for (const [key, line] of this.#unanswered) {
      if (!arrived.has(line.message.seqId)) continue
      // Its answer was lost, not the line.
      this.#unanswered.delete(key)
      if (this.draft === textOf(line)) this.draft = ''
    }
    this.lines = mergeMessages(this.lines, messages).filter(
      ({ message }) => !this.#deleted.has(message.msgid),
    )
  }

  #dropUnsent({ key }: ChatLine): void {
    this.lines = this.lines.filter(other => other.key !== key || !other.unsent)
  }

  #fetch(version: bigint, backward: boolean, context?: PageContext) {
    const type = OFFICIALS.includes(this.peerId) ? ContactType.greeting : this.contactType
    return MessageNetManager.fetchMessages(this.peerId, version, type, backward, context)
  }

  #newReader(): Chat['reader'] {
    const reader: Chat['reader'] = new VersionReader(this.owner, {
      ask: (version, backward, context) => this.#fetch(version, backward, context),
      rowsOf: ({ msgs }) => msgs,
      take: messages => {
        if (this.reader === reader) this.#take(messages)
      },
    })
    return reader
  }
}

const textOf = ({ message }: ChatLine) => (message.content ? displayText(message.content) : '')
