/*
 * Turns the account's phone binding into a security level and offers rows that lead to the phone
 * pages and to the deletion of the account. The outer component creates the page state and hands
 * it to Content, which shows a loading view, a retry button or the settings, depending on
 * phoneStatus and failed. The level rests on the bind flag alone: bound is high, unbound is low.
 */
import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { usePageState } from '../../platform/pages/page_views'
import { ArrowIcon } from '../../ui/controls/settings_row_item'
import { ListLoadingView } from '../../ui/lists/empty_views'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Page } from '../../ui/page_bar'
import { Icon } from '../../ui/pictures/icon'
import styles from './account_security_page.module.css'
import { AccountSecurityPageState } from './account_security_page_state'
import { maskedPhone } from './phone/masked_phone'
import { SecurityFeatureIcons } from './phone/security_feature_icons'

/** How safe the account is, and what makes it safer. */
export const AccountSecurityPage = observer(function AccountSecurityPage() {
  const state = usePageState(parent => new AccountSecurityPageState(parent))
  return (
    <Page className={styles.page} title="账号与安全">
      <Content state={state} />
    </Page>
  )
})

const Content = observer(function Content({ state }: { state: AccountSecurityPageState }) {
  const { phoneStatus, failed } = state
  // A status that was loaded once wins over a later failure. When a reload fails, failed turns
  // true but phoneStatus stays, so the settings remain in view and the retry button is left for
  // the case that nothing has been loaded yet.
  if (!phoneStatus) {
    if (!failed) return <ListLoadingView onRetry={() => void state.loadSecurityInfo()} />
    return (
      <button type="button" className={styles.failed} onClick={() => void state.loadSecurityInfo()}>
        网络请求失败，点击重试
      </button>
    )
  }
  const { bind, phone } = phoneStatus
  return (
    <ScrollArea className={styles.scroll}>
      <header className={styles.level}>
        <Icon name={bind ? 'phone_bind_success' : 'phone_bind_fail'} size={167} />
        <p data-safe={bind}>安全等级：{bind ? '高' : '低'}</p>
      </header>
      <p className={styles.note}>通过以下设置可提高安全等级</p>
      <Row title="手机绑定" onTap={state.openPhoneRow}>
        <span data-safe={bind}>{phone ? maskedPhone(phone) : '未绑定'}</span>
      </Row>
      <p className={styles.note}>绑定手机号将用于以下功能</p>
      <SecurityFeatureIcons />
      <Row title="账号注销" onTap={state.openDeletion} />
    </ScrollArea>
  )
})

/**
 * A row with a value, such as the masked phone, gets an arrow of 14; one without children, such as
 * the deletion row, gets 20.
 */
function Row({ title, onTap, children }: { title: string; onTap: () => void; children?: ReactNode }) {
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {title}
      <span className={styles.value}>
        {children}
        <ArrowIcon size={children ? 14 : 20} />
      </span>
    </button>
  )
}
