import { vi } from 'vitest'
import { sessionToken } from '../session'
import { startHost } from './start_host'

export const me = 1001

// biome-ignore lint/suspicious/noExplicitAny: answers have no common shape
export type Answer = any

/** A host with somebody logged in, and the ways to ask it. */
export function logIn(search = '', uid = me) {
  const host = startHost(search)
  host.world.accounts.restore(uid)
  host.session.set(uid, sessionToken(uid))
  const pushes = vi.spyOn(host.link, 'call').mockResolvedValue(null)
  const get = (key: string, params = {}): Promise<Answer> => host.callService('get', key, params)
  const post = (key: string, params = {}): Promise<Answer> => host.callService('post', key, params)
  return { host, get, post, pushes }
}
