import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A gift that the user owns. Times are in seconds. */
export const BagGiftModel = record({
  expire_time: int,
  gid: int,
  /** How many the user owns. */
  num: int,
  typ: int,
  gold: int,
  img: text,
  name: text,
  /** The noble level that the sender needs. Null or 0: none. */
  noble_level: int,
  ...details({
    /** 1: several can be sent at once. */
    batch: int.or(0),
    hidden: int,
    permanent: int,
    start_time: int,
    /** Shown to a sender without that level. */
    noble_tip: text,
  }),
})
export type BagGiftModel = RecordOf<typeof BagGiftModel>

export const BagTab = record({ ...details({ tab_name: text }), goods: list(BagGiftModel) })
export type BagTab = RecordOf<typeof BagTab>

/** The user's bag. Only its first tab is shown. */
export const BagReply = record({ ...replyStatus, tabs: list(BagTab) })
export type BagReply = RecordOf<typeof BagReply>

/** `num` is how many of the gift are left. */
export const BagSendReply = record({ ...replyStatus, ...details({ num: int, expire_time: int }) })
export type BagSendReply = RecordOf<typeof BagSendReply>

/** `oid` goes with the gift that is then sent. */
export const BagOrderReply = record({ ...replyStatus, oid: text })
export type BagOrderReply = RecordOf<typeof BagOrderReply>
