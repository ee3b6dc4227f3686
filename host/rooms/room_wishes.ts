import type { Host } from '../host'
import { duetHappenings } from './duet_happenings'
import { happenings as roomHappenings } from './happenings'

const happenings = { ...roomHappenings, ...duetHappenings }

/** What rooms can be told to be, from then on. The README explains each. */
const states = [
  'muted',
  'manager',
  'refused',
  'check',
  'phone',
  'poor',
  'gone',
  'lucky',
  'untitled',
  'quiet',
  'weak',
  'declined',
  'unanswered',
  'pklate',
  'pktwice',
  'pklost',
] as const

type Happening = keyof typeof happenings
/** In the address for every room, or at any moment. */
export type RoomWish = (typeof states)[number] | Happening

const isHappening = (wish: string): wish is Happening => Object.hasOwn(happenings, wish)

export function readWishes(list: string): Set<RoomWish> {
  return new Set(list.split(',').filter(Boolean).map(named))
}

function named(name: string): RoomWish {
  const wish = states.find(one => one === name) ?? (isHappening(name) ? name : undefined)
  if (wish) return wish
  throw new Error(
    `No room can be "${name}". It can be: ${[...states, ...Object.keys(happenings)].join(', ')}`,
  )
}

/** What the address wants to happen in each room that is entered. */
export const expected = ({ settings }: Host): Happening[] => [...settings.room].filter(isHappening)

export function fulfil(host: Host, name: string, on: boolean): void {
  const wish = named(name)
  const { room } = host.settings
  if (!on) room.delete(wish)
  else if (isHappening(wish)) happenings[wish](host)
  else room.add(wish)
  if (wish === 'muted') host.roomLink.send({ b: { ev: on ? 's.cf' : 's.dcf' } })
}
