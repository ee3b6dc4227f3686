import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { AuditSwitch } from '../../app/session/audit_switch'
import { shared } from '../../platform/shared'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { UserLevelBadge } from '../../ui/people/level_badges'
import { Icon } from '../../ui/pictures/icon'
import styles from './mine_menu.module.css'
import type { MinePageState } from './mine_page_state'

/** The ways to what is the user's own. An app under review has no broadcasters. */
export const MineMenu = observer(function MineMenu({ state }: { state: MinePageState }) {
  const { level, isAnchor } = state
  const { reviewing } = shared(AuditSwitch)
  return (
    <nav className={styles.menu} aria-label="我的">
      <MineMenuRow icon="me_page_level" title="等级" onTap={state.openLevelPage}>
        {level !== null && <UserLevelBadge level={level} height={16} />}
      </MineMenuRow>
      <MineMenuRow icon="me_page_friend" title="蜜友" onTap={state.openHoneyFriend} />
      {!reviewing && isAnchor && (
        <MineMenuRow icon="me_page_author_center" title="主播中心" onTap={state.openAnchorCenter} />
      )}
      {!reviewing && !isAnchor && (
        <MineMenuRow
          icon="me_page_become_author"
          title="成为主播"
          onTap={() => void state.openBecomeAnchor()}
        >
          {state.openBecomeAnchor.busy && (
            <span className={styles.ring}>
              <ProgressRing size={18} stroke={2} />
            </span>
          )}
        </MineMenuRow>
      )}
      <MineMenuRow icon="me_page_setting" title="设置" onTap={state.openSettings} />
    </nav>
  )
})

interface MineMenuRowProps {
  icon: string
  title: string
  onTap: () => void
  /** Before the arrow. */
  children?: ReactNode
}

function MineMenuRow({ icon, title, onTap, children }: MineMenuRowProps) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      <Icon name={icon} size={[21, 19]} />
      <span className={styles.title}>{title}</span>
      {children}
      <Icon name="me_page_arrow_right" size={20} />
    </button>
  )
}
