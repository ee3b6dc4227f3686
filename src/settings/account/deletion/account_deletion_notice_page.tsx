/*
 * Lists what is lost with the account and lets the user continue after ticking an acknowledgement.
 * The tick lives in the page state, where the checkbox sets it and the button reads it to become
 * ready. A tap runs proceed, which checks the tick itself as well, so the rule does not depend on
 * how the button treats a tap while it is not ready.
 */
import { observer } from 'mobx-react-lite'
import { usePageState } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { ScrollArea } from '../../../ui/lists/scroll_area'
import { Page } from '../../../ui/page_bar'
import { Icon } from '../../../ui/pictures/icon'
import styles from './account_deletion_notice_page.module.css'
import { AccountDeletionNoticePageState } from './account_deletion_notice_page_state'

/**
 * Pairs of title and text, shown in this order. The title is also the React key, so no two entries
 * may share one.
 */
const LOSSES = [
  [
    '账号资产被清空，无法恢复',
    '账号资产包括但不限制于钻石、澜钻、密友、贵族、道具、背包中的各类礼物、待提现或提现待到账等相关资产。',
  ],
  [
    '信息被删除，无法恢复',
    '账号注销后，相关作品和信息等，例如：交易信息、动态、聊天记录、账户信息、贵族权限、公会信息等会被删除，且无法恢复。',
  ],
  [
    '账号注销流程',
    '确认注销后，进入7天审核期。审核期内再次登录可以取消注销。7日后，账号自动注销且无法恢复 注销成功后，绑定的第三方账号及手机号、实名认证、银行卡都将解绑且无法恢复。',
  ],
] as const

/** What the user gives up with the account. */
export const AccountDeletionNoticePage = observer(function AccountDeletionNoticePage() {
  const state = usePageState(parent => new AccountDeletionNoticePageState(parent))
  return (
    <Page title="账号注销">
      <ScrollArea className={styles.scroll}>
        <h2 className={styles.heading}>账号注销后将放弃以下资产和权益</h2>
        <dl className={styles.losses}>
          {LOSSES.map(([title, text]) => (
            <div key={title}>
              <dt>{title}</dt>
              <dd>{text}</dd>
            </div>
          ))}
        </dl>
        <label className={styles.acknowledge}>
          <input type="checkbox" checked={state.acknowledged} onChange={state.toggleAcknowledged} />
          <span className={styles.box}>
            {state.acknowledged && <Icon name="account_cancellation_selected" size={14} />}
          </span>
          我已知晓注销行为不可恢复，且自愿放弃所有虚拟资产
        </label>
        <Button
          className={styles.proceed}
          ready={state.acknowledged}
          busy={state.proceed.busy}
          onTap={() => void state.proceed()}
        >
          我已知晓
        </Button>
      </ScrollArea>
    </Page>
  )
})
