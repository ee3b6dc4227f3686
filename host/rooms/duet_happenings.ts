/*
 * Makes things happen on demand to the link and the PK of the entered room. Most entries change
 * the duets of the world and then call `look`, so that the room hears of it at once and not only
 * at the next regular look. The invitations go through `roomLink.invitations` instead and change
 * no link here.
 */
import type { Host } from '../host'
import type { Room } from '../world/rooms'
import { steadily } from './flood'
import { one } from './happenings'
import type { DuetKind } from './invitations'

/** Links the entered room with somebody, if it isn't. */
function link({ world: { duets, rooms }, roomLink }: Host) {
  // An existing link is kept. There is no result when the room is unknown or nobody can be found
  // for it.
  const room = rooms.known(roomLink.liveId)
  const partner = duets.partnerFor(roomLink.liveId)
  return duets.of(roomLink.liveId) ?? (room && partner && duets.link(room, partner))
}

function fight(host: Host): void {
  const duet = link(host)
  if (duet) host.world.duets.fight(duet)
  host.roomLink.duet.look()
}

/** A friend who is free, or anybody. Who is linked already hears only from the other one. */
function invite({ world: { duets }, roomLink }: Host, kind: DuetKind, but?: Room): Room | undefined {
  const friends = roomLink.invitations.friends.filter(room => room.id !== but?.id && !duets.of(room.id))
  // The order matters: the linked partner first, then a free friend, then whoever `partnerFor`
  // finds.
  const from = duets.partnerOf(roomLink.liveId) ?? one(friends) ?? duets.partnerFor(roomLink.liveId)
  if (from) roomLink.invitations.receive(from, kind)
  return from
}

/** What can happen to the link and the PK of the entered room. The README explains each. */
export const duetHappenings = {
  link: host => {
    link(host)
    host.roomLink.duet.look()
  },
  pk: fight,
  pkover: ({ world, roomLink }) => {
    world.duets.of(roomLink.liveId)?.contest?.decide()
    roomLink.duet.look()
  },
  linkover: ({ world: { duets }, roomLink }) => {
    const duet = duets.of(roomLink.liveId)
    if (duet) duets.part(duet)
    roomLink.duet.look()
  },
  vanished: ({ world: { duets, rooms }, roomLink, studio, pulled }) => {
    const duet = duets.of(roomLink.liveId)
    const other = duets.partnerOf(roomLink.liveId)
    if (!duet || !other) return
    duet.missedAt = Date.now() + 8000
    rooms.close(other.id)
    // More than one player may have pulled the partner's stream, so the loop goes on after a
    // match.
    for (const [id, stream] of pulled) if (stream === other.stream_addr) studio.stop(id)
  },
  pkearly: host => {
    // Both ends are told before `fight` makes its look, and so come ahead of any start that the
    // look tells.
    host.roomLink.tell({ tp: 'pk_end' }, { tp: 'link_end' })
    fight(host)
  },
  pkrush: ({ roomLink, world: { duets, gifts } }) =>
    steadily(roomLink, 50, 30, number => {
      // Even numbers give to the first room of the link, odd ones to the second. A step without a
      // link is skipped.
      const receiver = duets.of(roomLink.liveId)?.rooms[number % 2]
      if (!receiver) return
      const giving = { sender: one(roomLink.guests), gift: one(gifts.slice(0, 10)), count: 1, consecutive: 1 }
      roomLink.give({ ...giving, receiver: receiver.creator }, receiver.id)
    }),
  invited: host => void invite(host, 'link'),
  challenged: host => void invite(host, 'pk'),
  // The inner call runs first: the invitation to a link arrives before the one to a PK, and its
  // sender is passed over when a friend is chosen for the second.
  courted: host => void invite(host, 'pk', invite(host, 'link')),
} satisfies Record<string, (host: Host) => void>
