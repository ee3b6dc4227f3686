import { observableRef } from 'mobx'
import { MessageNetManager } from '../../net/message/message_net_manager'
import { UsersOwn, usersOwn } from '../../platform/shared'
import { countUnread, mergeConversations, noConversations } from './conversation_lists'
import { UnreadCounter } from './unread_counter'

/** The user's conversations. */
export class MessageController extends UsersOwn {
  @observableRef accessor lists = noConversations

  /** Where the next load goes on. */
  versionId = 0n

  /** Loads what came since a version, or everything anew for 0. One load at a time: another call does nothing. */
  readonly loadConversations = this.once(async (wait, versionId: bigint, { history = true } = {}) => {
    const reply = await wait(MessageNetManager.loadConversations(versionId, history))
    if (!reply.accepted || !reply.record.chats) return
    this.versionId = reply.record.nextVersionId
    const chats = reply.record.chats.filter(chat => chat !== null)
    this.lists = mergeConversations(versionId === 0n ? noConversations : this.lists, chats)
    usersOwn(UnreadCounter).total = countUnread(this.lists)
  })
}
