import { details, type RecordOf, record, text, wholeSource } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** A user's real-name verification. All fields are null for a user who has none. Its text form names nobody. */
export const CertificationDetail = record(
  {
    cert_no: text,
    real_name: text,
    ...details({ uid: text, back_view: text, expire_time: text, front_view: text }),
  },
  { prints: ['uid', 'expire_time'] },
)
export type CertificationDetail = RecordOf<typeof CertificationDetail>

export const CertificationReply = record({ ...replyStatus, data: CertificationDetail })
export type CertificationReply = RecordOf<typeof CertificationReply>

/** Whose account an identity number belongs to: nobody's where a text is missing. */
const CertNoOwner = record(
  {
    uid: text,
    real_name: text,
    /** Then it is no answer at all. */
    isEmpty: wholeSource.to(json => Object.keys(json).length === 0),
  },
  { prints: ['uid'] },
)

export const CertNoReply = record({ ...replyStatus, data: CertNoOwner })
export type CertNoReply = RecordOf<typeof CertNoReply>
