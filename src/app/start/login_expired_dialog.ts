import type { PageContext } from '../../platform/pages/page_state'
import { shared } from '../../platform/shared'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { AppRouter } from '../router/app_router'
import { WaitingLink } from '../router/waiting_link'
import { CurrentRoom } from '../session/current_room'

/**
 * Tells that the session has ended. There is no way around its only button, which leads to the login page. Who logs in
 * again comes back to the room that was open.
 */
export function showLoginExpiredDialog(context: PageContext): void {
  const logInAgain = () => {
    dialog?.close()
    AppRouter.logOut(context)
  }
  const dialog = showConfirmDialog(context, '登录过期', {
    buttonTexts: ['确定'],
    onConfirm: logInAgain,
    mustBeAnswered: true,
  })
  const { watchedRoom } = shared(CurrentRoom)
  if (watchedRoom) {
    const { room_id, userInfo } = watchedRoom
    shared(WaitingLink).open(`lorvan://pname=open_live&live=${room_id}&user=${userInfo?.id ?? 0}`)
  }
}
