import { AppEventBus } from '../../base/app_event_bus'
import { PushMessageEvent } from '../../base/events'
import { listenReceivedMessages } from '../../channels/message_channel'
import { isObject, type JsonObject } from '../../models/record'
import { shared, usersOwn } from '../../platform/shared'
import { MessageController } from '../session/message_controller'
import { UserManager } from '../session/user_manager'
import { AppContextHolder } from './app_context_holder'
import { InAppNotice } from './in_app_notice'

/** Counts the private messages that the platform pushes, and shows what others wrote in a notice. */
export function listenMessages(): () => void {
  return listenReceivedMessages(receiveMessage)
}

function receiveMessage({ type, sendid, alert, link }: JsonObject): void {
  const uid = shared(UserManager).currentUser?.id
  if (!uid) return
  const fromOther = sendid !== String(uid)
  if (type === 'msg') {
    if (fromOther) usersOwn(MessageController).countPushed(Number(sendid))
    AppEventBus.fire(new PushMessageEvent('msg'))
  }
  // Whoever looks at the chat sees the message itself.
  if (fromOther && isObject(alert) && !usersOwn(MessageController).isInFront(Number(sendid)))
    usersOwn(InAppNotice).showIfAllowed(shared(AppContextHolder).homeContext, { ...alert, link })
}
