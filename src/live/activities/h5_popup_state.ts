import { observable } from 'mobx'
import { AppRouter } from '../../app/router/app_router'
import { openSchemeLink } from '../../app/router/scheme_link'
import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent, RefreshEvent } from '../../base/events'
import { pause } from '../../platform/deferred'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { JsBridgeMessenger, type JsMessage } from '../../ui/web/js_bridge_messenger'
import { GivingState } from '../doors'
import type { LiveRoom } from '../live_room'

export interface H5PopupProps {
  room: LiveRoom
  url: string
  /** 1: a page that can only sell. 2: one that gives way to the gift panel. */
  playId: number
}

/** What a page hears of a payment, a moment after it, when the platform has booked it. */
const PAID = '{"dm_error": 0,"type":"paySuccess", "error_msg":"充值成功"}'
const BOOKED = 1300
/** Between two links that a page opens: a host's page takes its time to cover this one. */
const NEXT_JUMP = 2000
/** The page's way out of sight. */
const SLIDE = 250

/** An activity's page over the room, and all that it may ask for. */
export class H5PopupState extends PageState {
  readonly messenger: JsBridgeMessenger
  /** Out of sight, as the gift panel lies in its place. */
  @observable accessor isAside = false

  constructor(
    parent: PageState | PageContext,
    private readonly props: H5PopupProps,
  ) {
    super(parent)
    this.messenger = new JsBridgeMessenger(this, props.url, message => this.#handleJsMessage(message))
  }

  protected override start(): void {
    this.messenger.begin()
    this.on(AppEventBus, RefreshEvent, ({ code }) => {
      if (code === RefreshEvent.recharged) this.after(BOOKED, () => this.messenger.send(PAID))
    })
  }

  #handleJsMessage({ message, data }: JsMessage): void {
    if (message === 'WebviewControl' && data === 'close') this.context.route.close()
    if (message === 'JumpPage') void this.#serve(() => this.#jump(data))
    if (message === 'Payment') void this.#serve(() => this.#openPayment(data))
    if (message === 'GiftWall' && this.props.playId !== 1) void this.#serve(() => this.#openGifts(data))
  }

  /** One thing at a time, and nothing that nobody has asked the page for. */
  readonly #serve = this.once(async (wait, open: () => unknown) => {
    if (this.messenger.hasSettled && (await wait(this.messenger.touches.haveAsked()))) open()
  })

  readonly #jump = this.once(async (wait, link: string) => {
    openSchemeLink(this.context, link)
    await wait(pause(NEXT_JUMP))
  })

  #openPayment(place: string): void {
    if (place === '') AppRouter.openPage(this.context, 'wallet')
    if (place !== 'room') return
    if (this.props.playId === 2) AppEventBus.fire(new GiftViewEvent(GiftViewEvent.hidden))
    AppRouter.openPage(this.context, 'recharge')
  }

  readonly #openGifts = this.once(async (wait, tab: string) => {
    const gifts = this.props.room.layer(GivingState)
    if (!gifts) return
    this.isAside = this.props.playId === 2
    await wait(pause(SLIDE))
    await wait(gifts.open({ only: tab === 'backpack' ? 'bag' : 'gifts' }))
    this.isAside = false
  })
}
