import { observable, observableRef } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import type { GivingOptions } from '../../live/doors'
import type { LiveRoom } from '../../live/live_room'
import { present } from '../../models/record'
import { type GiftModel, type GiftTab, GiftTabType } from '../../net/gift/gift_model'
import { usersOwn } from '../../platform/shared'
import { type BagItem, GiftSelectionController, PAGE } from './gift_selection_controller'

/** The numbers in which gifts can go out. */
const giftCounts = [1314, 520, 188, 166, 10, 1]

/** What an open panel shows, and what is chosen in it. */
export class GiftChoice {
  /** How many the user wants to send at once, where that can be chosen. */
  @observable accessor giftCount = 1
  /** The gift that is explained. */
  @observableRef accessor explained: GiftModel | null = null

  constructor(
    private readonly room: LiveRoom,
    readonly only: GivingOptions['only'],
  ) {}

  get shelf(): GiftSelectionController {
    return usersOwn(GiftSelectionController)
  }

  get tabs(): readonly GiftTab[] {
    const { only } = this
    return this.shelf.tabs?.filter(tab => !only || isBag(tab) === (only === 'bag')) ?? []
  }

  /** The one that was tapped last, in whatever panel, or else the first. */
  get tab(): GiftTab | undefined {
    const { tabs } = this
    const { lastTab } = this.shelf
    const isLast = (tab: GiftTab | undefined) => !!tab && tab.tab_name === lastTab?.name
    // Two may have one name.
    const there = tabs[lastTab?.place ?? 0]
    return isLast(there) ? there : (tabs.find(isLast) ?? tabs[0])
  }

  /** Tells a tab from the others. */
  keyOf(tab: GiftTab | undefined): string {
    return `${tab ? this.tabs.indexOf(tab) : ''} ${tab?.tab_name}`
  }

  get hasBag(): boolean {
    return this.tabs.some(isBag)
  }

  get showsBag(): boolean {
    return this.tab !== undefined && isBag(this.tab)
  }

  get giftPages(): GiftModel[][] {
    return pagesOf(present(this.tab?.gifts))
  }

  /** What is used up has gone. */
  get bagPages(): BagItem[][] {
    return pagesOf(this.shelf.bag?.filter(({ stock }) => stock.known !== 0) ?? [])
  }

  /** None in the place of one that is no longer there: the next tap would send something else. */
  get selectedGift(): GiftModel | null {
    const { selectedGiftId } = this.shelf
    const gifts = this.giftPages.flat()
    if (selectedGiftId === null) return gifts[0] ?? null
    return gifts.find(({ gift_id }) => gift_id === selectedGiftId) ?? null
  }

  get selectedItem(): BagItem | null {
    const { selectedBagGiftId } = this.shelf
    return this.bagPages.flat().find(({ good }) => good.gid === selectedBagGiftId) ?? null
  }

  /** The page of the grid with what is chosen. */
  get selectedPage(): number {
    const page = this.showsBag
      ? this.bagPages.findIndex(items => items.some(item => item === this.selectedItem))
      : this.giftPages.findIndex(gifts => gifts.some(gift => gift === this.selectedGift))
    return Math.max(0, page)
  }

  /** Whether what is chosen can go out in numbers. */
  get isBatch(): boolean {
    return (this.showsBag ? this.selectedItem?.good.batch : this.selectedGift?.batch) === 1
  }

  /** No more than the bag holds. Boxes are opened one by one. */
  get counts(): number[] {
    if (this.tab?.tab_type === GiftTabType.playBox) return [1]
    const most = this.showsBag ? (this.selectedItem?.stock.left ?? 0) : Number.POSITIVE_INFINITY
    return giftCounts.filter(count => count <= Math.max(1, most))
  }

  /** How many go out with a tap. */
  get count(): number {
    return (this.isBatch && this.counts.find(count => count <= this.giftCount)) || 1
  }

  /** What a tap costs. */
  get cost(): number {
    return this.showsBag ? 0 : (this.selectedGift?.gold ?? 0) * this.count
  }

  get canSend(): boolean {
    return this.showsBag ? !!this.selectedItem?.stock.left : this.selectedGift !== null
  }

  switchTab(tab: GiftTab): void {
    this.explained = null
    this.shelf.lastTab = { name: tab.tab_name, place: this.tabs.indexOf(tab) }
    this.shelf.selectedGiftId = null
  }

  /** Another tap on the gift that the user chose lets it go. */
  selectGift(gift: GiftModel, pos: number): void {
    const isSelected = gift.gift_id === this.shelf.selectedGiftId
    this.shelf.selectedGiftId = isSelected ? 0 : gift.gift_id
    this.explained = !isSelected && gift.tip ? gift : null
    // Of what broadcasters choose in their own live the platform counts nothing.
    if (!isSelected && !this.room.isOwn) this.track('gift_box_click', { pos, page: this.selectedPage })
  }

  selectItem(item: BagItem): void {
    this.explained = null
    this.shelf.selectedBagGiftId = item === this.selectedItem ? null : item.good.gid
  }

  selectFirstItem(): void {
    if (!this.selectedItem) this.shelf.selectedBagGiftId = this.bagPages[0]?.[0]?.good.gid ?? null
  }

  /** The user has turned to another page of the grid. */
  readonly trackPage = (): void => this.track(this.showsBag ? 'gift_bag_box_show' : 'gift_box_show')

  private track(eid: string, more: object = {}): void {
    const { liveId, hostUid, isOwn } = this.room
    // The room that is watched: none for a broadcaster.
    const place = isOwn ? { live_id: null, live_uid: null } : { live_id: liveId, live_uid: hostUid }
    AnalyticsTracker.trackAction({ eid, ...place, ...more })
  }
}

const isBag = ({ tab_type }: GiftTab) => tab_type === GiftTabType.bag

function pagesOf<T>(things: readonly T[]): T[][] {
  return Array.from({ length: Math.ceil(things.length / PAGE) }, (_, page) =>
    things.slice(page * PAGE, (page + 1) * PAGE),
  )
}
