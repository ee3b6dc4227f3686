import { type JsonObject, textOf } from '../../models/record'
import type { OverlayEntry } from '../../platform/navigator'
import type { PageContext } from '../../platform/page_state'
import { gradientPillButton } from '../../ui/controls/gradient_pill_button'
import { buildAvatar } from '../../ui/pictures/network_image'
import { CurrentRoom } from '../session/current_room'
import { AppContextHolder } from './app_context_holder'
import styles from './in_app_notice.module.css'
import { canOpenLink, openSchemeLink } from './scheme_link'

const SHOWN = 3000

/** The card at the top of the screen that tells of another user's message. One at a time: a newer one replaces it. */
export class InAppNotice {
  static #entry: OverlayEntry | null = null
  static #timer: ReturnType<typeof setTimeout> | undefined

  static get showing(): boolean {
    return InAppNotice.#entry !== null
  }

  /** Shows the notice unless the user is broadcasting or looks at the conversations. */
  static showIfAllowed(context: PageContext | null, alert: JsonObject): void {
    if (!context || !textOf(alert.title) || !textOf(alert.body)) return
    if (CurrentRoom.instance.broadcastRoom || AppContextHolder.currentTab === 'conversations') return
    InAppNotice.hide()
    InAppNotice.show(context, alert)
  }

  static show(context: PageContext, alert: JsonObject): void {
    InAppNotice.#timer = setTimeout(InAppNotice.hide, SHOWN)
    InAppNotice.#entry = context.navigator.insertOverlay(<NoticeCard context={context} alert={alert} />)
  }

  static hide(): void {
    clearTimeout(InAppNotice.#timer)
    InAppNotice.#entry?.remove()
    InAppNotice.#entry = null
  }
}

function NoticeCard({ context, alert }: { context: PageContext; alert: JsonObject }) {
  const [title, body, link] = [textOf(alert.title), textOf(alert.body), textOf(alert.link)]
  const openPage = () => {
    const { watchedRoom, broadcastRoom } = CurrentRoom.instance
    if (watchedRoom || broadcastRoom) return
    InAppNotice.hide()
    openSchemeLink(context, textOf(alert.url))
  }
  return (
    <div className={styles.card} role="status">
      <button type="button" className={styles.page} aria-label={`${title}：${body}`} onClick={openPage} />
      {buildAvatar(textOf(alert.image), 40, { borderWidth: 0 })}
      <div className={styles.texts} aria-hidden>
        <div className={styles.title}>{title}</div>
        <div className={styles.body}>{body}</div>
      </div>
      {canOpenLink(link) &&
        gradientPillButton('var(--on-fill)', '查看', () => openSchemeLink(context, link), 12, 24, 49, {
          backgroundColor: 'var(--fill)',
          fontWeight: 500,
        })}
    </div>
  )
}
