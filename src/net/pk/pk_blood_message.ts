import { int, list, type RecordOf, record, text } from '../../models/record'

/** What a broadcaster has earned in a PK. */
export const UserCountEntry = record({ num: int, uid: int })
export type UserCountEntry = RecordOf<typeof UserCountEntry>

/** The scores of a running PK. */
export const PkBloodMessage = record(
  { income: list(UserCountEntry).or([]), tp: text },
  { title: 'PKBloodMessage' },
)
export type PkBloodMessage = RecordOf<typeof PkBloodMessage>
