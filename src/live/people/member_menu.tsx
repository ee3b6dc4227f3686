import type { ReactElement } from 'react'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageContext } from '../../platform/pages/page_views'
import { SettingsRowItem } from '../../ui/controls/settings_row_item'
import { Sheet, showSheet } from '../../ui/dialogs/sheet'
import { ManagedUsersSheet, SHEET_HEIGHT } from './managed_users_sheet'
import type { ManagedKind, ManagedRoom } from './managed_users_state'
import styles from './member_menu.module.css'

const RULES = [
  '每位主播最多可设置5名管理员，名额有限，设置需谨慎哦～',
  '管理员：拥有直播间禁言五分钟权限，以及专属管理员标识，给直播间最亲密的人设置管理员，让Ta拥有专属的管理员标识吧！',
]

/** Leads to those who are muted, kicked or administrators at `home`. */
export function showMemberMenu(context: PageContext, home: ManagedRoom): void {
  showSheet(context, () => <MemberMenu home={home} />)
}

function MemberMenu({ home }: { home: ManagedRoom }) {
  const context = usePageContext()
  /** In the place of the menu, which is as high. */
  const goOn = (sheet: ReactElement) =>
    showSheet(context, () => sheet, { style: 2, barrierColor: 'transparent' })
  const row = (label: string, kind: ManagedKind, title: string) => (
    <SettingsRowItem
      title={label}
      onTap={() => goOn(<ManagedUsersSheet home={home} kind={kind} title={title} />)}
    />
  )
  return (
    <Sheet
      dark
      height={SHEET_HEIGHT}
      left={<h2 className={styles.title}>成员管理</h2>}
      right={<RulesButton onTap={() => goOn(<Rules />)} />}
    >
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
