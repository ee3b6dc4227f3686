import { observableRef } from 'mobx'
import { MessageNetManager } from '../../net/message/message_net_manager'
import { countUnread, mergeConversations, noConversations } from './conversation_lists'
import { UnreadCounter } from './unread_counter'
import { UserManager } from './user_manager'

/** The user's conversations. One instance is registered. */
export class MessageController {
  @observableRef accessor lists = noConversations

  /** Where the next load goes on. */
  versionId = 0n
  loading = false
  #uid = 0

  /** Loads what came since a version, or everything anew for 0. One load at a time: another call does nothing. */
  async loadConversations(versionId: bigint, { history = true } = {}): Promise<void> {
    const uid = UserManager.instance.currentUser?.id ?? 0
    // What belongs to a user who has logged out must not reach the next one.
    if (uid !== this.#uid) this.reset()
    if (this.loading) return
    this.#uid = uid
    this.loading = true
    const reply = await MessageNetManager.loadConversations(versionId, history)
    if (uid !== this.#uid) return
    this.loading = false
    if (!reply.accepted || !reply.record.chats) return
    this.versionId = reply.record.nextVersionId
    const chats = reply.record.chats.filter(chat => chat !== null)
    this.lists = mergeConversations(versionId === 0n ? noConversations : this.lists, chats)
    UnreadCounter.instance.total = countUnread(this.lists)
  }

  reset(): void {
    this.lists = noConversations
    this.versionId = 0n
    this.loading = false
    UnreadCounter.instance.total = 0
  }
}
