import { type HostSession, sessionToken } from './session'
import type { World } from './world/world'

/**
 * As if this user had logged in earlier today, and had seen the daily reminder. The client restores both from its own
 * settings, so they are written here in its form.
 */
export function signIn(uid: number, world: World, session: HostSession): void {
  const phone = world.accounts.restore(uid, `1380000${String(uid).padStart(4, '0')}`.slice(0, 11))
  session.set(uid, sessionToken(uid), phone)
  const now = new Date()
  const today = `${now.getFullYear()}${now.getMonth() + 1}${now.getDate()}`
  const settings = {
    [`userinfo${uid}`]: JSON.stringify(world.people.get(uid)),
    [`bind_state_${uid}`]: phone !== '',
    youngsters_mode_user_time: JSON.stringify({ [uid]: today }),
    current_uid: uid,
  }
  for (const [key, value] of Object.entries(settings)) localStorage.setItem(key, JSON.stringify(value))
}
