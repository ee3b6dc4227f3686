import { AppEventBus } from '../base/app_event_bus'
import { GiftViewEvent } from '../base/events'
import { logInfo } from '../platform/log'
import type { Route } from '../platform/pages/route'
import { type ConfirmDialogOptions, showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { alternateToastPosition, showToast } from '../ui/dialogs/toast'
import { LayerState, layer } from './layer'
import type { EventTakers, ItemTakers } from './room_messages'

const REFUSED_ENTRY = 3000
/** Seconds for which a warning is shown that names no time. */
const WARNING = 10
/** Nobody reads longer, and until its end it covers the live. */
const LONGEST_WARNING = 60

/** What the room tells the user in person: muted, warned, refused, sent away. One notice after the other. */
export class NoticesState extends LayerState {
  /** After a refused entry no word of a kick follows. */
  #kickNoticeEnabled = true
  #shown: Route | null = null
  #lastNotice: Promise<unknown> = Promise.resolve()
  #withdrawMute = () => {}

  /** None in the own room, where such a message counts for the items that it brings. */
  override readonly events: EventTakers = this.room.isOwn
    ? {}
    : {
        's.cf': () => this.showMutedNotice(),
        's.dcf': () => {
          this.#withdrawMute()
          showToast('你已被解除禁言', this.context, alternateToastPosition)
        },
        's.d': ({ c }) => this.#onKickFromRoom(c || '你已被踢出直播间'),
        'c.jr': ({ b, c }) => this.#onJoinAnswer(b?.err ?? 0, c),
      }

  override readonly items: ItemTakers = {
    pp: ({ c, t }) => {
      logInfo(`lorvan == RoomPage onSensitiveWord ${c}`)
      if (c) this.#tell(c, { countdown: t !== null && t >= 0 ? Math.min(t, LONGEST_WARNING) : WARNING })
    },
  }

  /** In the place of an older one that is still unread. */
  showMutedNotice(): void {
    this.#withdrawMute()
    this.#withdrawMute = this.#tell('你已被禁言', { buttonTexts: ['确定'] })
  }

  /** Gives a function that takes the notice back. */
  #tell(text: string, options: ConfirmDialogOptions): () => void {
    let isDue = true
    let dialog: Route | null = null
    this.#lastNotice = this.#lastNotice.then(() => {
      if (!this.alive || !isDue) return
      dialog = this.#shown = showConfirmDialog(this.context, text, { ...options, comesByItself: true })
      return dialog?.closed
    })
    return () => {
      isDue = false
      dialog?.close()
    }
  }

  #onJoinAnswer(error: number, reason: string | null): void {
    if (error === 0) return
    logInfo(`lorvan == room c.jr error: ${error} ${reason}`)
    this.#kickNoticeEnabled = error !== REFUSED_ENTRY
    if (error !== REFUSED_ENTRY) return
    showToast(reason || '你无法进入该主播的直播间', this.context)
    this.context.route.close()
  }

  /** Waits for no other notice, and whatever closes it, the viewer does not stay. A finger that sends hearts does not. */
  #onKickFromRoom(notice: string): void {
    logInfo(`lorvan == RoomPage _onKickFromRoom ${notice}`)
    if (!this.#kickNoticeEnabled) return
    AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))
    const options = { buttonTexts: ['确定'], comesByItself: true, barrierDismissible: false }
    const dialog = showConfirmDialog(this.context, notice, options)
    if (!dialog) return
    dialog.onBack = undefined
    void dialog.closed.then(() => this.room.leavePage())
    this.#lastNotice = new Promise(() => {})
    this.#shown?.close()
  }
}

export const noticesLayer = layer(NoticesState)
