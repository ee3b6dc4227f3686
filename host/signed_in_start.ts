import { type HostSession, sessionToken } from './session'
import type { World } from './world/world'

/**
 * As if this user had logged in earlier today, and had seen the daily reminder. The client restores both from its own
 * settings, so they are written here in its form.
 */
export function signIn(uid: number, world: World, session: HostSession): void {
  world.accounts.restore(uid)
  session.set(uid, sessionToken(uid))
  const now = new Date()
  const today = `${now.getFullYear()}${now.getMonth() + 1}${now.getDate()}`
  const settings = {
    [`userinfo${uid}`]: JSON.stringify(world.people.get(uid)),
    // False would mean a login that was broken off.
    [`bind_state_${uid}`]: true,
    youngsters_mode_user_time: JSON.stringify({ [uid]: today }),
    current_uid: uid,
  }
  for (const [key, value] of Object.entries(settings))
    localStorage.setItem(key, JSON.stringify({ value, at: Date.now() }))
}
