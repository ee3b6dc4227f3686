import { observable, observableRef } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { newPage } from '../../app/router/pages'
import { Wallet } from '../../app/session/wallet'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { present } from '../../models/record'
import type { MsgSpan } from '../../models/user_info_model'
import { HoneyFriendManager } from '../../net/money/honey_friend_manager'
import { nativeLogInfo } from '../../platform/log'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import type { LiveRoom } from '../live_room'
import { NoticesState } from '../notices'
import type { RoomSpecialEffectMessage } from '../room_messages'
import { BarrageType } from './barrage_type'

/** The kinds of spans that the chat asks for; see `MsgSpan`. */
export const SpanKind = {
  text: 1,
  italic: 2,
  picture: 3,
  name: 4,
  user: 5,
  mention: 6,
  heart: 7,
} as const

/** The line that leads to what the broadcaster keeps for close friends. */
export const PRIVATE_ALBUM_LINE = 'honey_friend_guide'

/** A line with what tells it from others of the same words. */
export interface ChatLine {
  id: number
  message: RoomSpecialEffectMessage
}

/** What the service answers to a chat line that it refuses. */
const ChatRefusal = { muted: 2000, checkNeeded: 2001, tooFewDiamonds: 4004 } as const

const MOST_LINES = 200
const LINES_AFTER_TRIM = 80
/** Lines that come within this time appear together. */
const REDRAW_DELAY = 300
/** A list that the viewer has left alone for so long follows the newest line again. */
const READING_TIME = 5000
const MENTION_HINT_TIME = 4000
/** Rows that the list holds, some more than are seen. */
const ROWS = 9
/** Those that join them as the viewer scrolls up. */
const OLDER_ROWS = 20
/** Pixels from the end that still count as there. */
const AT_END = 2
/** Whoever moves the list no further has only touched it, and stops it for a moment. */
const READS_FROM = 20
const TOUCH_TIME = 1000

/** The room's public chat. It shows the newest line, except while the viewer reads older ones. */
export class RoomChatListState extends PageState {
  /** What is on the list, oldest first. */
  @observableRef accessor rows: readonly ChatLine[] = []
  @observable accessor mentionHintShown = false
  /** Lines that came while the viewer read others. */
  @observable accessor newMessageCount = 0
  /** The line to bring into view. */
  @observableRef accessor soughtLine: ChatLine | null = null

  items: ChatLine[] = []
  /** Pixels of the list below what is seen. */
  below = 0
  /** The lines as they were when the viewer began to read them. */
  #readLines: readonly ChatLine[] | null = null
  #arrived = 0
  #nextId = 1
  #redrawWaits = false
  #lastMention: ChatLine | null = null
  #endReading = () => {}
  #hideMentionHint = () => {}

  constructor(
    parent: PageState,
    readonly room: LiveRoom,
  ) {
    super(parent)
  }

  /** The answer to a line that the viewer sent. One that was accepted comes back as a line, which they want to see. */
  handleAnswer(error: number, reason: string | null, type: BarrageType = BarrageType.publicChat): void {
    if (error === 0) {
      this.openNewMessages()
      // No answer names the price of a line.
      if (type !== BarrageType.publicChat) void usersOwn(Wallet).load()
    } else if (error === ChatRefusal.muted) this.room.layer(NoticesState)?.showMutedNotice()
    else if (error === ChatRefusal.checkNeeded) void this.#openCheck()
    else if (error === ChatRefusal.tooFewDiamonds) {
      showToast('钻石不足，请先充值哦', this.context)
      void this.#openRecharge()
    } else showToast(reason, this.context)
  }

