import { listenPageOpens } from '../../channels/push_open_channel'
import { shared } from '../../platform/shared'
import { WaitingLink } from './waiting_link'

/** Opens the pages of tapped notifications and of links from outside. */
export function listenPushOpens(): () => void {
  const stopWatching = shared(WaitingLink).watch()
  const stopListening = listenPageOpens(link => shared(WaitingLink).open(link))
  return () => {
    stopWatching()
    stopListening()
  }
}
