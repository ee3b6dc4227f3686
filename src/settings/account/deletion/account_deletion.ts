import { AppRouter } from '../../../app/router/app_router'
import type { ReplyStatus } from '../../../models/reply_status'
import {
  AccountDeletionNetManager,
  type AccountStatusReply,
  isDeletionPending,
} from '../../../net/account/account_deletion_net_manager'
import type { Change } from '../../../net/changes'
import type { PageContext } from '../../../platform/pages/page_state'
import { alternateToastPosition, showToast } from '../../../ui/dialogs/toast'

/**
 * Applies for the deletion of the account, with the code from the bound phone where there is one. Once that is taken the
 * session is over, wherever its user is by then: nobody may think that the account stays because an answer got lost.
 */
export function accountDeletion(
  context: PageContext,
  farewell: string,
  proof?: { code: string; smsId: string },
): Change<ReplyStatus, AccountStatusReply> {
  return {
    about: 'deletion',
    send: () => AccountDeletionNetManager.applyDeletion(context, proof),
    ask: AccountDeletionNetManager.loadAccountStatus,
    isDone: isDeletionPending,
    onDone: () => {
      showToast(farewell, context, alternateToastPosition)
      AppRouter.logOut(context)
    },
  }
}
