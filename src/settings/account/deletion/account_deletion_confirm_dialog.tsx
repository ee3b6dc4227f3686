/*
 * Asks in a card whether to go ahead, with one button that closes the card and one that runs the
 * given action. While that action is busy the first button does nothing, so the card stays until
 * the outcome is known.
 */
import { observer } from 'mobx-react-lite'
import type { Action } from '../../../platform/lifetime'
import { usePageContext } from '../../../platform/pages/page_views'
import { Button } from '../../../ui/controls/button'
import { CardDialog } from '../../../ui/dialogs/card_dialog'

/** The last question before an account without a phone is deleted. */
export const AccountDeletionConfirmDialog = observer(function AccountDeletionConfirmDialog({
  apply,
}: {
  apply: Action<[]>
}) {
  const { route } = usePageContext()
  return (
    <CardDialog text="点击注销后即刻生效，且不可恢复，您确定要注销吗？">
      <Button onTap={() => apply.busy || route.close()}>我再想想</Button>
      <Button look="plain" busy={apply.busy} onTap={() => void apply()}>
        确认注销
      </Button>
    </CardDialog>
  )
})
