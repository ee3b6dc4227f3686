import { AppRouter } from '../../../app/router/app_router'
import { UserManager } from '../../../app/session/user_manager'
import { AccountDeletionNetManager } from '../../../net/account/account_deletion_net_manager'
import type { PageContext } from '../../../platform/page_state'
import { shared } from '../../../platform/shared'
import { alternateToastPosition, showToast } from '../../../ui/dialogs/toast'

interface DeletionOptions {
  /** What the user reads at the end. */
  farewell: string
  /** The code from the bound phone, where there is one. */
  proof?: { code: string; smsId: Promise<string | null> }
}

/** Applies for the deletion of the account. Once that is taken the session is over, wherever its user is by then. */
export async function applyDeletion(
  context: PageContext,
  { farewell, proof }: DeletionOptions,
): Promise<void> {
  const uid = shared(UserManager).currentUser?.id
  const smsId = (await proof?.smsId) ?? ''
  if (shared(UserManager).currentUser?.id !== uid) return
  const reply = await AccountDeletionNetManager.applyDeletion(context, proof && { code: proof.code, smsId })
  // Nobody may think that the account stays because an answer got lost.
  const isTaken =
    reply.accepted || (!reply.answered && (await AccountDeletionNetManager.isDeletionPending()) === true)
  if (shared(UserManager).currentUser?.id !== uid) return
  if (isTaken) {
    showToast(farewell, context, alternateToastPosition)
    AppRouter.logOut(context)
  } else if (context.mounted) showToast(reply.text, context, alternateToastPosition)
}
