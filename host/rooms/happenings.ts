/*
 * Sets off single events in the entered room, drawing people and gifts at random. Gifts pass from
 * `give`, which finds the receiver, to `giveInRow`, which spreads them over time and hands them to
 * the room link. What is heard of other rooms goes through `tellOfOthers`. `bringNews` sets off
 * one of two entries by chance and then plans its own next turn, so it goes on for as long as the
 * link runs its timers.
 */
import type { Host } from '../host'
import { type Gift, seenAs } from '../world/gifts'
import { greatestPrize } from '../world/luck'
import type { User } from '../world/user'
import * as items from './room_items'
import type { RoomLink } from './room_link'

/**
 * An empty list gives undefined, though the type says T, so callers need at least one entry or
 * have to check the result.
 */
export const one = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)] as T
export const between = (least: number, most: number) => least + Math.random() * (most - least)

/** The same gift several times in a row. */
export function giveInRow(
  { give, after }: Pick<RoomLink, 'give' | 'after'>,
  giving: Omit<items.Giving, 'consecutive'>,
  times: number,
): void {
  for (let place = 0; place < times; place++) {
    // All are planned at once: of three, the last comes after 1100 ms with `consecutive` 3. Both
    // functions are called apart from their link, so they must work without `this`.
    after(place * 550, () => give({ ...giving, consecutive: place + 1 }))
  }
}

interface Present {
  gift: Gift
  count?: number
  /** How often in a row. */
  times?: number
  sender?: User
}

/** Somebody gives something in the entered room. */
export function give({ world, roomLink }: Host, { gift, count = 1, times = 1, sender }: Present): void {
  const receiver = world.rooms.known(roomLink.liveId)?.creator
  if (!receiver) return
  // The sender is drawn before the row begins, so one person gives all of it.
  giveInRow(roomLink, { sender: sender ?? one(roomLink.guests), receiver, gift, count }, times)
}

function giveLarge(host: Host, kind: Gift['seenAs']): void {
  give(host, { gift: one(host.world.gifts.filter(gift => gift.seenAs === kind && gift.rank === 0)) })
}

/** Tells of somebody in another room, if there is one. */
function tellOfOthers(
  { world, roomLink }: Host,
  tell: (guest: User, receiver: User, liveId: string) => items.RoomItem,
): void {
  const others = world.rooms.live().filter(({ room }) => room.id !== roomLink.liveId)
  if (others.length === 0) return
  const { creator, id } = one(others).room
  roomLink.tell(tell(one(roomLink.guests), creator, id))
}

/** What can happen once in the entered room. The README explains each. */
export const happenings = {
  kicked: ({ roomLink }) => roomLink.send({ b: { ev: 's.d' }, c: '你已被主播踢出直播间' }),
  prompt: ({ roomLink }) => roomLink.tell({ tp: 'pp', c: '直播间内禁止发布违规内容，请文明发言。', t: 5 }),
  over: ({ world, roomLink }) => {
    world.rooms.close(roomLink.liveId)
    roomLink.tell({ tp: 'end' })
  },

  gifts: host => {
    const { guests } = host.roomLink
    const start = Math.floor(Math.random() * guests.length)
    for (const [place, gift] of host.world.gifts.slice(0, 10).entries()) {
      // Steps of seven spread the rows over the guests: 20 guests and a start of 5 give places 5,
      // 12, 19, 6 and so on, ten different people. With 14 guests, two people would share all ten
      // rows.
      const sender = guests[(start + place * 7) % guests.length]
      give(host, { gift, times: 3 + (place % 5) * 2, sender })
    }
  },
  numbers: host => {
    for (const count of [520, 188, 1314]) give(host, { gift: one(host.world.gifts.slice(0, 5)), count })
  },
  spine: host => giveLarge(host, seenAs.spine),
  film: host => giveLarge(host, seenAs.film),
  album: ({ roomLink }) => roomLink.tell(items.albumLine),
  noble: ({ roomLink }) => roomLink.arrive(one(roomLink.guests.filter(({ noble }) => noble.level > 0))),

  news: host => {
    const gifts = host.world.gifts.filter(({ price, rank }) => price >= items.newsworthy && rank === 0)
    tellOfOthers(host, (guest, receiver, liveId) => items.giftNews(guest, receiver, one(gifts), liveId))
  },
  winner: host => tellOfOthers(host, items.winner),
  /** A broadcaster hears of somebody else's. */
  prize: ({ world, roomLink, session }) => {
    const gift = one(world.gifts.filter(({ lucky }) => lucky))
    const isOwnRoom = world.rooms.known(roomLink.liveId)?.creator.id === session.uid
    // Without a winner `reward` addresses the viewer as the one who won; with one it tells the
    // broadcaster about a guest.
    const winner = isOwnRoom ? one(roomLink.guests) : undefined
    roomLink.tell(items.reward(gift, gift.price * greatestPrize, winner))
  },
} satisfies Record<string, (host: Host) => void>

/** Now and then something is heard of the other rooms. */
export function bringNews(host: Host): void {
  // The wait is drawn anew each time, between 90 and 210 seconds.
  host.roomLink.after(90_000 + Math.random() * 120_000, () => {
    happenings[Math.random() < 0.94 ? 'news' : 'winner'](host)
    bringNews(host)
  })
}
