/*
 * Builds a StandInHost for tests from a real world and session, with screens and a studio that do
 * nothing in place of a page. The saved user is restored into the world before the host gets it.
 */
import type { Screens } from '../phone/phone'
import { HostSession } from '../session'
import { readSettings } from '../settings'
import { StandInHost } from '../stand_in_host'
import type { Studio } from '../studio/studio'
import { World } from '../world/world'

const screens: Screens = {
  toast: () => {},
  notice: () => {},
  open: () => ({ close: () => {}, closed: Promise.resolve() }),
  ask: async () => true,
}

const studio: Studio = {
  warm: () => {},
  // Never settles, so whoever awaits a started stream here goes on waiting.
  start: () => new Promise(() => {}),
  stop: () => {},
  place: () => {},
  gesture: () => {},
  look: () => {},
  describe: async () => '',
}

/** A host without a page, set up by this address. */
export function startHost(search = ''): StandInHost {
  const settings = readSettings(search)
  const world = new World(settings, 'http://localhost/host/')
  const session = new HostSession()
  world.accounts.restore(session.savedUid)
  return new StandInHost({ settings, world, session, screens, studio, insets: () => ({ top: 0, bottom: 0 }) })
}
