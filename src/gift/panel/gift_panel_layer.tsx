import { observable, observableRef } from 'mobx'
import { createElement } from 'react'
import { preloadPage } from '../../app/router/pages'
import { Wallet } from '../../app/session/wallet'
import { type GivingOptions, GivingState } from '../../live/doors'
import { layer } from '../../live/layer'
import type { GiftMessage, ItemTakers } from '../../live/room_messages'
import type { GiftModel } from '../../net/gift/gift_model'
import { pause } from '../../platform/deferred'
import { lazyView } from '../../platform/pages/lazy_view'
import { usersOwn } from '../../platform/shared'
import { loadForSheet, showSheet } from '../../ui/dialogs/sheet'
import { GiftComboReporter } from '../combo_layer'
import { GiftComboButton } from './combo_button'
import { GiftComboButtonState, type SendOutcome } from './combo_button_state'
import { GiftSelectionController, giftPictureUrl, PAGE } from './gift_selection_controller'
import { GiftSender } from './gift_sender'

const GiftPanel = lazyView(async () => (await import('./gift_panel')).GiftPanel)

/** A moment after the room has begun, so that the first tap finds everything there. */
const PRELOAD = 3000

/** The way to give something: opens the panel, and sends the last gift again when it has closed. */
export class GiftPanelState extends GivingState {
  readonly sender = new GiftSender(this, this.room)
  readonly combo = new GiftComboButtonState(this, () => this.#sendLastGift())
  @observableRef accessor lastGift: GiftModel | null = null
  #lastPage = 0
  /** What lies in the lower part of the room rises above it. */
  @observable accessor isOpen = false

  override readonly items: ItemTakers = { gift: message => this.#seeGift(message) }

  get offersAgain(): boolean {
    return this.combo.shown
  }

  protected override start(): void {
    this.sender.begin()
    this.combo.begin()
    this.after(PRELOAD, () => void this.#prepare())
  }

  readonly #prepare = this.latest(async wait => {
    GiftPanel.preload().catch(() => {})
    void preloadPage('recharge')
    const shelf = usersOwn(GiftSelectionController)
    // The panel may be open already, and wait for them.
    if (!shelf.tabs && !shelf.loadGifts.busy) await wait(shelf.loadGifts())
    for (const gift of shelf.tabs?.[0]?.gifts?.slice(0, PAGE) ?? []) new Image().src = giftPictureUrl(gift)
  })

  /** Nothing happens while it is open. */
  readonly open = this.once(async (wait, options: GivingOptions = {}) => {
    if (!(await wait(loadForSheet(GiftPanel, this.context)))) return
    const build = () => createElement(GiftPanel, { panel: this, ...options })
    const sheet = showSheet(this.context, build, { barrierColor: 'transparent' })
    if (!sheet) return
    this.closeAtEnd(sheet)
    this.combo.hide()
    this.isOpen = true
    await sheet.closed
    this.isOpen = false
    this.room.layer(GiftComboReporter)?.flushAll()
  })

  #seeGift({ sender, gift, prize_total, prize_large, prize_middle }: GiftMessage): void {
    if (sender?.id !== this.room.ownUid) return
    this.sender.sent.see(gift?.gift_id)
    // What a gift wins is in no answer when it came from the bag.
    const hasWon = [prize_total, prize_large, prize_middle].some(prize => prize?.show === 1)
    if (hasWon) void this.#loadWinnings()
  }

  /** Once for a row of gifts. */
  readonly #loadWinnings = this.latest(async wait => {
    await wait(pause(800))
    void usersOwn(Wallet).load()
  })

  /** For a gift with which the panel closes: its button follows at once, though the gift may still be on its way. */
  offerAgain(gift: GiftModel, sending: Promise<SendOutcome>, page: number): void {
    // A broadcaster has the button in the panel alone.
    if (this.room.isOwn) return
    this.lastGift = gift
    this.#lastPage = page
    this.combo.notify()
    void this.combo.follow(sending)
  }

  async #sendLastGift(): Promise<SendOutcome> {
    const gift = this.lastGift
    return gift ? this.sender.send(gift, { type: gift.gift_type, page: this.#lastPage }) : 'over'
  }
}

/** With the button that sends the last gift again. */
export const giftPanelLayer = layer(GiftPanelState, {
  overlay: ({ state }) => <GiftComboButton state={state.combo} gift={state.lastGift} />,
})
