import { int, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** The answer of every way to log in. Its text form leaves the session out. */
export const LoginReply = record(
  { ...replyStatus, uid: int, session: text },
  { prints: ['dm_error', 'uid', 'error_msg'] },
)
export type LoginReply = RecordOf<typeof LoginReply>

/** Whether the user is logged in: `dm_error` has no say in it. */
export function isValidLogin(reply: LoginReply): boolean {
  return (reply.uid ?? 0) > 0 && !!reply.session
}
