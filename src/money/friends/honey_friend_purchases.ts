import { AppRouter } from '../../app/router/app_router'
import { Payments } from '../../app/session/payments'
import { UserManager } from '../../app/session/user_manager'
import { Wallet } from '../../app/session/wallet'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { makeToast } from '../../channels/base_channel'
import { UNKNOWN_OUTCOME } from '../../channels/pay_channel'
import { HoneyFriendManager, TOO_FEW_DIAMONDS } from '../../net/money/honey_friend_manager'
import { isLost, lookTwice, type ServiceFailure } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import { shared, UsersOwn, usersOwn } from '../../platform/shared'

/** Buys close-friend tiers for diamonds, none of them twice. It tells the outcome even when the sheet has gone. */
export class HoneyFriendPurchases extends UsersOwn {
  /** Until when a tier was paid before a purchase without an answer, which may have been booked all the same. */
  readonly #unanswered = new Map<number, number>()

  /** A first charge opens a tier, too. */
  protected override start(): void {
    this.on(AppEventBus, HoneyFriendBoughtEvent, ({ uid }) => void this.#unanswered.delete(uid))
  }

  readonly buy = this.once(async (wait, context: PageContext, anchorUid: number, typ: number) => {
    const isStillHere = context.markPlace()
    const found = await wait(loadExpiry(anchorUid, context))
    // Who is nobody's close friend yet may be refused. Beside a purchase without an answer that proves nothing.
    const isNone =
      typeof found !== 'number' && found.answered && found.text !== '' && !this.#unanswered.has(anchorUid)
    const before = isNone ? 0 : found
    // Nobody could tell later whether the diamonds have been taken.
    if (typeof before !== 'number') return makeToast(before.text, { type: 1 })
    if (before > (this.#unanswered.get(anchorUid) ?? before)) return tellBought(anchorUid, before)
    // A first charge of which nobody has heard yet may have opened it.
    if (before * 1000 > Date.now() && usersOwn(Payments).seeTier(anchorUid)) return
    const reply = await wait(HoneyFriendManager.payWithDiamonds(anchorUid, typ, context))
    const isPaid = (expiry: Expiry): expiry is number => typeof expiry === 'number' && expiry > before
    const after = isLost(reply) ? await wait(lookTwice(() => loadExpiry(anchorUid, context), isPaid)) : before
    void usersOwn(Wallet).load()
    if (reply.accepted) return tellBought(anchorUid, reply.record.expire_time)
    if (isPaid(after)) return tellBought(anchorUid, after)
    // Also where the phone seemed to have no network: the host sends it, and may have had one.
    if (!reply.answered) this.#unanswered.set(anchorUid, before)
    if (typeof after !== 'number') return makeToast(UNKNOWN_OUTCOME, { type: 1 })
    makeToast(reply.text, { type: 1 })
    if (reply.code === TOO_FEW_DIAMONDS && (await wait(isStillHere())))
      AppRouter.openPage(context, 'recharge')
  })
}

function tellBought(anchorUid: number, expireTime: number | null): void {
  makeToast('充值成功', { type: 1 })
  AppEventBus.fire(new HoneyFriendBoughtEvent(anchorUid, expireTime))
}

/** Until when the user has paid for a broadcaster's tier, 0 for one that is not open; or why nobody knows. */
type Expiry = number | ServiceFailure

async function loadExpiry(anchorUid: number, context: PageContext): Promise<Expiry> {
  const uid = shared(UserManager).currentUser?.id ?? 0
  const reply = await HoneyFriendManager.getPayHoneyFriendListInfo(uid, context)
  if (!reply.accepted) return reply
  return reply.record.data?.find(item => item?.uid === anchorUid)?.expire_time ?? 0
}
