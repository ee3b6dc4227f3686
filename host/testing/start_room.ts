import { vi } from 'vitest'
import { Fields } from '../fields'
import { sessionToken } from '../session'
import { startHost } from './start_host'

export const room = '2001001'
export const me = 1001

/** A signed-in client that keeps what rooms send to it. */
export function startRoom(search = '') {
  const host = startHost(search)
  const { roomLink } = host
  host.world.accounts.restore(me)
  host.session.set(me, sessionToken(me))
  // biome-ignore lint/suspicious/noExplicitAny: packets have no common shape
  const packets: any[] = []
  vi.spyOn(host.link, 'call').mockImplementation(async (_channel, _method, packet) => packets.push(packet))
  /** Gives what comes at once. */
  const send = (tp: string, params = {}) => {
    packets.length = 0
    roomLink.receive(tp, new Fields({ liveid: roomLink.liveId, ...params }))
    return [...packets]
  }
  const enter = (liveId = room) => {
    roomLink.enter(liveId)
    return send('c.jr')
  }
  return { host, packets, send, enter }
}
