import { AppRouter } from '../../app/router/app_router'
import { Payments } from '../../app/session/payments'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { FIRST_CHARGE, PayMethod, PaymentNetManager } from '../../net/money/payment_net_manager'
import { hostPort } from '../../platform/host/host_port'
import type { PageContext } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'

/**
 * Sells the first charge: diamonds, and to be this broadcaster's close friend. Every page hears of it when it was paid.
 * Elsewhere than on an iPhone the user chooses first how to pay. It completes when the user may go on.
 */
export async function buyHoneyFriend(context: PageContext, anchorUid: number): Promise<void> {
  const onBought = () => AppEventBus.fire(new HoneyFriendBoughtEvent(anchorUid))
  if (hostPort.facts.platform !== 'ios') {
    return AppRouter.visitPage(context, 'recharge', { suid: anchorUid, onDone: onBought })
  }
  const isStillHere = context.markPlace()
  const reply = await PaymentNetManager.loadLevels(context, FIRST_CHARGE.ios)
  if (!reply.accepted) return showToast(reply.text, context)
  const [level] = reply.record.payments ?? []
  // Whoever has closed the offer meanwhile, or looks at something else, buys nothing.
  if (!level || !(await isStillHere())) return
  const purchase = { level, method: PayMethod.apple, suid: anchorUid, onPaid: onBought }
  await usersOwn(Payments).pay(context, purchase)
}
