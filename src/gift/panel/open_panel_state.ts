import { UserManager } from '../../app/session/user_manager'
import { Wallet } from '../../app/session/wallet'
import type { GivingOptions } from '../../live/doors'
import type { GiftModel, GiftTab } from '../../net/gift/gift_model'
import { pause } from '../../platform/deferred'
import { isNetworkConnected, onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { shared, usersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'
import { showJoinNoble } from '../noble/join_noble_dialog'
import { NobleStripState } from '../noble/noble_strip_state'
import { GiftComboButtonState, type SendOutcome } from './combo_button_state'
import { GiftChoice } from './gift_choice'
import type { GiftPanelState } from './gift_panel_layer'
import type { BagItem } from './gift_selection_controller'

/** The panel while it is open: loads what it shows, and sends what is chosen. */
export class OpenPanelState extends PageState {
  readonly choice: GiftChoice
  /** Over the panel, for what can go out in numbers. */
  readonly combo = new GiftComboButtonState(this, () => this.#sendChosen())

  constructor(
    parent: PageState | PageContext,
    readonly panel: GiftPanelState,
    { only }: GivingOptions,
  ) {
    super(parent)
    this.choice = new GiftChoice(panel.room, only)
  }

  protected override start(): void {
    this.combo.begin()
    // Whoever wanted nothing last time is offered something again.
    this.choice.shelf.selectedGiftId ||= null
    this.loadAll()
    this.own(onNetworkBack(this.loadAll))
    this.after(500, () => void usersOwn(NobleStripState).load(this.context))
  }

  readonly loadAll = (): void => {
    void this.loadGifts()
    if (this.choice.hasBag) void this.loadBag()
    void usersOwn(Wallet).load(this.context)
  }

  /** What the service says is told at once, unless the panel shows it in place of the gifts. */
  readonly loadGifts = this.latest(async wait => {
    const { shelf, hasBag } = this.choice
    await wait(shelf.loadGifts())
    if (!hasBag && this.choice.hasBag) void this.loadBag()
    if (shelf.tabs) showToast(shelf.giftsFailure?.message, this.context)
  })

  readonly loadBag = this.latest(async (wait, { isOpened = false } = {}) => {
    const { choice } = this
    const { shelf } = choice
    await wait(shelf.loadBag())
    // Whoever did not wait for it finds something chosen on the way back.
    if (isOpened && !choice.showsBag) choice.selectFirstItem()
    if (shelf.bag) showToast(shelf.bagFailure?.message, this.context)
  })

  switchTab(tab: GiftTab): void {
    this.combo.hide()
    this.choice.switchTab(tab)
    if (this.choice.showsBag) void this.loadBag({ isOpened: true })
  }

  selectGift(gift: GiftModel, pos: number): void {
    this.combo.hide()
    this.choice.selectGift(gift, pos)
  }

  selectItem(item: BagItem): void {
    this.combo.hide()
    this.choice.selectItem(item)
  }

  async #sendChosen(): Promise<SendOutcome> {
    const { showsBag, selectedGift, selectedItem, canSend, count } = this.choice
    const chosen = showsBag ? selectedItem?.good : selectedGift
    // It takes no tap while it closes.
    if (!chosen || !canSend || !this.context.mounted || !this.#mayGive(chosen)) return 'over'
    this.choice.explained = null
    const { sender } = this.panel
    let outcome: SendOutcome = 'over'
    if (showsBag && selectedItem) outcome = await sender.sendBagItem(selectedItem, count)
    else if (selectedGift && this.choice.isBatch) outcome = await sender.send(selectedGift, this.#options)
    else if (selectedGift) await this.sendOneAndClose(selectedGift)
    if (outcome === 'more' || outcome === 'last') void this.#refreshNobleStrip()
    return outcome
  }

  get #options() {
    const { count, tab, selectedPage } = this.choice
    return { count, type: tab?.tab_type, page: selectedPage }
  }

  /** The panel gives way at once to what it sent, unless that may well be refused. */
  readonly sendOneAndClose = this.once(async (wait, gift: GiftModel) => {
    const { gold } = usersOwn(Wallet)
    // Another tab may be open when the host has told of the network.
    const options = this.#options
    const isSure = gold !== null && gold >= this.choice.cost && (await wait(isNetworkConnected()))
    const sending = this.panel.sender.send(gift, options)
    if (!isSure && (await wait(sending)) !== 'more') return
    this.context.route.close()
    this.panel.offerAgain(gift, sending, options.page)
  })

  /** Some gifts are for nobles only. */
  #mayGive({ noble_level, noble_tip }: Pick<GiftModel, 'noble_level' | 'noble_tip'>): boolean {
    const level = shared(UserManager).currentUser?.noble?.level ?? 0
    if (level >= (noble_level ?? 0)) return true
    if (level > 0) showToast(noble_tip || '您的贵族等级不足', this.context)
    else showJoinNoble(this.context)
    return false
  }

  /** Once for many gifts in a row, when the service has counted them. */
  readonly #refreshNobleStrip = this.latest(async wait => {
    await wait(pause(800))
    void usersOwn(NobleStripState).load(this.context)
  })
}
