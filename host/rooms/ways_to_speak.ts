import { lengthOf } from '../decency'
import type { Host } from '../host'
import { Refusal } from '../refusal'
import type { BarrageType } from './room_items'

interface Way {
  name: string
  /** Diamonds. */
  price: number
  longest: number
  barrage?: BarrageType
}

/** By their numbers. */
const ways: readonly Way[] = [
  { name: '公聊消息', price: 0, longest: 400 },
  { name: '火箭弹幕', price: 10, longest: 15, barrage: 'rocket' },
  { name: '蜜友弹幕', price: 0, longest: 15, barrage: 'private_friend_barrage' },
  { name: '全站喇叭', price: 200, longest: 15, barrage: 'big_speaker' },
]

const muted = 2000
const checkNeeded = 2001
const tooFewDiamonds = 4004

/** Takes the price of a line that the viewer writes, or refuses it. Gives how it flies, if it does. */
export function payToSpeak(
  { world, settings, session }: Host,
  liveId: string,
  words: string,
  kind: number,
): BarrageType | undefined {
  const hostUid = world.rooms.known(liveId)?.creator.id ?? 0
  const way = ways[kind]
  if (settings.room.has('muted')) throw new Refusal('你已被禁言', muted)
  if (settings.room.has('check')) throw new Refusal('请先完成安全验证', checkNeeded)
  if (!way || !words) throw new Refusal('说点什么吧')
  if (lengthOf(words) > way.longest) throw new Refusal('内容太长了')
  if (way.barrage === 'private_friend_barrage' && !world.closeFriends.has(session.uid, hostUid))
    throw new Refusal('仅限蜜友发送')
  if (way.price > 0) world.wallets.pay(session.uid, way.price, way.name, tooFewDiamonds)
  return way.barrage
}
