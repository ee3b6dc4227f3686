import { when } from 'mobx'
import { YouthModePromptDialog } from '../../login/youth_mode_prompt_dialog'
import { AccountDeletionNetManager, isDeletionPending } from '../../net/account/account_deletion_net_manager'
import { BaseBridge } from '../../net/base_bridge'
import { Changes } from '../../net/changes'
import { askUntilHeard } from '../../net/service_reply'
import { pause } from '../../platform/deferred'
import type { Wait } from '../../platform/lifetime'
import type { PageContext } from '../../platform/pages/page_state'
import { dialogRoute } from '../../platform/pages/route'
import { shared, usersOwn } from '../../platform/shared'
import { AccountDeletionPendingDialog } from '../../settings/account/deletion/account_deletion_pending_dialog'
import { UpgradeController } from '../../settings/upgrade_controller'
import { cardRoute } from '../../ui/dialogs/card_dialog'
import { alternateToastPosition, showToast } from '../../ui/dialogs/toast'
import { AppRouter } from '../router/app_router'
import { UserManager } from '../session/user_manager'
import { YouthModeManager } from '../session/youth_mode_manager'
import { PopupQueue } from './popup_queue'

/** A reminder leaves the user the first look at the home page. */
const REMINDER_DELAY = 2000

/** The upgrade comes first, unless its answer takes longer. */
const UPGRADE_PATIENCE = 500

/** Offers what is due when the home page opens. What has to be asked first shows later, never over another popup. */
export async function runStartupPopups(context: PageContext, wait: Wait): Promise<void> {
  const upgrade = checkUpgradePopup(context, wait)
  await wait(Promise.race([upgrade, pause(UPGRADE_PATIENCE)]))
  await Promise.all([upgrade, checkAccountStatus(context, wait), checkYouthModePrompt(context)])
}

async function checkUpgradePopup(context: PageContext, wait: Wait): Promise<void> {
  const controller = shared(UpgradeController)
  if (!(await controller.shouldShow(wait))) return
  const { isForced } = controller
  enqueue(context, () => controller.show(context), { delay: isForced ? 0 : 1000, anywhere: isForced })
}

async function checkAccountStatus(context: PageContext, wait: Wait): Promise<void> {
  if (!shared(UserManager).hasPositiveUid()) return
  const reply = await askUntilHeard(wait, AccountDeletionNetManager.loadAccountStatus)
  if (reply.accepted && isDeletionPending(reply.record))
    enqueue(context, () => showPendingDeletion(context), { anywhere: true })
}

async function showPendingDeletion(context: PageContext): Promise<void> {
  const changes = usersOwn(Changes)
  const revoke = changes.once(async () => {
    const reply = await changes.send({
      about: 'deletion',
      send: () => AccountDeletionNetManager.cancelDeletion(context),
      ask: AccountDeletionNetManager.loadAccountStatus,
      isDone: status => !isDeletionPending(status),
      onDone: () => route.close(),
    })
    if (!reply.accepted) showToast(reply.text, context, alternateToastPosition)
  })
  const uid = shared(UserManager).currentUser?.id
  const route = cardRoute({
    build: () => (
      <AccountDeletionPendingDialog
        accountId={String(uid)}
        revoke={revoke}
        onLogout={() => AppRouter.logOut(context)}
      />
    ),
    mustBeAnswered: true,
  })
  // It ends with its user's session, however that ends.
  void when(() => shared(UserManager).currentUser?.id !== uid).then(() => route.close())
  await context.navigator.push(route).closed
}

async function checkYouthModePrompt(context: PageContext): Promise<void> {
  if (!(await shared(UserManager).restore())) return
  await pause(REMINDER_DELAY)
  enqueue(context, async () => {
    // Asking counts as today's reminder, so not before there is room for it.
    if (!(await shared(YouthModeManager).checkPromptShownToday())) await showYouthModePrompt(context)
  })
}

async function showYouthModePrompt(context: PageContext): Promise<void> {
  let intro: Promise<unknown> | undefined
  const openIntro = () => {
    intro = AppRouter.visitPage(context, 'youthMode')
  }
  const route = dialogRoute({
    build: () => <YouthModePromptDialog onEnter={openIntro} />,
    comesByItself: true,
    barrierDismissible: false,
  })
  await context.navigator.push(route).closed
  // The next popup waits until the user has come back.
  await intro
}

interface PopupPlace {
  /** Milliseconds from its turn. */
  delay?: number
  /** Whether it cannot wait until the home page is in front. */
  anywhere?: boolean
}

/**
 * Shows a popup at its turn, or when the user has come back to the home page. A home page that has gone meanwhile, or
 * whose session has expired, shows nothing more.
 */
function enqueue(context: PageContext, show: () => Promise<void>, place: PopupPlace = {}): void {
  const { delay = 0, anywhere = false } = place
  const fits = () => anywhere || context.isInFront
  shared(PopupQueue).enqueue(async () => {
    await pause(delay)
    if (!context.mounted || !BaseBridge.loginExpiredDialogArmed) return
    if (fits()) await show()
    else void when(() => fits() || !context.mounted).then(() => enqueue(context, show, place))
  })
}
