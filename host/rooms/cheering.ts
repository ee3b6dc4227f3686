import type { Host } from '../host'
import { chance } from '../world/chance'
import { type Contest, finish } from '../world/contest'
import type { Duet } from '../world/duets'
import type { Gift } from '../world/gifts'
import type { Room } from '../world/rooms'

const step = 1000
/** What costs more fills the screen. */
const dearest = 500
/** For this the other broadcaster can be seen to be glad. Those of the own room say so. */
const thanked = 50

/**
 * Both audiences give what they have given since somebody looked last. What was given before the phone came is only
 * counted; from then on its own room sees every gift.
 */
export function cheer(host: Host, { rooms }: Duet, contest: Contest, isPast: boolean): void {
  const { world, roomLink, session, settings, studio } = host
  const until = Math.min(Date.now(), contest.decided)
  if (settings.room.has('quiet') || contest.cheeredUntil + step > until) return
  const open = rooms.filter(({ id }) => world.rooms.find(id))
  const gifts = world.gifts.filter(({ price, rank }) => price <= dearest && rank === 0)
  for (; contest.cheeredUntil + step <= until; contest.cheeredUntil += step) {
    const rush = contest.decided - contest.cheeredUntil < finish ? 2 : 1
    for (const room of open) {
      const zeal = 0.12 + 0.2 * chance(room.creator.id, Number(contest.id))
      if (Math.random() > zeal * rush) continue
      const gift = gifts[Math.floor(Math.random() ** 2 * gifts.length)] as Gift
      const sender = fanOf(host, room)
      const count = gift.price < 6 && Math.random() < 0.3 ? 10 : 1
      const receiver = room.creator
      if (!isPast) {
        roomLink.give({ sender, receiver, gift, count, consecutive: 1 }, room.id)
        if (gift.price >= thanked && room.id !== roomLink.liveId)
          studio.gesture(world.rooms.pictureOf(room.id), 'thank')
        continue
      }
      contest.give(sender, receiver.id, gift.price * count, contest.cheeredUntil)
      world.give(sender, receiver.id, gift.price * count, session.uid)
    }
  }
}

/** Mostly those who always give to this one. Who gives much likes to be seen. */
function fanOf({ roomLink }: Host, { creator }: Room) {
  const guests = roomLink.guests.filter(({ portrait }) => portrait)
  const place = creator.id * 13 + Math.floor(Math.random() ** 2 * 15) * 7
  return guests[place % guests.length] as (typeof guests)[number]
}
