import { observer } from 'mobx-react-lite'
import { usePageState } from '../../platform/pages/page_views'
import { ManagedUsers } from './managed_users'
import { type ManagedRoom, ManagedUsersState } from './managed_users_state'
import styles from './room_admin_page.module.css'

/** A broadcaster's administrators, in a panel above the buttons of the own live. */
export const RoomAdminPage = observer(function RoomAdminPage({ home }: { home: ManagedRoom }) {
  const state = usePageState(parent => new ManagedUsersState(parent, home, 'managers'))
  return (
    <section className={styles.panel} data-surface="dark" aria-label="权限管理">
      <p className={styles.caption}>权限管理</p>
      <header className={styles.head}>
        <h2>管理员</h2>
        <span>({state.counts})</span>
      </header>
      <ManagedUsers dark state={state} />
    </section>
  )
})
