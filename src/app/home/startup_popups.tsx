import { when } from 'mobx'
import { AccountDeletionPendingDialog } from '../../login/account_deletion_pending_dialog'
import { YouthModeIntroPage } from '../../login/youth_mode_intro_page'
import { YouthModePromptDialog } from '../../login/youth_mode_prompt_dialog'
import { AccountDeletionNetManager, DELETION_PENDING } from '../../net/account/account_deletion_net_manager'
import { BaseBridge } from '../../net/base_bridge'
import { pause } from '../../platform/deferred'
import type { PageContext } from '../../platform/page_state'
import { bottomPopupRoute, dialogRoute, pageRoute } from '../../platform/route'
import { shared } from '../../platform/shared'
import { UpgradeController } from '../../settings/upgrade_controller'
import { alternateToastPosition, showToast } from '../../ui/dialogs/toast'
import { AppRouter } from '../router/app_router'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { PopupQueue } from './popup_queue'

/** Offers what is due when the home page opens. What has to be asked first shows later, never over another popup. */
export async function runStartupPopups(context: PageContext): Promise<void> {
  await checkUpgradePopup(context)
  void checkAccountStatus(context)
  void checkYouthModePrompt(context)
}

async function checkUpgradePopup(context: PageContext): Promise<void> {
  const controller = shared(UpgradeController)
  if (!(await controller.shouldShow())) return
  enqueue(context, controller.isForced ? 0 : 1000, () => controller.show(context))
}

async function checkAccountStatus(context: PageContext): Promise<void> {
  if (!shared(UserManager).hasPositiveUid()) return
  const reply = await AccountDeletionNetManager.loadAccountStatus()
  if (reply.accepted && reply.record.status === DELETION_PENDING)
    enqueue(context, 0, () => showPendingDeletion(context))
}

async function showPendingDeletion(context: PageContext): Promise<void> {
  let revoking = false
  const revoke = async () => {
    if (revoking) return
    revoking = true
    const reply = await AccountDeletionNetManager.cancelDeletion()
    revoking = false
    if (reply.accepted) route.close()
    else showToast(reply.text, context, alternateToastPosition)
  }
  const logOut = () => {
    shared(UserManager).logout()
    AppRouter.resetTo(context, '/login')
  }
  const accountId = String(shared(UserManager).currentUser?.id)
  const route = bottomPopupRoute({
    build: () => <AccountDeletionPendingDialog accountId={accountId} onRevoke={revoke} onLogout={logOut} />,
    barrierColor: 'rgba(0, 0, 0, 0.5)',
    duration: 400,
    mustBeAnswered: true,
  })
  // It ends with its user's session, however that ends.
  void when(() => !shared(UserManager).hasPositiveUid()).then(() => route.close())
  await context.navigator.push(route).closed
}

async function checkYouthModePrompt(context: PageContext): Promise<void> {
  if (!(await shared(UserManager).restore())) return
  const isDue = (await shared(YouthModeManager).checkPromptShownToday()) === false
  if (isDue) enqueue(context, 2000, () => showYouthModePrompt(context))
}

async function showYouthModePrompt(context: PageContext): Promise<void> {
  let intro: Promise<unknown> | undefined
  const openIntro = () => {
    const route = pageRoute({ build: () => <YouthModeIntroPage youthModeOn={false} /> })
    intro = context.navigator.push(route).closed
  }
  const route = dialogRoute({
    build: () => <YouthModePromptDialog onEnter={openIntro} />,
    barrierDismissible: false,
  })
  await context.navigator.push(route).closed
  // The next popup waits until the user has come back.
  await intro
}

/** A home page that has gone meanwhile, or whose session has expired, shows nothing more. */
function enqueue(context: PageContext, delay: number, show: () => Promise<void>): void {
  shared(PopupQueue).enqueue(async () => {
    await pause(delay)
    if (context.mounted && BaseBridge.loginExpiredDialogArmed) await show()
  })
}
