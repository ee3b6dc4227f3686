import { type RecordOf, record, text } from '../../models/record'

/** A user's real-name verification. All fields are null for a user who has none. */
export const CertificationDetail = record({
  uid: text,
  back_view: text,
  cert_no: text,
  expire_time: text,
  front_view: text,
  real_name: text,
})
export type CertificationDetail = RecordOf<typeof CertificationDetail>
