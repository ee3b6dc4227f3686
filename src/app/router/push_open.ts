import { observable, reaction } from 'mobx'
import { listenPageOpens } from '../../channels/push_open_channel'
import { instances } from '../../platform/instance_registry'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { AppContextHolder } from './app_context_holder'
import { openSchemeLink } from './scheme_link'

/** A page that comes up gets this long to stand before a waiting link opens over it. */
const HOME_STANDS = 300

/** The latest link that could not be opened when it came. */
const waitingLink = observable.box<string | null>(null)

/**
 * Opens the pages of tapped notifications and of links from outside. What comes while no home page stands, nobody is
 * logged in or youth mode is on waits for the end of that; a newer one takes its place.
 */
export function listenPushOpens(): () => void {
  const stopOpening = reaction(
    () => waitingLink.get() !== null && homeForLinks() !== null,
    ready => {
      if (ready) setTimeout(openWaitingLink, HOME_STANDS)
    },
  )
  const stopListening = listenPageOpens(link => {
    const home = homeForLinks()
    waitingLink.set(home ? null : link)
    if (home) openSchemeLink(home, link)
  })
  return () => {
    stopOpening()
    stopListening()
    waitingLink.set(null)
  }
}

function openWaitingLink(): void {
  const home = homeForLinks()
  if (!home) return
  const link = waitingLink.get()
  waitingLink.set(null)
  openSchemeLink(home, link)
}

function homeForLinks() {
  const inUse = UserManager.instance.hasPositiveUid() && !instances.find(YouthModeManager)?.enabled
  return inUse ? AppContextHolder.homeContext : null
}
