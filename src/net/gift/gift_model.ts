import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A gift that can be bought. */
export const GiftModel = record({
  gift_id: int,
  gift_type: int,
  /** The price. */
  gold: int,
  gift_img: text,
  gift_name: text,
  /** The noble level that the sender needs. Null or 0: none. */
  noble_level: int,
  ...details({
    /** 1: several can be sent at once. */
    batch: int,
    exp: int,
    point: int,
    res_id: int,
    res_type: int,
    /** Marks in the upper corners, left and right. */
    icon_lt: text,
    icon_rt: text,
    /** The line that describes the gift, and where a tap on it leads. */
    tip: text,
    tip_url: text,
    /** Shown to a sender without that level. */
    noble_tip: text,
  }),
})
export type GiftModel = RecordOf<typeof GiftModel>

/** What a tab holds that is no plain gift. */
export const GiftTabType = { bag: 3, playBox: 4 } as const

export const GiftTab = record({
  /** The icon while the tab is selected. */
  tab_icon: text.or('').from('tab_icon_url'),
  tab_icon_unselected: text.or('').from('tab_icon_unselected_url'),
  tab_name: text,
  tab_help_url: text,
  /** See `GiftTabType`; any other: gifts. */
  tab_type: int.or(1),
  gifts: list(GiftModel),
})
export type GiftTab = RecordOf<typeof GiftTab>

export const GiftListReply = record({ ...replyStatus, dm_error: int.or(-1), tabs: list(GiftTab) })
export type GiftListReply = RecordOf<typeof GiftListReply>