  /** Once, however many lines were refused; here and below. */
  readonly #openRecharge = this.once(async wait => {
    if (this.context.isInFront) await wait(AppRouter.visitPage(this.context, 'recharge'))
  })

  /** Nobody has to pass it for a chat that has ended. */
  readonly #openCheck = this.once(async wait => {
    if (!this.context.isInFront) return
    const check = this.context.openOver(newPage('securityCheck'))
    this.closeAtEnd(check)
    await wait(check?.closed)
  })

  /** Whoever is no close friend yet sees what it takes. Where nobody says whether they are, the album does later. */
  readonly openPrivateAlbum = this.once(async wait => {
    const { hostUid: uid, ownUid, liveId, isHost, host: user } = this.room
    if (!uid) return
    const isStillHere = this.context.markPlace()
    const isFriend = isHost || (await wait(HoneyFriendManager.queryIsHoneyFriend(uid, ownUid, this.context)))
    if (!(await wait(isStillHere()))) return
    if (isFriend !== false) {
      AnalyticsTracker.trackClick({ eid: 'live_dish_click', live_id: liveId, live_uid: uid, source: 'live' })
      AppRouter.openPage(this.context, 'privateAlbum', { uid, user })
    } else {
      AnalyticsTracker.trackVisit({ eid: 'live_friend_guide_show' })
      AppRouter.openPage(this.context, 'honeyFriendOffer', { anchorUid: uid })
    }
  })

  /** Takes a message of any kind that may be a line. */
  addItem(message: RoomSpecialEffectMessage): void {
    if (present(message.paragraph).length > 0) this.appendItems([message])
    else nativeLogInfo(`lorvan == room message without a layer: ${message.tp}`)
  }

  appendItems(messages: readonly RoomSpecialEffectMessage[]): void {
    const lines = messages.map(message => ({ id: this.#nextId++, message }))
    this.items.push(...lines)
    if (this.items.length > MOST_LINES) this.items = this.items.slice(-LINES_AFTER_TRIM)
    this.#arrived += lines.length
    this.#findMention(lines)
    // A busy chat brings lines without a pause: a wait that has begun is not begun again.
    if (this.#redrawWaits) return
    this.#redrawWaits = true
    this.after(REDRAW_DELAY, () => {
      this.#redrawWaits = false
      if (!this.#readLines) this.#follow()
      else if (this.below > READS_FROM) this.newMessageCount = this.#arrived
    })
  }

  /** Lines that come now wait until the viewer is back at the newest one. */
  get isReading(): boolean {
    return this.#readLines !== null
  }

  #findMention(lines: readonly ChatLine[]): void {
    const mention = lines.findLast(({ message }) =>
      present(message.paragraph).some(
        ({ typ, user }) => typ === SpanKind.mention && user?.id === this.room.ownUid,
      ),
    )
    if (!mention) return
    this.#lastMention = mention
    this.mentionHintShown = true
    this.#hideMentionHint()
    this.#hideMentionHint = this.after(MENTION_HINT_TIME, () => {
      this.mentionHintShown = false
    })
  }

  /** The viewer has moved the list: pixels below and above what is seen. */
  handleScroll(below: number, above: number): void {
    this.below = below
    if (below <= AT_END) {
      if (this.#readLines) this.openNewMessages()
      return
    }
    this.#read(below > READS_FROM ? READING_TIME : TOUCH_TIME)
    if (above < 200) this.#showOlder(this.rows.length + OLDER_ROWS)
  }

  /** Keeps the lines where they are for a while. */
  #read(time = READING_TIME): void {
    if (!this.#readLines) {
      const last = this.rows.at(-1)
      const shown = last ? this.items.lastIndexOf(last) + 1 : 0
      // What is on the list may have been trimmed meanwhile.
      this.#readLines = shown > 0 ? this.items.slice(0, shown) : this.rows
      this.#arrived = this.items.length - shown
    }
    this.#endReading()
    this.#endReading = this.after(time, () => {
      if (this.#arrived > 0 || this.below <= READS_FROM) this.openNewMessages()
      else this.#readLines = null
    })
  }

  #showOlder(count: number): void {
    const lines = this.#readLines ?? this.items
    if (lines.length > this.rows.length) this.rows = lines.slice(-count)
  }

  /** Goes back to the newest line. */
  openNewMessages(): void {
    this.#endReading()
    this.#readLines = null
    this.#follow()
  }

  #follow(): void {
    this.#arrived = 0
    this.newMessageCount = 0
    this.soughtLine = null
    this.rows = this.items.slice(-ROWS)
  }

  /** Goes to the line that mentions the viewer. */
  openMention(): void {
    this.mentionHintShown = false
    const line = this.#lastMention
    const place = line ? this.items.indexOf(line) : -1
    if (place < 0) return
    this.#follow()
    this.#read()
    this.#showOlder(this.items.length - place + ROWS)
    this.soughtLine = line
  }
}

/** The user whose line it is. */
export function authorOf(message: RoomSpecialEffectMessage): MsgSpan['user'] {
  const spans = present(message.paragraph)
  return spans.find(({ typ }) => typ === SpanKind.user || typ === SpanKind.name)?.user ?? null
}
