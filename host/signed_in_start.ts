import { type HostSession, sessionToken } from './session'
import type { World } from './world/world'

/**
 * As if this user had logged in at an earlier start. The client restores its user from its own settings, so they
 * are written here in its form.
 */
export function signIn(uid: number, world: World, session: HostSession): void {
  const phone = world.accounts.restore(uid, `1380000${String(uid).padStart(4, '0')}`.slice(0, 11))
  session.set(uid, sessionToken(uid), phone)
  localStorage.setItem(`userinfo${uid}`, JSON.stringify(JSON.stringify(world.people.get(uid))))
  localStorage.setItem(`bind_state_${uid}`, 'true')
  localStorage.setItem('current_uid', String(uid))
}
