import type { Host } from '../host'
import { type Gift, seenAs } from '../world/gifts'
import { greatestPrize } from '../world/luck'
import type { User } from '../world/user'
import * as items from './room_items'
import type { RoomLink } from './room_link'

const one = <T>(list: readonly T[]) => list[Math.floor(Math.random() * list.length)] as T

/** The same gift several times in a row. */
export function giveInRow(
  { give, after }: Pick<RoomLink, 'give' | 'after'>,
  giving: Omit<items.Giving, 'consecutive'>,
  times: number,
): void {
  for (let place = 0; place < times; place++) {
    after(place * 550, () => give({ ...giving, consecutive: place + 1 }))
  }
}

const hostOf = ({ world, roomLink }: Host) => world.rooms.known(roomLink.liveId)?.creator

function giveLarge(host: Host, kind: Gift['seenAs']): void {
  const receiver = hostOf(host)
  const { gifts, viewers } = host.world
  const gift = one(gifts.filter(one => one.seenAs === kind && one.rank === 0))
  if (receiver) host.roomLink.give({ sender: one(viewers), receiver, gift, count: 1, consecutive: 1 })
}

/** Somebody in another room, and whom they watch there. */
function elsewhere({ world, roomLink }: Host): { guest: User; receiver: User; liveId: string } {
  const { room } = one(world.rooms.live().filter(({ room }) => room.id !== roomLink.liveId))
  return { guest: one(world.viewers), receiver: room.creator, liveId: room.id }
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
    const receiver = hostOf(host)
    const { gifts, viewers } = host.world
    const start = Math.floor(Math.random() * viewers.length)
    for (let place = 0; place < 10 && receiver; place++) {
      const sender = viewers[(start + place * 7) % viewers.length] as User
      giveInRow(
        host.roomLink,
        { sender, receiver, gift: gifts[place] as Gift, count: 1 },
        3 + (place % 5) * 2,
      )
    }
  },
  spine: host => giveLarge(host, seenAs.spine),
  film: host => giveLarge(host, seenAs.film),
  noble: ({ world, roomLink }) => roomLink.arrive(one(world.viewers.filter(({ noble }) => noble.level > 0))),

  news: host => {
    const { guest, receiver, liveId } = elsewhere(host)
    const gift = one(host.world.gifts.filter(({ price }) => price >= items.newsworthy))
    host.roomLink.tell(items.giftNews(guest, receiver, gift, liveId))
  },
  winner: host => {
    const { guest, receiver, liveId } = elsewhere(host)
    host.roomLink.tell(items.winner(guest, receiver, liveId))
  },
  /** A broadcaster hears of somebody else's. */
  prize: host => {
    const gift = one(host.world.gifts.filter(({ lucky }) => lucky))
    const isOwn = hostOf(host)?.id === host.session.uid
    host.roomLink.tell(
      items.reward(gift, gift.price * greatestPrize, isOwn ? one(host.world.viewers) : undefined),
    )
  },
} satisfies Record<string, (host: Host) => void>

/** Now and then something is heard of the other rooms. */
export function bringNews(host: Host): void {
  host.roomLink.after(90_000 + Math.random() * 120_000, () => {
    happenings[Math.random() < 0.94 ? 'news' : 'winner'](host)
    bringNews(host)
  })
}
