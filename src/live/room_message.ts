import { parseHexColor } from '../base/utils/common_util'
import { int, isObject, list, type RecordOf, record, text } from '../models/record'
import { MsgSpan, UserInfoModel } from '../models/user_info_model'

/** A line of the room's chat, or a user's entrance. */
export const RoomSpecialEffectMessage = record(
  {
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
  },
  { title: 'MessageInfo', prints: ['tp', 'cont', 'paragraph', 'car_effcet', 'go_effcet'] },
)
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
  source: text,
  tp: text,
  /** "big_speaker", "private_friend_barrage", or any other for the plain kind. */
  type: text,
  /** The room to which it leads. */
  liveid: text,
})
export type RoomBarrageMessage = RecordOf<typeof RoomBarrageMessage>

export function isBigSpeaker(message: RoomBarrageMessage): boolean {
  return message.type === 'big_speaker'
}

/** `ev` names the event. `err` is the answer to what the user sent: absent or 0 when it was accepted. */
export const RoomMessageHeader = record({ ev: text, err: int }, { prints: ['ev'] })
export type RoomMessageHeader = RecordOf<typeof RoomMessageHeader>

/** A whole message of the room, with those of its items that are lines of the chat. */
export const RoomMessage = record({
  dest: int,
  userid: int,
  liveid: text,
  p: text,
  ms: list(RoomSpecialEffectMessage).prepare(items =>
    Array.isArray(items) ? items.filter(isChatLine) : items,
  ),
  b: RoomMessageHeader,
})
export type RoomMessage = RecordOf<typeof RoomMessage>

const CHAT_KINDS = ['gsys', 'pub', 'sys', 'giftpub', 'bg', 'pub_spe_effects', 'honey_friend_guide']

/** Whether an item belongs in the chat. Of the likes only those do that the system reports. */
export function isChatLine(item: unknown): boolean {
  if (!isObject(item)) return false
  return CHAT_KINDS.includes(String(item.tp)) || (item.tp === 'like' && item.sys === 1)
}
