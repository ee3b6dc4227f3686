import { details, int, type RecordOf, record, text } from './record'

/** What every service answer begins with. Spread it into the table of a reply's fields. */
export const replyStatus = {
  /** 0 is success. Absent when the service gave no answer. */
  dm_error: int,
  /** For the user to read. */
  ...details({ error_msg: text }),
}

export const ReplyStatus = record(replyStatus)
export type ReplyStatus = RecordOf<typeof ReplyStatus>

/** What an answer has that comes in pages. */
export const nextPage = details({
  /** 1: another page follows. */
  has_more: int,
  /** Asks for it. */
  offset: int,
})
