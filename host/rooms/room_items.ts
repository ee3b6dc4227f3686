import { type Gift, giftRecord } from '../world/gifts'
import { largePrize, middlePrize, type Win } from '../world/luck'
import { crestOf, entranceOf } from '../world/nobles'
import type { User } from '../world/user'

/** One thing that happens in a room, as clients get it. */
export type RoomItem = { tp: string } & Record<string, unknown>

const text = (c: string, clr = '#FFFFFF') => ({ typ: 1, c, clr })
const picture = (c: string) => ({ typ: 3, c, ratio: 1 })

/** Rooms are told less of a person than services tell: these messages are many. */
export function seen(user: User) {
  const { id, nick, portrait, gender, level, zlevel, noble, new_user, is_manager, role, is_private_friend } =
    user
  return { id, nick, portrait, gender, level, zlevel, noble, new_user, is_manager, role, is_private_friend }
}
const whole = (user: User) => ({ typ: 5, user: seen(user) })
const name = (user: User) => ({ typ: 4, user: seen(user) })
const mention = (user: User | undefined) => (user ? [{ typ: 6, user: seen(user) }] : [])

export const chatLine = (from: User, words: string, to?: User): RoomItem => ({
  tp: 'pub',
  paragraph: [whole(from), text(`：${words}`), ...mention(to)],
})

/** The broadcaster's own words can be told from the others. */
export const hostLine = (host: User, words: string, to?: User): RoomItem => ({
  tp: 'pub',
  bg_clr: '#B3E0457B,#668A3FD0',
  paragraph: [text('主播 ', '#FFD6E6'), name(host), text(`：${words}`), ...mention(to)],
})

export const notice = (words: string): RoomItem => ({ tp: 'gsys', paragraph: [text(words, '#7FE7FF')] })

/** A tap leads to what the broadcaster keeps for close friends. */
export const albumLine: RoomItem = {
  tp: 'honey_friend_guide',
  bg_clr: '#B3FF5F9E,#B37A3FD8',
  paragraph: [text('瞧瞧主播私密档案 ›', '#FFE9A3')],
}

/** Something that a person did, told to the room. */
export const deed = (who: User, words: string): RoomItem => ({
  tp: 'sys',
  paragraph: [name(who), text(` ${words}`, '#FFE3A1')],
})

/** `weekPlace` is who's place among those who gave most this week, from 0; -1 is none. */
export const entrance = (who: User, site: string, weekPlace: number): RoomItem => {
  const { ribbon, ride } = entranceOf(who.noble.level, site)
  const rank_spe_effect = { is_done: weekPlace >= 0 && weekPlace < 3, rank_type: 'week', rank: weekPlace }
  return {
    tp: 'pub_spe_effects',
    car_effcet: ride,
    go_effcet: ribbon,
    paragraph: [{ ...whole(who), guard_type: 0, rank_spe_effect }, text(' 进入直播间')],
  }
}

export const like = (id: number): RoomItem => ({ tp: 'like', id, sys: 0 })

export interface Giving {
  sender: User
  receiver: User
  gift: Gift
  count: number
  /** How often it was sent in a row by now. */
  consecutive: number
  win?: Win
  /** In which it was. */
  box?: Gift
}

const prizeLine = (c: string, shown: boolean) => ({ c, show: shown ? 1 : 0 })

/** A great prize takes the place of a middle one. */
const prizes = ({ diamonds, times }: Win) => ({
  prize_total: prizeLine(`中奖 ${diamonds} 钻`, diamonds > 0),
  prize_middle: prizeLine(`喜中 ${times} 倍`, times >= middlePrize && times < largePrize),
  prize_large: prizeLine(`喜中 ${times} 倍大奖`, times >= largePrize),
})

export const giftItem = ({ sender, receiver, gift, count, consecutive, win }: Giving): RoomItem => ({
  tp: 'gift',
  gift: giftRecord(gift),
  gift_num: count,
  consecutive,
  sender: seen(sender),
  receiver: seen(receiver),
  ...(win && prizes(win)),
})

export const giftLine = ({ sender, gift, count, box }: Giving): RoomItem => ({
  tp: 'giftpub',
  paragraph: [
    whole(sender),
    text(` ${box ? `打开${box.name}，` : ''}送出${gift.name} `, '#FFB8D2'),
    picture(gift.picture),
    text(` x${count}`, '#FFE066'),
  ],
})

export type BarrageType = 'rocket' | 'private_friend_barrage' | 'big_speaker'

export const barrage = (from: User, words: string, liveid: string, type: BarrageType): RoomItem => ({
  tp: type === 'big_speaker' ? 'room_boardcast' : 'barrage',
  from: seen(from),
  c: words,
  liveid,
  source: '',
  type,
})

/** A gift of so many diamonds is told in all rooms. */
export const newsworthy = 5000

export const giftNews = (sender: User, receiver: User, gift: Gift, liveid: string): RoomItem =>
  banner(`${sender.nick} 送给 ${receiver.nick} 一份${gift.name}`, liveid)

/** Seen in all rooms; a tap leads to the room. */
const banner = (words: string, liveid: string): RoomItem => ({
  tp: 'bcst',
  sty: 2,
  tip: '去看看',
  url: liveid,
  urlt: 2,
  border_color: '#FFFFD27A',
  gradients: ['#E6FF5F9E', '#E67A3FD8'],
  cont: [text(words)],
})

/** Somebody has won a great prize in another room. */
export const winner = (sender: User, receiver: User, liveid: string): RoomItem => ({
  tp: 'popup',
  liveid,
  sender: seen(sender),
  receiver: seen(receiver),
})

/** To those who have won a great prize; without `sender` the winner is meant, with it the broadcaster hears of them. */
export const reward = (gift: Gift, diamonds: number, sender?: User): RoomItem => ({
  tp: sender ? 'popup_liveOwner' : 'prize_pop',
  gift_name: gift.name,
  reward: diamonds,
  ...(sender && { sender: seen(sender) }),
})

export const nobleRise = ({ noble }: User, site: string): RoomItem => ({
  tp: 'noble_levelup',
  icon: crestOf(noble.level, site),
  text: `恭喜您成为${noble.name}`,
})
