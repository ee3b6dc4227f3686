import { AppRouter } from '../../../app/router/app_router'
import { UserManager } from '../../../app/session/user_manager'
import {
  AccountDeletionNetManager,
  DELETION_PENDING,
} from '../../../net/account/account_deletion_net_manager'
import type { PageContext } from '../../../platform/page_state'
import { shared } from '../../../platform/shared'
import { alternateToastPosition, showToast } from '../../../ui/dialogs/toast'

interface DeletionOptions {
  /** What the user reads at the end. */
  farewell: string
  /** The code from the bound phone, where there is one. */
  proof?: { code: string; smsId: string }
}

/** Applies for the deletion of the account. Once that is taken the session is over, wherever its user is by then. */
export async function applyDeletion(
  context: PageContext,
  { farewell, proof }: DeletionOptions,
): Promise<void> {
  const uid = shared(UserManager).currentUser?.id
  const reply = await AccountDeletionNetManager.applyDeletion(context, proof)
  const objection = reply.accepted || (!reply.answered && (await isDeletionPending())) ? null : reply.text
  if (shared(UserManager).currentUser?.id !== uid) return
  if (objection === null) {
    showToast(farewell, context, alternateToastPosition)
    AppRouter.logOut(context)
  } else if (context.mounted) showToast(objection, context, alternateToastPosition)
}

/** Nobody may think that the account stays because an answer got lost. */
async function isDeletionPending(): Promise<boolean> {
  const reply = await AccountDeletionNetManager.loadAccountStatus()
  return reply.accepted && reply.record.status === DELETION_PENDING
}
