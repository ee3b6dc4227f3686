import { AppEventBus } from '../../base/app_event_bus'
import { HomeTabChangedEvent } from '../../base/events'
import { lineOf } from '../../base/utils/common_util'
import { type JsonObject, textOf } from '../../models/record'
import type { OverlayEntry } from '../../platform/pages/navigator'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'
import { Button } from '../../ui/controls/button'
import { Avatar } from '../../ui/pictures/avatar'
import { CurrentRoom } from '../session/current_room'
import { AppContextHolder } from './app_context_holder'
import styles from './in_app_notice.module.css'
import { canOpenLink } from './scheme_link'
import { WaitingLink } from './waiting_link'

const SHOWN = 3000
/**
 * Then it fades, and still takes the tap of whoever has just read it: what lies below it is not meant. The style sheet has
 * both times, too.
 */
const FADES = 300
/** No more notices within this time: whoever writes without end would keep the top of every page covered. */
const AT_MOST = { notices: 5, within: 30_000 }

/** The card at the top of the screen that tells of another user's message. One at a time: a newer one replaces it. */
export class InAppNotice extends UsersOwn {
  #entry: OverlayEntry | null = null
  #stopTimer = () => {}
  /** When the latest were shown. */
  #times: number[] = []

  protected override start(): void {
    this.on(AppEventBus, HomeTabChangedEvent, ({ tabKey }) => {
      if (tabKey === 'conversations') this.hide()
    })
  }

  protected override release(): void {
    this.hide()
  }

  /** Shows the notice unless the user is broadcasting or looks at the conversations. */
  showIfAllowed(context: PageContext | null, alert: JsonObject): void {
    if (!context || !textOf(alert.title) || !textOf(alert.body)) return
    // A room or a profile opened from there hides them.
    const seesConversations = shared(AppContextHolder).currentTab === 'conversations' && !context.isCovered
    if (shared(CurrentRoom).broadcastRoom || seesConversations) return
    this.show(context, alert)
  }

  show(context: PageContext, alert: JsonObject): void {
    const now = Date.now()
    this.#times = this.#times.filter(time => now - time < AT_MOST.within)
    if (this.#times.length === AT_MOST.notices) return
    this.#times.push(now)
    this.hide()
    this.#stopTimer = this.after(SHOWN + FADES, this.hide)
    const card = <NoticeCard alert={alert} />
    this.#entry = context.navigator.insertOverlay(card, { comesByItself: true })
  }

  readonly hide = (): void => {
    this.#stopTimer()
    this.#entry?.remove()
    this.#entry = null
  }
}

function NoticeCard({ alert }: { alert: JsonObject }) {
  const [title, body, link] = [lineOf(textOf(alert.title)), lineOf(textOf(alert.body)), textOf(alert.link)]
  const open = (address: string) => {
    usersOwn(InAppNotice).hide()
    shared(WaitingLink).open(address)
  }
  const openPage = () => {
    const { watchedRoom, broadcastRoom } = shared(CurrentRoom)
    if (watchedRoom || broadcastRoom) return
    open(textOf(alert.url))
  }
  return (
    <div className={styles.card} role="status">
      <button type="button" className={styles.page} aria-label={`${title}：${body}`} onClick={openPage} />
      <Avatar url={textOf(alert.image)} size={40} />
      <div className={styles.texts} aria-hidden>
        <div className={styles.title}>{title}</div>
        <div className={styles.body}>{body}</div>
      </div>
      {canOpenLink(link) && (
        <Button look="yellow" className={styles.open} onTap={() => open(link)}>
          查看
        </Button>
      )}
    </div>
  )
}
