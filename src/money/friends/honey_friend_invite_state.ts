import { AppRouter } from '../../app/router/app_router'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import type { UserInfoModel } from '../../models/user_info_model'
import { PaymentNetManager } from '../../net/money/payment_net_manager'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import type { Route } from '../../platform/pages/route'
import { buyHoneyFriend } from './buy_honey_friend'
import { HoneyFriendDialogStyle, showHoneyFriendInviteDialog } from './honey_friend_invite_dialog'

const { HoneyFriendDialogStyleFirstUp: firstUp, HoneyFriendDialogStyleNormal: normal } =
  HoneyFriendDialogStyle

/** Invites the user of a page to become a broadcaster's close friend; whoever refuses hears of the first charge. */
export class HoneyFriendInviteState extends PageState {
  #dialog: Route | null = null

  protected override start(): void {
    this.on(AppEventBus, HoneyFriendBoughtEvent, () => this.#dialog?.close())
  }

  invite(anchor: UserInfoModel, style: HoneyFriendDialogStyle = normal): void {
    AnalyticsTracker.trackVisit({ eid: 'user_friend_guide_show' })
    this.#dialog = showHoneyFriendInviteDialog(this.context, { anchor, style, state: this })
  }

  /** The first charge keeps its dialog until it was paid. */
  accept(dialog: PageContext, anchor: UserInfoModel, style: HoneyFriendDialogStyle): void {
    if (!dialog.mounted || this.buy.busy) return
    trackClick(style, 1)
    if (style === firstUp) void this.buy(dialog, anchor.id)
    else {
      dialog.route.close()
      AppRouter.openPage(this.context, 'honeyFriendPurchase', { anchorUid: anchor.id })
    }
  }

  refuse(dialog: PageContext, anchor: UserInfoModel, style: HoneyFriendDialogStyle): void {
    if (!dialog.mounted) return
    trackClick(style, 2)
    dialog.route.close()
    if (style === normal) void this.#offerFirstCharge(anchor)
  }

  readonly buy = this.once((wait, dialog: PageContext, anchorUid: number) =>
    wait(buyHoneyFriend(dialog, anchorUid)),
  )

  readonly #offerFirstCharge = this.latest(async (wait, anchor: UserInfoModel) => {
    const isStillHere = this.context.markPlace()
    const reply = await wait(PaymentNetManager.loadFirstCharge(this.context))
    if (!reply.accepted || !reply.record.is_first_charge || !(await wait(isStillHere()))) return
    AnalyticsTracker.trackVisit({ eid: 'hall_friend_guide_show' })
    this.invite(anchor, firstUp)
  })
}

function trackClick(style: HoneyFriendDialogStyle, button: 1 | 2): void {
  const eid = style === firstUp ? 'hall_friend_guide_click' : 'user_friend_guide_click'
  AnalyticsTracker.trackClick({ eid, button })
}
