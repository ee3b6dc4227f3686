import { observable, reaction } from 'mobx'
import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent } from '../../base/events'
import { type PageContext, PageState } from '../../platform/pages/page_state'

/**
 * What came of sending: it went out and 'more' can follow, or it was the 'last' one; it was 'refused', which need not be
 * so the next time; it is 'over', as nothing can be sent; or no answer came.
 */
export type SendOutcome = 'more' | 'last' | 'refused' | 'over' | 'unanswered'

/** How long the button waits for the next gift. */
export const COMBO_TIME = 5000
/** A finger that stays longer sends again and again, in this rhythm. */
const HOLD = 400
const RHYTHM = 350

/** Sends the same thing again: once for a tap, and again and again while it is held. Each success gives it more time. */
export class GiftComboButtonState extends PageState {
  @observable accessor shown = false
  @observable accessor pressing = false
  /** Counts how often its time began anew. */
  @observable accessor starts = 0
  /** Changes when something else is to be sent: answers from before no longer count. */
  #row = {}
  #wasHeld = false
  #stopTime = () => {}
  #stopHold = () => {}

  constructor(
    parent: PageState | PageContext,
    private readonly sendOne: () => Promise<SendOutcome>,
  ) {
    super(parent)
  }

  protected override start(): void {
    // What opens over it takes no finger away that is already down.
    this.own(
      reaction(
        () => this.context.isInFront,
        inFront => inFront || this.letGo(),
      ),
    )
    this.on(AppEventBus, GiftViewEvent, ({ code }) =>
      code === GiftViewEvent.hidden ? this.hide() : this.letGo(),
    )
  }

  readonly send = (): Promise<void> => this.follow(this.sendOne())

  /** Goes on or ends with what comes of it. */
  async follow(sending: Promise<SendOutcome>): Promise<void> {
    const row = this.#row
    const outcome = await sending
    if (row !== this.#row) return
    if (outcome === 'more') this.notify()
    else if (outcome === 'unanswered') this.letGo()
    else if (outcome !== 'refused') this.hide()
  }

  /** Something was sent that can be sent again. */
  notify(): void {
    this.shown = true
    this.starts++
    this.#stopTime()
    this.#stopTime = this.after(COMBO_TIME, () => this.#vanish())
  }

  hide(): void {
    this.#row = {}
    this.#vanish()
  }

  /** A finger comes down on it. */
  readonly press = (): void => {
    this.letGo()
    this.#wasHeld = false
    this.#stopHold = this.after(HOLD, () => {
      this.#wasHeld = true
      this.pressing = true
      void this.send()
      this.#stopHold = this.every(RHYTHM, this.send)
    })
  }

  readonly letGo = (): void => {
    this.#stopHold()
    this.pressing = false
  }

  /** A browser calls the end of a hold a tap, too. */
  readonly tap = (): void => {
    if (!this.#wasHeld) void this.send()
    this.#wasHeld = false
  }

  #vanish(): void {
    this.#stopTime()
    this.letGo()
    this.shown = false
  }
}
