import type { PageContext } from '../../platform/page_state'
import { dialogRoute, type Route } from '../../platform/route'
import { shared } from '../../platform/shared'
import styles from '../../ui/dialogs/confirm_dialog.module.css'
import { TextLabel } from '../../ui/text_label'
import { AppRouter } from '../router/app_router'
import { WaitingLink } from '../router/waiting_link'
import { CurrentRoom } from '../session/current_room'
import { UserManager } from '../session/user_manager'

/**
 * Tells that the session has ended. There is no way around its only button, which leads to the login page. Who logs in
 * again comes back to the room that was open.
 */
export function showLoginExpiredDialog(context: PageContext): void {
  const logInAgain = (dialog: Route) => {
    dialog.close()
    shared(UserManager).logout()
    if (context.navigator.top?.name !== '/login') AppRouter.resetTo(context, '/login')
  }
  context.navigator.push(
    dialogRoute({
      mustBeAnswered: true,
      build: dialog => (
        <div className={styles.card}>
          <div className={styles.content}>
            <TextLabel text="登录过期" textAlign="center" />
          </div>
          <div className={styles.buttons}>
            <button
              type="button"
              className={styles.button}
              style={{ color: 'var(--accent)' }}
              onClick={() => logInAgain(dialog)}
            >
              确定
            </button>
          </div>
        </div>
      ),
    }),
  )
  const { watchedRoom } = shared(CurrentRoom)
  if (watchedRoom) {
    const { room_id, userInfo } = watchedRoom
    shared(WaitingLink).open(`lorvan://pname=open_live&live=${room_id}&user=${userInfo?.id ?? 0}`)
  }
}
