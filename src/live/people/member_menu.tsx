import type { ReactElement } from 'react'
import type { PageContext } from '../../platform/page_state'
import { usePageContext } from '../../platform/page_views'
import { SettingsRowItem } from '../../ui/controls/settings_row_item'
import { Sheet, showSheet } from '../../ui/dialogs/sheet'
import type { LiveRoom } from '../live_room'
import { ManagedUsersSheet, SHEET_HEIGHT } from './managed_users_sheet'
import type { ManagedKind, ManagedRoom } from './managed_users_state'
import styles from './member_menu.module.css'

const RULES = [
  '每位主播最多可设置5名管理员，名额有限，设置需谨慎哦～',
  '管理员：拥有直播间禁言五分钟权限，以及专属管理员标识，给直播间最亲密的人设置管理员，让Ta拥有专属的管理员标识吧！',
]

/** Leads to those who are muted, kicked or administrators at `home`, from the room over which it opens. */
export function showMemberMenu(context: PageContext, room: LiveRoom, home: ManagedRoom): void {
  showSheet(context, () => <MemberMenu room={room} home={home} />)
}

function MemberMenu({ room, home }: { room: LiveRoom; home: ManagedRoom }) {
  const context = usePageContext()
  /** In the place of the menu, which is as high. */
  const goOn = (sheet: ReactElement) =>
    showSheet(context, () => sheet, { style: 2, barrierColor: 'transparent' })
  const row = (label: string, kind: ManagedKind, title: string) => (
    <SettingsRowItem
      title={label}
      onTap={() => goOn(<ManagedUsersSheet room={room} home={home} kind={kind} title={title} />)}
    />
  )
  return (
    <Sheet dark height={SHEET_HEIGHT} title="成员管理" right={<RulesButton onTap={() => goOn(<Rules />)} />}>
      <div className={styles.rows}>
        {row('禁言列表', 'forbids', '禁言')}
        {row('踢人列表', 'kicks', '踢人')}
        {row('直播间管理', 'managers', '直播间管理')}
      </div>
    </Sheet>
  )
}

function Rules() {
  return (
    <Sheet dark height={SHEET_HEIGHT} title="规则说明" showBack>
      <ol className={styles.rules}>
        {RULES.map(rule => (
          <li key={rule}>{rule}</li>
        ))}
      </ol>
    </Sheet>
  )
}

function RulesButton({ onTap }: { onTap: () => void }) {
  return (
    <button type="button" className={styles.info} aria-label="规则说明" onClick={onTap}>
      <svg width="18" height="18" viewBox="0 0 18 18" fill="none" stroke="currentColor" aria-hidden="true">
        <circle cx="9" cy="9" r="7.5" strokeWidth="1.4" />
        <path d="M9 8.2v4.3M9 5.2v.1" strokeWidth="1.7" strokeLinecap="round" />
      </svg>
    </button>
  )
}
