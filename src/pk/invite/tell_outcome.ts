import { reasonOf, type ServiceFailure, type ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { showToast } from '../../ui/dialogs/toast'

/** Why nothing came of a request about links. */
export function tellFailure(failure: ServiceFailure, context: PageContext): void {
  showToast(reasonOf(failure, '未知异常'), context)
}

/** Whether somebody has been asked for a link or a PK. What they say comes later, in the room. */
export function tellInvited(reply: ServiceReply<unknown>, context: PageContext): void {
  if (reply.accepted) showToast('等待对方确认邀请...', context)
  else tellFailure(reply, context)
}
