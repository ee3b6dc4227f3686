import { AppEventBus } from '../base/app_event_bus'
import { GiftViewEvent } from '../base/events'
import { type JsonObject, textOf } from '../models/record'
import { logInfo } from '../platform/log'
import type { RoomPageState } from '../room/room_page_state'
import { showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { alternateToastPosition, showToast } from '../ui/dialogs/toast'
import type { RoomMessageTaker, TakeMessage } from './room_dispatcher'

const REFUSED_ENTRY = 3000

/** What the room tells the viewer in person: muted, warned, refused, sent away. */
export class RoomNotices implements RoomMessageTaker {
  /** After a refused entry no word of a kick follows. */
  #kickNoticeEnabled = true

  constructor(private readonly room: RoomPageState) {}

  readonly events: Record<string, TakeMessage> = {
    's.cf': () => this.showMutedNotice(),
    's.dcf': () => showToast('你已被解除禁言', this.room.context, alternateToastPosition),
    's.d': ({ c }) => this.#onKickFromRoom(textOf(c) || '你已被踢出直播间'),
    'c.jr': message => this.#onJoinAnswer(message),
  }

  readonly items: Record<string, TakeMessage> = {
    pp: ({ c, t }) => {
      logInfo(`lorvan == RoomPage onSensitiveWord ${c}`)
      const countdown = typeof t === 'number' && t >= 0 ? t : 10
      if (textOf(c)) showConfirmDialog(this.room.context, textOf(c), { countdown })
    },
  }

  showMutedNotice(): void {
    showConfirmDialog(this.room.context, '你已被禁言', { buttonTexts: ['确定'] })
  }

  #onJoinAnswer({ b, c }: JsonObject): void {
    const error = (b as { err?: number }).err ?? 0
    if (error === 0) return
    logInfo(`lorvan == room c.jr error: ${error} ${c}`)
    this.#kickNoticeEnabled = error !== REFUSED_ENTRY
    if (error !== REFUSED_ENTRY) return
    showToast(textOf(c) || '你无法进入该主播的直播间', this.room.context)
    this.room.context.route.close()
  }

  /** Whatever closes the notice, the viewer does not stay. */
  #onKickFromRoom(notice: string): void {
    logInfo(`lorvan == RoomPage _onKickFromRoom ${notice}`)
    if (!this.#kickNoticeEnabled) return
    AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))
    const dialog = showConfirmDialog(this.room.context, notice, { buttonTexts: ['确定'] })
    void dialog?.closed.then(() => this.room.leavePage())
  }
}
