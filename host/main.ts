/*
 * Starts the host page. What was kept is restored first; then the address gives the settings from
 * which world, session, phone and host are built, and the client is loaded last.
 */
import { restoreKept } from './kept'
import { Phone } from './phone/phone'
import { HostSession } from './session'
import { readSettings } from './settings'
import { signIn } from './signed_in_start'
import { StandInHost } from './stand_in_host'
import { WorkerStudio } from './studio/studio'
import { World } from './world/world'

await restoreKept()

const settings = readSettings(location.search)
const world = new World(settings, new URL('host/', location.href).href)
const session = new HostSession()
const root = document.getElementById('phone')
if (!root) throw new Error('The page has no place for the phone')
const phone = new Phone(root, settings)

if (settings.user) signIn(settings.user, world, session)
else world.accounts.restore(session.savedUid)
if (settings.sessionExpired) session.expire()

const host = new StandInHost({
  settings,
  world,
  session,
  screens: phone,
  studio: new WorkerStudio(world.site),
  // Read anew at each call, because the phone takes them from its current style.
  insets: () => phone.insets,
  beneath: phone.beneath,
})
// The host must listen before the frame gets its address, or it could miss the client's first
// words.
host.link.listen(phone.frame)
phone.frame.src = './client.html'

declare global {
  interface Window {
    standInHost: StandInHost
  }
}
window.standInHost = host
