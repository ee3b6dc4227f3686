/*
 * Builds the platform's official accounts under two fixed ids. `isOfficial` compares with these
 * ids alone, so another account must be added there as well as in `makeOfficials`.
 */
import { makeUser, type User } from './user'

/** They write notices, and read nothing. */
export const helper = 100
export const events = 101

export const isOfficial = (uid: number) => uid === helper || uid === events

export function makeOfficials(site: string): User[] {
  const portrait = new URL('../assets/images/app_icon_192.png', site).href
  return [
    makeUser({ id: helper, nick: '星澜小助手', portrait, verified: 1, verified_reason: '官方账号' }),
    makeUser({ id: events, nick: '星澜活动', portrait, verified: 1, verified_reason: '官方账号' }),
  ]
}
