import { parseHexColor } from '../base/utils/common_util'
import { details, int, list, type RecordOf, record, text } from '../models/record'
import { MsgSpan, UserInfoModel } from '../models/user_info_model'
import {
  LinkInviteMessage,
  LinkPkMessage,
  PKEndRanksInfo,
  PKRankInfo,
  PKStartMessage,
  PkBloodMessage,
} from '../net/pk/link_pk_messages'

const lineFields = {
  /** The kind of message. */
  tp: text,
  /** The border's colour, as the service writes it. */
  bd_clr: text,
  /** The colours behind the line, from left to right: none or at least two. */
  bgColors: text.or('').from('bg_clr').to(gradientOf),
  /** Animations of the entrance. Their keys are spelled like this. */
  car_effcet: text,
  go_effcet: text,
  /** Shown in place of `paragraph` when it is not empty. */
  cont: list(MsgSpan),
  paragraph: list(MsgSpan),
}

/** A line of the room's chat, or a user's entrance. */
export const RoomSpecialEffectMessage = record(lineFields, {
  title: 'MessageInfo',
  prints: ['tp', 'cont', 'paragraph', 'car_effcet', 'go_effcet'],
})
export type RoomSpecialEffectMessage = RecordOf<typeof RoomSpecialEffectMessage>

function gradientOf(colours: string): string[] {
  const parts = colours.split(',')
  return parts.length > 1 ? parts.map(part => parseHexColor(part, '#00000059')) : []
}

/** A banner that is shown in all rooms. */
export const RoomBroadcastMessage = record({
  tp: text,
  /** 1: plain, 2: can be tapped. */
  sty: int,
  /** The text on its button. */
  tip: text,
  /** Where a tap leads: to a web address when `urlt` is 1, to a live id when it is 2. */
  url: text,
  urlt: int,
  dur: int,
  border_color: text.or('').to(colour => parseHexColor(colour, '#00000000')),
  /** The colours behind it, from left to right. */
  gradients: list(text).to(colours => colours.map(colour => parseHexColor(colour))),
  cont: list(MsgSpan),
})
export type RoomBroadcastMessage = RecordOf<typeof RoomBroadcastMessage>

/** A line that flies across the room. */
export const RoomBarrageMessage = record({
  /** Who wrote it. */
  from: UserInfoModel,
  c: text,
  ...details({ source: text, tp: text }),
  /** "big_speaker", "private_friend_barrage", or any other for the plain kind. */
  type: text,
  /** The room to which it leads. */
  liveid: text,
})
export type RoomBarrageMessage = RecordOf<typeof RoomBarrageMessage>

export function isBigSpeaker(message: RoomBarrageMessage): boolean {
  return message.type === 'big_speaker'
}

/** What a gift shows when it arrives. */
export const GiftEffectInfo = record({
  gift_id: int,
  ...details({ res_id: int }),
  /** 1 and 2: a bubble that counts; 3: a Spine animation; 4: a 3D film. */
  res_type: int,
  gift_img: text,
  gift_name: text,
  res_url: text,
})
export type GiftEffectInfo = RecordOf<typeof GiftEffectInfo>

/** What a gift has won; `show` is 1 when it is to be seen. */
export const GiftPrize = record({ c: text.or(''), show: int.or(0) })
export type GiftPrize = RecordOf<typeof GiftPrize>

/** A gift that somebody has sent. */
export const GiftMessage = record({
  /** Counts the gifts of a row. */
  consecutive: int,
  gift_num: int,
  gift: GiftEffectInfo,
  receiver: UserInfoModel,
  sender: UserInfoModel,
  prize_total: GiftPrize,
  prize_large: GiftPrize,
  prize_middle: GiftPrize,
})
export type GiftMessage = RecordOf<typeof GiftMessage>

/** Whether a bubble shows it. Only such gifts are sent in a row. */
export function isBubbleGift({ gift }: GiftMessage): boolean {
  return gift?.res_type === 1 || gift?.res_type === 2
}

/** Somebody has won a big prize, in whichever room; the receiver is its broadcaster. */
export const PrizeNews = record({ liveid: text, sender: UserInfoModel, receiver: UserInfoModel })
export type PrizeNews = RecordOf<typeof PrizeNews>

/** What a viewer's gift has won, in diamonds. */
export const PrizeReward = record({
  gift_name: text.or(''),
  reward: int.or(0),
  ...details({ sender: UserInfoModel }),
})
export type PrizeReward = RecordOf<typeof PrizeReward>

/** The answer to something that the user did: `err` is absent or 0 when it was accepted, `c` says why it was not. */
const Answer = record({ b: record({ ev: text, err: int }), ...details({ c: text }) })
const Nothing = record({})

/** Whole messages by their event, with what each is read into. */
export const roomEvents = {
  /** To a line that the user wrote. */
  'c.ch': Answer,
  /** To the user's entry. */
  'c.jr': Answer,
  /** The user is muted, and no longer muted. */
  's.cf': Nothing,
  's.dcf': Nothing,
  /** The user is sent away. */
  's.d': record({ c: text }),
}

/** The items of all other messages by their kind, with what each is read into. The chat gets those that nobody names. */
export const roomItems = {
  /** The live is over. */
  end: Nothing,
  /** A warning, for `t` seconds. */
  pp: record({ c: text, t: int }),
  gift: GiftMessage,
  /** `id` is the heart's colour. With `sys` 1 it is a line of the chat, too. */
  like: record({ id: int, ...details({ ...lineFields, sys: int }) }),
  barrage: RoomBarrageMessage,
  room_boardcast: RoomBarrageMessage,
  /** Somebody's entrance, with animations. */
  pub_spe_effects: RoomSpecialEffectMessage,
  /** Told in all rooms. */
  bcst: RoomBroadcastMessage,
  popup: PrizeNews,
  /** To the winner, and to the broadcaster. */
  prize_pop: PrizeReward,
  popup_liveOwner: PrizeReward,
  day_income: record({ income: int }),
  /** The user has a new noble rank, with its picture and congratulations. */
  noble_levelup: record({ icon: text, text }),
  /** Those who gave most have changed. */
  room_realtime_icon_list: Nothing,
  /** The broadcaster is linked with another one; `join_` is told to those who come later. */
  link_start: LinkPkMessage,
  join_link_room: LinkPkMessage,
  link_end: Nothing,
  /** They compete, after a link or without one. */
  pk_start: PKStartMessage,
  link_pk_start: PKStartMessage,
  join_pk_room: PKStartMessage,
  pk_blood: PkBloodMessage,
  pk_round_rank: PKRankInfo,
  /** Its time is over; the result comes by itself. */
  pk_end: Nothing,
  pk_end_res: PKEndRanksInfo,
  /** To the broadcaster: another one asks, or has refused. */
  link_invite: LinkInviteMessage,
  pk_invite: LinkInviteMessage,
  link_refuse: record({ c: text }),
  pk_refuse: record({ c: text }),
}

type Takers<Readers> = {
  readonly [Kind in keyof Readers]?: (message: RecordOf<Readers[Kind]>) => unknown
}
export type EventTakers = Takers<typeof roomEvents>
export type ItemTakers = Takers<typeof roomItems>

/** Given back by who cannot take a message yet: it is offered again a moment later, and holds up those behind it. */
export const notReady = Symbol('not ready')

/** Who takes room messages. Each message is read once, and goes to everybody who names its kind. */
export interface RoomMessageTaker {
  readonly events: EventTakers
  readonly items: ItemTakers
  /** Takes the items that nobody names. */
  others?(item: RoomSpecialEffectMessage): unknown
}
