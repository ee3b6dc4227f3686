import { computed, observable, observableRef } from 'mobx'
import { allConversations } from '../../app/session/conversation_lists'
import { MessageController } from '../../app/session/message_controller'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { ConversationDeletedEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { ContactType, type MessageFetchReply } from '../../net/message/conversation'
import { MessageNetManager } from '../../net/message/message_net_manager'
import { displayText, type PrivateChatMessage } from '../../net/message/private_chat_message'
import { VersionReader } from '../../net/message/version_reader'
import type { PageContext } from '../../platform/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { type ChatLine, mergeMessages, newLine, withTimes } from './chat_lines'

/** A chat that somebody has scrolled through for long is read anew when it is next opened. */
const KEPT_LINES = 500

/** The official accounts. Their conversations are fetched as another class than they are listed in. */
const OFFICIALS: readonly number[] = [100, 101]

/** The chats that were open in this session: what is being sent or half written outlasts their pages. */
export class Chats extends UsersOwn {
  readonly #chats = new Map<number, Chat>()

  protected override start(): void {
    this.on(AppEventBus, ConversationDeletedEvent, ({ peerId }) => void this.#chats.delete(peerId))
  }

  /** `contactType` is the conversation's class, where the opener knows it. */
  open(peerId: number, contactType?: number): Chat {
    const known = this.#chats.get(peerId)
    const usual = OFFICIALS.includes(peerId) ? ContactType.notice : ContactType.chat
    // A greeting stays one when it is opened from its writer's profile.
    const type = contactType ?? known?.contactType ?? usual
    const chat = known ?? new Chat(this, peerId, type)
    this.#chats.set(peerId, chat)
    if (chat.contactType !== type || chat.lines.length > KEPT_LINES) chat.readAnew(type)
    return chat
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
  /** The last line that came back into the field. */
  #returned: ChatLine | null = null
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

  readAnew(contactType: number): void {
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
    // It names the line, so that no two may have the same.
    this.#lastSeqId = Math.max(Date.now(), this.#lastSeqId + 1)
    void this.#send(newLine(text, this.#lastSeqId), context)
  }

  sendAgain(line: ChatLine, context?: PageContext): void {
    this.#drop(line)
    this.sendText(textOf(line), context)
  }

  async deleteLine({ key }: ChatLine, context?: PageContext): Promise<void> {
    // It may have arrived since the user was asked.
    const line = this.lines.find(other => other.key === key)
    if (!line) return
    const { msgid } = line.message
    if (msgid !== 0n) {
      const ownUid = shared(UserManager).currentUser?.id ?? 0
      const reply = await MessageNetManager.deleteMessage(msgid, ownUid, this.peerId, context)
      if (!reply.accepted) return makeToast(reply.text && '删除失败，请稍后重试。')
      this.#deleted.add(msgid)
      void usersOwn(MessageController).load()
    }
    this.#drop(line)
  }

  async #send(line: ChatLine, context?: PageContext): Promise<void> {
    this.lines = [...this.lines, line]
    const { seqId, type, content } = line.message
    const ask = async () =>
      this.owner.alive
        ? MessageNetManager.sendTextMessage(this.peerId, textOf(line), Number(seqId), context)
        : null
    const asked = this.#before.then(ask)
    this.#before = asked
    const reply = await asked
    if (!reply || !this.owner.alive) return
    if (!reply.accepted) {
      // An answer without a code is none: the line may have arrived all the same.
      const isUnknown = reply.code === -1
      if (isUnknown) await this.#lookFor(seqId)
      if (this.owner.alive) this.#giveBack(line, isUnknown ? '消息发送失败' : reply.text)
      return
    }
    AnalyticsTracker.trackClick({ eid: 'msg_send', obj_uid: this.peerId })
    const { msg, tips } = reply.record
    if (msg) this.#take([{ ...msg, type, seqId, isSender: true, content: content && { ...content, tips } }])
    // The line would hide that those before it did not come, too.
    if (!msg || this.reader.failure) await this.reader.load()
    this.#drop(line)
    void usersOwn(MessageController).load()
  }

  /** Takes an own line that the service has. To fetch the chat would tell its other side that it has been read. */
  async #lookFor(seqId: bigint): Promise<void> {
    const conversations = usersOwn(MessageController)
    if (conversations.isInFront(this.peerId)) return this.reader.load()
    await conversations.load()
    const last = allConversations(conversations.lists).find(({ peerId }) => peerId === this.peerId)?.lastMsg
    if (last?.isSender && last.seqId === seqId) this.#take([last])
  }

  /** Into the field, unless the user goes on already: then it stays where it is, marked. */
  #giveBack(line: ChatLine, reason: string): void {
    // It has arrived all the same.
    if (!this.lines.includes(line)) return
    makeToast(reason)
    if (this.draft || this.lines.at(-1) !== line) {
      this.lines = this.lines.map(other => (other === line ? { ...line, unsent: 'failed' } : other))
      return
    }
    this.#drop(line)
    this.draft = textOf(line)
    this.#returned = line
  }

  #take(messages: readonly PrivateChatMessage[]): void {
    const isReturned = ({ isSender, seqId }: PrivateChatMessage) =>
      isSender && seqId === this.#returned?.message.seqId
    if (this.#returned && messages.some(isReturned)) {
      // Its answer was lost, not the message.
      if (this.draft === textOf(this.#returned)) this.draft = ''
      this.#returned = null
    }
    this.lines = mergeMessages(
      this.lines,
      messages.filter(({ msgid }) => !this.#deleted.has(msgid)),
    )
  }

  #drop(line: ChatLine): void {
    this.lines = this.lines.filter(other => other !== line)
  }

  #newReader(): Chat['reader'] {
    const { peerId } = this
    const type = OFFICIALS.includes(peerId) ? ContactType.greeting : this.contactType
    const reader: Chat['reader'] = new VersionReader(this.owner, {
      ask: (version, backward, context) =>
        MessageNetManager.fetchMessages(peerId, version, type, backward, context),
      rowsOf: ({ msgs }) => msgs,
      take: messages => {
        if (this.reader === reader) this.#take(messages)
      },
    })
    return reader
  }
}

const textOf = ({ message }: ChatLine) => (message.content ? displayText(message.content) : '')
