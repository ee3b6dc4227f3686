import { observable, observableRef } from 'mobx'
import { Stock } from '../../base/stock'
import { present } from '../../models/record'
import type { BagGiftModel } from '../../net/gift/bag_gift_model'
import type { GiftModel, GiftTab } from '../../net/gift/gift_model'
import { GiftNetManager } from '../../net/gift/gift_net_manager'
import type { ServiceFailure } from '../../net/service_reply'
import { UsersOwn } from '../../platform/shared'
import { scaledImageUrl } from '../../ui/pictures/image_url'

/** Wide and high. */
export const GIFT_PICTURE = 62

/** How many things a page of the panel's grid holds. */
export const PAGE = 8

/** In the size in which the panel shows it. */
export function giftPictureUrl(gift: Pick<GiftModel, 'gift_img'> | null): string {
  return scaledImageUrl(gift?.gift_img, GIFT_PICTURE, GIFT_PICTURE)
}

/** A thing in the user's bag. `stock` knows how many there are. */
export interface BagItem {
  good: BagGiftModel
  stock: Stock
}

/** What the user can give, and what they chose last. It outlives the panel and the room. */
export class GiftSelectionController extends UsersOwn {
  /** Null until they have come once. */
  @observableRef accessor tabs: readonly GiftTab[] | null = null
  @observableRef accessor bag: readonly BagItem[] | null = null
  /** Why the last load brought nothing. */
  @observableRef accessor giftsFailure: ServiceFailure | null = null
  @observableRef accessor bagFailure: ServiceFailure | null = null
  /** The tab that was tapped last. */
  @observableRef accessor lastTab: { name: string | null; place: number } | null = null
  /** Null: nothing was chosen, so a tab's first gift is. 0: the user wants none. */
  @observable accessor selectedGiftId: number | null = null
  @observable accessor selectedBagGiftId: number | null = null

  readonly loadGifts = this.latest(async wait => {
    const reply = await wait(GiftNetManager.fetchGiftList())
    this.giftsFailure = reply.accepted ? null : reply
    if (reply.accepted) this.tabs = present(reply.record.tabs)
  })

  readonly loadBag = this.latest(async wait => {
    const held = new Map(this.bag?.map(({ good, stock }) => [good.gid, { stock, take: stock.expect() }]))
    const reply = await wait(GiftNetManager.fetchBagSummary())
    this.bagFailure = reply.accepted ? null : reply
    if (!reply.accepted) return
    this.bag = present(reply.record.tabs?.[0]?.goods).map(good => {
      const known = held.get(good.gid)
      // One without a number is there once.
      const num = good.num ?? 1
      known?.take(num)
      return { good, stock: known?.stock ?? new Stock(() => void this.loadBag(), num) }
    })
  })
}
