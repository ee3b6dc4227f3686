import { observableRef } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { AppEventBus } from '../../base/app_event_bus'
import { HoneyFriendBoughtEvent } from '../../base/events'
import { present } from '../../models/record'
import { HoneyFriendManager, type HoneyFriendPriceOption } from '../../net/money/honey_friend_manager'
import type { ServiceFailure } from '../../net/service_reply'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usersOwn } from '../../platform/shared'
import { HoneyFriendPurchases } from './honey_friend_purchases'

/** The choice of how long to be a broadcaster's close friend. It closes when that was bought, here or elsewhere. */
export class PayDiamondDialogState extends PageState {
  /** Null until they are there. */
  @observableRef accessor prices: readonly HoneyFriendPriceOption[] | null = null
  /** Why there are none. */
  @observableRef accessor failure: ServiceFailure | null = null
  @observableRef accessor selected: HoneyFriendPriceOption | null = null

  constructor(
    parent: PageState | PageContext,
    readonly anchorUid: number,
  ) {
    super(parent)
  }

  get isBuying(): boolean {
    return usersOwn(HoneyFriendPurchases).buy.busy
  }

  protected override start(): void {
    void this.loadPrices()
    this.own(onNetworkBack(() => !this.prices && void this.loadPrices()))
    this.on(AppEventBus, HoneyFriendBoughtEvent, ({ uid }) => {
      if (uid === this.anchorUid) this.context.route.close()
    })
  }

  readonly loadPrices = this.latest(async wait => {
    this.failure = null
    const reply = await wait(HoneyFriendManager.getPayHoneyFriendConfig(this.context))
    if (!reply.accepted) {
      this.failure = reply
      return
    }
    this.prices = present(reply.record.data)
    this.selected = this.prices[0] ?? null
  })

  readonly select = (option: HoneyFriendPriceOption): void => {
    this.selected = option
  }

  readonly confirm = (): void => {
    if (!this.selected) return
    AnalyticsTracker.trackClick({ eid: 'friend_pay' })
    void usersOwn(HoneyFriendPurchases).buy(this.context, this.anchorUid, this.selected.typ)
  }
}

/** "600/月" */
export function priceLabel({ gold, typ }: HoneyFriendPriceOption): string {
  return `${gold}/${typ === 1 ? '月' : '年'}`
}
