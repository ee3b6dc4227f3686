import { observer } from 'mobx-react-lite'
import { AppRouter } from '../../app/router/app_router'
import { UserManager } from '../../app/session/user_manager'
import { usePageContext, usePageState } from '../../platform/pages/page_views'
import { shared } from '../../platform/shared'
import { Page } from '../../ui/page_bar'
import { ManagedUsers } from './managed_users'
import { ManagedUsersState } from './managed_users_state'
import styles from './room_management_page.module.css'

/** A broadcaster's administrators, outside a live. */
export const RoomManagementPage = observer(function RoomManagementPage() {
  const context = usePageContext()
  const state = usePageState(parent => {
    const room = { hostUid: shared(UserManager).currentUser?.id ?? 0, liveId: '' }
    return new ManagedUsersState(parent, room, 'managers')
  })
  return (
    <Page title="房间管理">
      <header className={styles.head}>
        <h2>管理员</h2>
        <span>({state.counts})</span>
      </header>
      <ManagedUsers state={state} onOpen={({ id }) => AppRouter.openUserProfile(context, id)} />
    </Page>
  )
})
