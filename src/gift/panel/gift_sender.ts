import { AppRouter } from '../../app/router/app_router'
import { Wallet } from '../../app/session/wallet'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent } from '../../base/events'
import type { LiveRoom } from '../../live/live_room'
import { type GiftModel, GiftTabType } from '../../net/gift/gift_model'
import { GiftNetManager, type GiftTarget } from '../../net/gift/gift_net_manager'
import { reasonOf, type ServiceReply } from '../../net/service_reply'
import { vibrateLight } from '../../platform/host/haptics'
import { nativeLogInfo } from '../../platform/log'
import { PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import type { SendOutcome } from './combo_button_state'
import { type BagItem, GiftSelectionController } from './gift_selection_controller'
import { SentGifts } from './sent_gifts'

const TOO_FEW_DIAMONDS = 3004

interface SendOptions {
  /** How many; only some gifts go out in numbers. */
  count?: number
  /** The kind of its tab, or its own where there is no tab. */
  type?: number | null
  /** The page of the grid on which it was chosen, for tracking. */
  page?: number
}

/** Sends what can be bought to the room's broadcaster. */
export class GiftSender extends PageState {
  readonly sent = new SentGifts()

  constructor(
    parent: PageState,
    private readonly room: LiveRoom,
  ) {
    super(parent)
  }

  get target(): GiftTarget {
    return { receiver: this.room.hostUid, liveId: this.room.liveId }
  }

  /** The balance shows at once what the gift costs. */
  async send(gift: GiftModel, { count = 1, type, page = 0 }: SendOptions = {}): Promise<SendOutcome> {
    const { target } = this
    const isStillHere = this.context.markPlace()
    const giftId = gift.gift_id ?? 0
    const isBox = type === GiftTabType.playBox
    const number = gift.batch === 1 && !isBox ? count : 1
    const wallet = usersOwn(Wallet)
    const settle = wallet.pay((gift.gold ?? 0) * number)
    vibrateLight()
    const sending = isBox
      ? GiftNetManager.openPlayBox(giftId, this.room.ownUid, target)
      : GiftNetManager.sendGift(giftId, number, target)
    const isGiven = await this.sent.isGiven(isBox ? null : giftId, sending)
    const reply = await sending
    const { receiver: live_uid, liveId: live_id } = target
    if (isGiven || reply.accepted || reply.answered)
      AnalyticsTracker.trackAction({ eid: 'gift_send', live_id, live_uid, pos: 0, page, enter: 'live' })
    if (!wallet.alive) return 'over'
    settle((reply.accepted ? reply.record.gold : null) ?? (isGiven ? 'taken' : null))
    return isGiven ? 'more' : this.outcomeOf(reply, 'sendGift', isStillHere)
  }

  /** Sends something that the user owns. */
  async sendBagItem({ good, stock }: BagItem, count: number): Promise<SendOutcome> {
    const { target } = this
    const isStillHere = this.context.markPlace()
    const thing = { gid: good.gid ?? 0, typ: good.typ ?? 0 }
    const shelf = usersOwn(GiftSelectionController)
    const settle = stock.spend(count)
    vibrateLight()
    const order = await GiftNetManager.createBagOrder(thing, count)
    // The next user's bag is another one.
    if (!shelf.alive) return 'over'
    if (!order.accepted) {
      settle(null)
      return this.outcomeOf(order, 'sendBagGift', isStillHere)
    }
    const sending = GiftNetManager.sendBagGift(thing, count, order.record.oid ?? '', target)
    const isGiven = await this.sent.isGiven(thing.gid, sending)
    const reply = await sending
    if (!shelf.alive) return 'over'
    settle((reply.accepted ? reply.record.num : null) ?? (isGiven ? 'taken' : null))
    const outcome = isGiven ? 'more' : this.outcomeOf(reply, 'sendBagGift', isStillHere)
    return outcome === 'more' && (good.batch !== 1 || !stock.left) ? 'last' : outcome
  }

  /**
   * Tells the user why something was not sent, also when the room has been left meanwhile. What the service refuses may
   * be gone or cost something else.
   */
  private outcomeOf(
    reply: ServiceReply<unknown>,
    action: string,
    isStillHere: () => Promise<boolean>,
  ): SendOutcome {
    if (reply.accepted) return 'more'
    nativeLogInfo(`Gift ${action} err: ${reply.code} ${reply.message}`)
    showToast(reasonOf(reply, '网络出错了~'), this.context)
    if (!reply.answered) return 'unanswered'
    if (reply.code === TOO_FEW_DIAMONDS) {
      void this.#offerDiamonds(isStillHere)
      return 'over'
    }
    const shelf = usersOwn(GiftSelectionController)
    if (!shelf.loadGifts.busy) void shelf.loadGifts()
    return 'refused'
  }

  /** To whoever still looks at the gifts, or at the room after the panel has closed. */
  async #offerDiamonds(isStillHere: () => Promise<boolean>): Promise<void> {
    if (this.alive && ((await isStillHere()) || this.context.isInFront)) void this.openRecharge()
  }

  /** Sells diamonds over the room, once however many gifts were refused. */
  readonly openRecharge = this.once(async wait => {
    AnalyticsTracker.trackClick({ eid: 'pay_recharge', enter: 1, stage: 'normal' })
    AppEventBus.fire(new GiftViewEvent(GiftViewEvent.hidden))
    await wait(AppRouter.visitPage(this.context, 'recharge'))
  })
}
