import { observer } from 'mobx-react-lite'
import type { Action } from '../../../platform/lifetime'
import { Button } from '../../../ui/controls/button'
import { CardDialog } from '../../../ui/dialogs/card_dialog'
import styles from './account_deletion_pending_dialog.module.css'

interface AccountDeletionPendingDialogProps {
  accountId: string
  /** The dialog stays; its opener closes it when the application has been withdrawn. */
  revoke: Action<[]>
  onLogout: () => void
}

/** Tells a user who has applied for deletion how to keep the account. */
export const AccountDeletionPendingDialog = observer(function AccountDeletionPendingDialog(
  props: AccountDeletionPendingDialogProps,
) {
  const { accountId, revoke, onLogout } = props
  const text = (
    <span className={styles.text}>
      您的账号(<span className={styles.id}>{accountId}</span>
      )已经申请注销，注销之日起7日内可申请撤销，7日后账号自动注销，不可恢复。
    </span>
  )
  return (
    <CardDialog text={text}>
      <Button className={styles.revoke} busy={revoke.busy} onTap={() => void revoke()}>
        撤销注销申请
      </Button>
      <Button onTap={onLogout}>退出登录</Button>
    </CardDialog>
  )
})
