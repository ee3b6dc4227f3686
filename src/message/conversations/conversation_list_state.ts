import { AppRouter } from '../../app/router/app_router'
import { preloadPage } from '../../app/router/pages'
import type { ConversationLists } from '../../app/session/conversation_lists'
import { MessageController } from '../../app/session/message_controller'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { newRecord } from '../../models/record'
import { UserInfoModel } from '../../models/user_info_model'
import { ContactType, type Conversation } from '../../net/message/conversation'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import type { ListStandIn } from '../../ui/lists/paged_list'
import { ScrollController } from '../../ui/lists/scroll_controller'
import { Chats } from '../chat/chat'

export interface ConversationListOptions {
  /** Which of the user's lists. */
  kind: keyof ConversationLists
  /** What it opens comes as a sheet over the room. */
  fromLiveRoom?: boolean
}

/** One of the lists of the user's conversations, for `PagedListView`. The conversations are everybody's. */
export class ConversationListState extends PageState {
  readonly scroll = new ScrollController()

  constructor(
    parent: PageState | PageContext,
    readonly options: ConversationListOptions,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.refresh()
    for (const page of ['privateChat', 'greetings'] as const) void preloadPage(page)
  }

  get #reader() {
    return usersOwn(MessageController).reader
  }

  get rows(): readonly Conversation[] {
    return usersOwn(MessageController).lists[this.options.kind]
  }

  get standIn(): ListStandIn | null {
    const { isWaiting, failure } = this.#reader
    if (this.rows.length > 0) return null
    if (isWaiting) return 'loading'
    if (!failure) return 'empty'
    return failure.answered ? 'refused' : 'offline'
  }

  /** Another one for each page that came, whatever was in it. */
  get answers(): readonly unknown[] {
    return [this.#reader.oldest]
  }

  get failure() {
    return this.#reader.failure
  }

  get hasMore(): boolean {
    return this.#reader.hasOlder
  }

  get isLoadingMore(): boolean {
    return this.#reader.loadOlder.busy
  }

  readonly refresh = (): Promise<void> => usersOwn(MessageController).load(this.context)
  readonly restart = (): void => void this.refresh()
  readonly loadMore = (): Promise<void> => this.#reader.loadOlder(this.context)
  readonly remove = (conversation: Conversation): void =>
    void usersOwn(Chats).delete(conversation, this.context)

  /** Greetings and notices have a list of their own behind the entry that stands for all of them. */
  readonly openConversation = (conversation: Conversation): void => {
    const { contactType, peerId, contactUser } = conversation
    const { kind, fromLiveRoom } = this.options
    if (peerId === 0) {
      if (contactType === ContactType.greeting) AnalyticsTracker.trackClick({ eid: 'msg_type', button: 2 })
      AppRouter.openPage(this.context, contactType === ContactType.greeting ? 'greetings' : 'notices', {
        fromLiveRoom,
      })
      return
    }
    if (kind === 'conversations')
      AnalyticsTracker.trackClick({
        eid: 'msg_enter',
        obj_uid: peerId,
        enter: fromLiveRoom ? 'live' : 'msg_tab',
      })
    const peer = contactUser ?? newRecord(UserInfoModel, { id: peerId })
    AppRouter.openPage(this.context, 'privateChat', { peer, contactType, fromLiveRoom })
  }

  async openFriends(): Promise<void> {
    AnalyticsTracker.trackClick({ eid: 'msg_type', button: 3 })
    await AppRouter.visitPage(this.context, 'relations', { kind: 'followings', chatMode: true })
    if (this.alive) void this.refresh()
  }
}
