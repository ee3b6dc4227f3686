import { bool, int, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** For each way to speak in a room: 0 means that it needs a bound phone. */
export const PhoneRequiredActions = record({
  public_chat: int,
  rocket_barrage: int,
  private_friend: int,
  big_speaker: int,
}).orText()
export type PhoneRequiredActions = RecordOf<typeof PhoneRequiredActions>

/** Whether a phone is bound to the account. Its text form leaves the number out. */
export const PhoneBindStatusReply = record(
  {
    ...replyStatus,
    /** 1: the number may be changed now. */
    can_update: int,
    bind: bool.or(false),
    country_code: text,
    /** The bound number, 11 digits without a prefix. */
    phone: text,
    source: text,
    /** 1: the user can log in by phone. */
    phone_status: int,
    verify_phone_bind: PhoneRequiredActions,
  },
  { prints: ['can_update', 'dm_error', 'bind', 'country_code', 'error_msg', 'source'] },
)
export type PhoneBindStatusReply = RecordOf<typeof PhoneBindStatusReply>
