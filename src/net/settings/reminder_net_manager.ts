import { int, type RecordOf, record } from '../../models/record'
import { ReplyStatus, replyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, type ServiceReply } from '../service_reply'

/** 1: the user is told of such messages. */
const MessageReminders = record({ greet: int, normal: int })

const MessageConfigReply = record({ ...replyStatus, remind: MessageReminders })
type MessageConfigReply = RecordOf<typeof MessageConfigReply>

/** `greet`: the first messages of strangers; `normal`: all others. */
export type MessageKind = keyof RecordOf<typeof MessageReminders>

const CONTACT_TYPES: Record<MessageKind, number> = { normal: 0, greet: 1 }

/** The services that keep what the user is told of outside the app. */
export class ReminderNetManager {
  static loadMessageConfig(context: PageContext): Promise<ServiceReply<MessageConfigReply>> {
    return askService('post', 'USER_MESSAGE_USER_CONFIG', MessageConfigReply, { context })
  }

  static setMessageReminder(
    kind: MessageKind,
    enabled: boolean,
    context: PageContext,
  ): Promise<ServiceReply<ReplyStatus>> {
    const params = { remind_type: enabled ? 1 : 2, contact_type: CONTACT_TYPES[kind] }
    return askService('post', 'USER_MESSAGE_RECEIVE_REMIND', ReplyStatus, { params, context })
  }

  /** Whether the user is told of any live at all. */
  static setLiveReminders(enabled: boolean, context: PageContext): Promise<ServiceReply<ReplyStatus>> {
    const params = { stat: enabled ? 1 : 0 }
    return askService('post', 'USER_NOTIFY_SWITCH', ReplyStatus, { params, context })
  }
}
