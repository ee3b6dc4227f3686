import { observable, observableRef, reaction } from 'mobx'
import { shared } from '../../platform/shared'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { AppContextHolder } from './app_context_holder'
import { openSchemeLink } from './scheme_link'

/** A home page that comes up gets this long before a waiting link opens over it. */
const HOME_SETTLES = 300
/** So long after a link the next one waits: another app may send a hundred at once. */
const REST = 1000

/**
 * Links from outside any page: of notifications, notices and the system. What comes while no home page is open, nobody
 * is logged in, youth mode is on, a dialog must be answered, a payment runs or another link has only just opened waits
 * for the end of that; a newer one takes its place. A link that came to one user does not open for the next one.
 */
export class WaitingLink {
  /** `uid`: who was logged in when it came; null where nobody was. */
  @observableRef accessor #waiting: { link: string | null; uid: number | null } | null = null
  @observable accessor #rests = false

  open(link: string | null): void {
    const home = this.#homeInUse()
    this.#waiting = home ? null : { link, uid: shared(UserManager).currentUser?.id ?? null }
    if (!home) return
    this.#rests = true
    setTimeout(() => {
      this.#rests = false
    }, REST)
    openSchemeLink(home, link)
  }

  /** Opens what waits as soon as it may. The function given back ends that. */
  watch(): () => void {
    return reaction(
      () => this.#waiting !== null && this.#homeInUse() !== null,
      ready => {
        if (ready) setTimeout(() => this.#openWaiting(), HOME_SETTLES)
      },
    )
  }

  #openWaiting(): void {
    // A dialog may have come up meanwhile.
    if (!this.#waiting || !this.#homeInUse()) return
    const { link, uid } = this.#waiting
    const isMeant = uid === null || uid === shared(UserManager).currentUser?.id
    this.open(isMeant ? link : null)
  }

  #homeInUse() {
    if (this.#rests) return null
    const home = shared(AppContextHolder).homeContext
    const inUse = shared(UserManager).hasPositiveUid() && !shared(YouthModeManager).enabled
    const isBlocked = home?.navigator.mustBeAnswered || shared(LoadingOverlay).showing
    return inUse && !isBlocked ? home : null
  }
}
