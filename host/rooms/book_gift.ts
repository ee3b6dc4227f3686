/*
 * Carries one gift through everything that counts it: the totals of sender and receiver, a PK that
 * the room is in, the books of an own live, and the luck of a lucky gift. It tells the room
 * nothing itself but hands back the news, so passing that on is left to the caller.
 */
import type { Host } from '../host'
import { greatestPrize, tryLuck, type Win } from '../world/luck'
import * as items from './room_items'

/** Books what a gift brings to its receiver and its sender. `news` is what the room hears of it besides. */
export function bookGift(
  { world, settings, session }: Host,
  { sender, receiver, gift, count }: items.Giving,
  liveId: string,
): { win?: Win; news: items.RoomItem[] } {
  const isOwn = sender.id === session.uid
  const worth = gift.price * count
  const news = worth >= items.newsworthy ? [items.giftNews(sender, receiver, gift, liveId)] : []
  const risen = world.give(sender, receiver.id, worth, session.uid)
  world.duets.of(liveId)?.contest?.give(sender, receiver.id, worth)
  const own = world.rooms.own.find(liveId)
  // Adds to what this sender gave before: 99 and then 10 make 109.
  own?.given.set(sender, (own.given.get(sender) ?? 0) + worth)
  own?.seen.add(sender)
  const win = gift.lucky ? tryLuck(gift, count, isOwn && settings.room.has('lucky')) : undefined
  const diamonds = win?.diamonds ?? 0
  if (win?.times === greatestPrize) {
    if (isOwn) news.push(items.reward(gift, diamonds))
    else if (receiver.id === session.uid) news.push(items.reward(gift, diamonds, sender))
    else news.push(items.winner(sender, receiver, liveId))
  }
  // Wallet and rises in level or rank concern only the person at this phone.
  if (!isOwn) return { win, news }
  if (diamonds > 0) world.wallets.earn(sender.id, diamonds, '幸运礼物中奖')
  if (risen.level) news.push(items.deed(sender, `升到了 ${sender.level} 级`))
  if (risen.noble)
    news.push(items.deed(sender, `成为${sender.noble.name}`), items.nobleRise(sender, world.site))
  return { win, news }
}
