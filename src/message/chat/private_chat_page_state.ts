import { reaction } from 'mobx'
import type { PageValues } from '../../app/router/pages'
import { MessageController } from '../../app/session/message_controller'
import { UserManager } from '../../app/session/user_manager'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { PushMessageEvent } from '../../base/events'
import type { UserInfoModel } from '../../models/user_info_model'
import { displayText } from '../../net/message/private_chat_message'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { copyTextWithToast } from '../../ui/controls/copy_text'
import { type ActionSheetAction, showActionSheet } from '../../ui/dialogs/action_sheet'
import { type Chat, Chats } from './chat'
import type { ChatLine } from './chat_lines'

/** A chat that is open. Whoever looks at something else has not read what comes meanwhile. */
export class PrivateChatPageState extends PageState {
  readonly chat: Chat
  readonly peer: UserInfoModel
  readonly isInRoom: boolean

  constructor(
    parent: PageState | PageContext,
    { peer, contactType, fromLiveRoom }: PageValues['privateChat'],
  ) {
    super(parent)
    this.peer = peer
    this.isInRoom = fromLiveRoom ?? false
    this.chat = usersOwn(Chats).open(peer.id, contactType)
  }

  protected override start(): void {
    let stopReading = () => {}
    const follow = (isInFront: boolean) => {
      stopReading()
      stopReading = isInFront ? usersOwn(MessageController).readChat(this.peer.id) : () => {}
      this.loadNew()
    }
    this.own(() => stopReading())
    this.own(reaction(() => this.isInFront, follow, { fireImmediately: true }))
    this.own(reaction(() => this.chat.reader, this.loadNew))
    this.on(AppEventBus, PushMessageEvent, this.loadNew)
    this.own(onNetworkBack(this.loadNew))
  }

  get isInFront(): boolean {
    return appLifecycle.state !== 'paused' && !this.context.isCovered
  }

  readonly loadNew = (): void => {
    if (this.isInFront) void this.chat.reader.load(this.context)
  }

  /** Whose face stands beside a line. */
  authorOf({ message }: ChatLine): UserInfoModel | null {
    return message.isSender ? shared(UserManager).currentUser : this.peer
  }

  readonly showMessageMenu = (line: ChatLine): void => {
    const { content, isSender } = line.message
    const text = content && displayText(content)
    const actions: ActionSheetAction[] = []
    if (text)
      actions.push({
        label: '复制',
        onTap: () => void copyTextWithToast(this.context, text, '消息已复制'),
      })
    if (isSender && line.unsent !== 'sending')
      actions.push({ label: '删除', isDestructive: true, onTap: () => this.#delete(line) })
    if (actions.length > 0) showActionSheet(this.context, actions)
  }

  #delete(line: ChatLine): void {
    AnalyticsTracker.trackClick({ eid: 'msg_delete' })
    void this.chat.deleteLine(line, this.context)
  }
}
