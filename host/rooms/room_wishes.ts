import type { Host } from '../host'

/** What rooms can be told to do: in the address for every room, or at any moment. The README explains each. */
export const roomWishes = [
  'muted',
  'manager',
  'refused',
  'check',
  'phone',
  'poor',
  'untitled',
  'quiet',
  'kicked',
  'prompt',
  'over',
] as const
export type RoomWish = (typeof roomWishes)[number]

/** These happen once, in the entered room. */
export const passing: readonly RoomWish[] = ['kicked', 'prompt', 'over']

export function readWishes(list: string): Set<RoomWish> {
  return new Set(list.split(',').filter(Boolean).map(named))
}

function named(name: string): RoomWish {
  const wish = roomWishes.find(one => one === name)
  if (!wish) throw new Error(`No room can be "${name}". It can be: ${roomWishes.join(', ')}`)
  return wish
}

export function fulfil({ settings, world, roomLink }: Host, name: string, on: boolean): void {
  const wish = named(name)
  if (!on) settings.room.delete(wish)
  else if (!passing.includes(wish)) settings.room.add(wish)
  if (wish === 'muted') roomLink.send({ b: { ev: on ? 's.cf' : 's.dcf' } })
  if (!on) return
  if (wish === 'kicked') roomLink.send({ b: { ev: 's.d' }, c: '你已被主播踢出直播间' })
  if (wish === 'prompt') roomLink.tell({ tp: 'pp', c: '直播间内禁止发布违规内容，请文明发言。', t: 5 })
  if (wish === 'over') {
    world.rooms.close(roomLink.liveId)
    roomLink.tell({ tp: 'end' })
  }
}
