import type { Host } from '../host'
import type { Room } from '../world/rooms'
import { give, one } from './happenings'
import type { DuetKind } from './invitations'

const rushPause = 40
const rushLength = 30_000

/** Links the entered room with somebody, if it isn't. */
function link({ world: { duets, rooms }, roomLink }: Host) {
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
  const other = duets.of(roomLink.liveId)?.rooms.find(({ id }) => id !== roomLink.liveId)
  const friends = roomLink.invitations.friends.filter(room => room.id !== but?.id && !duets.of(room.id))
  const from = other ?? one(friends) ?? duets.partnerFor(roomLink.liveId)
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
    const other = duet?.rooms.find(({ id }) => id !== roomLink.liveId)
    if (!duet || !other) return
    duet.missedAt = Date.now() + 8000
    rooms.close(other.id)
    for (const [id, stream] of pulled) if (stream === other.stream_addr) studio.stop(id)
  },
  pkearly: host => {
    host.roomLink.tell({ tp: 'pk_end' }, { tp: 'link_end' })
    fight(host)
  },
  pkrush: host => {
    const { roomLink, world } = host
    const until = Date.now() + rushLength
    const gifts = world.gifts.slice(0, 10)
    const rush = () => {
      const other = world.duets.of(roomLink.liveId)?.rooms.find(({ id }) => id !== roomLink.liveId)
      give(host, { gift: one(gifts) })
      if (other)
        roomLink.give(
          {
            sender: one(roomLink.guests),
            receiver: other.creator,
            gift: one(gifts),
            count: 1,
            consecutive: 1,
          },
          other.id,
        )
      if (Date.now() < until) roomLink.after(rushPause, rush)
    }
    rush()
  },
  invited: host => void invite(host, 'link'),
  challenged: host => void invite(host, 'pk'),
  courted: host => void invite(host, 'pk', invite(host, 'link')),
} satisfies Record<string, (host: Host) => void>
