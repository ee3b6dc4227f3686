import type { World } from '../world/world'
import { fill } from './phrasebook'
import { chatLine, giftItem, like, type RoomItem } from './room_items'
import type { RoomLink } from './room_link'
import { smallTalk } from './talk/small_talk'

const tick = 50

/** Numbered lines, with hearts and gifts among them, each in its own packet, until the room is left. */
export function flood(link: RoomLink, world: World, perSecond: number, seconds: number): void {
  steadily(link, perSecond, seconds, number => link.tell(nth(number, link, world)))
}

/** Does something so many times a second, also on a slow machine. `run` gets a number that counts from 1. */
export function steadily(
  link: RoomLink,
  perSecond: number,
  seconds: number,
  run: (number: number) => void,
): void {
  const started = performance.now()
  let sent = 0
  const go = () => {
    const due = Math.min(seconds, (performance.now() - started) / 1000) * perSecond
    for (; sent < Math.floor(due); sent++) run(sent + 1)
    if (sent < Math.floor(seconds * perSecond)) link.after(tick, go)
  }
  link.after(tick, go)
}

function nth(number: number, link: RoomLink, { viewers, gifts, rooms }: World): RoomItem {
  const sender = viewers[number % viewers.length]
  const gift = gifts[number % 12]
  const receiver = rooms.known(link.liveId)?.creator
  if (number % 25 === 0 && sender && gift && receiver) {
    return giftItem({ sender, receiver, gift, count: 1, consecutive: 1 })
  }
  if (number % 10 === 0 || !sender) return like(number % 4)
  const names = { host: receiver?.nick ?? '', city: sender.location }
  return chatLine(sender, `${fill(smallTalk[number % smallTalk.length] ?? '', names)} #${number}`)
}
