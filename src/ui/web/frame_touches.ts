import { observable, reaction, when } from 'mobx'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { UNSEEN } from '../../platform/pages/tap_guard'

/** The signs of a touch come so soon, in milliseconds. */
const SIGNS = 200
/** By then what lay over the page has slid away, and a mouse may find itself on the page without a move. */
const UNCOVERED = 500
/** Whoever has closed something over the page has so long to leave it, too, before it opens more by itself. */
const TIME_TO_LEAVE = 2000
/** So long a browser counts a touch of the client. What is still active then has been touched again. */
const COUNTS = 5000

/**
 * Tells whether a stranger's page in a frame asks for something because somebody has touched it. Only the frame hears a
 * touch, but it brings the focus there, and in most web views the pointer. A page can take the focus by itself, and a
 * game may keep both away: so what comes without a sign is believed, but late.
 */
export class FrameTouches extends PageState {
  @observable accessor #hasSign = false
  /** It has taken the focus, or gone on asking, under another page, where nobody can touch it. */
  #isPushy = false
  /** When it came to the front, or something else did, and how long it then rests. */
  #changedAt = Number.NEGATIVE_INFINITY
  #rest = TIME_TO_LEAVE

  constructor(
    parent: PageState | PageContext,
    private readonly page: { readonly frame: HTMLIFrameElement | null },
  ) {
    super(parent)
  }

  protected override start(): void {
    // A page of the host's has gone, for which this one may have asked on all the while.
    const focus = () => this.#beginAnew(COUNTS)
    const listeners = { focusin: this.#followFocus, blur: this.#followFocus, focus }
    for (const [event, listener] of Object.entries(listeners)) {
      window.addEventListener(event, listener)
      this.own(() => window.removeEventListener(event, listener))
    }
    this.own(
      reaction(
        () => this.#isInFront,
        () => this.#beginAnew(TIME_TO_LEAVE),
      ),
    )
  }

  /** A page of the host's that covers the client hides it. */
  get #isInFront(): boolean {
    return this.context.isInFront && appLifecycle.state !== 'paused'
  }

  get #sinceChange(): number {
    return performance.now() - this.#changedAt
  }

  /** Whether the page may have what it asks for now. */
  async haveAsked(): Promise<boolean> {
    if (!this.#isInFront) {
      this.#isPushy ||= this.#sinceChange > UNSEEN
      return false
    }
    const rest = (this.#isPushy ? COUNTS : this.#rest) - this.#sinceChange
    await when(() => this.#hasSign, { timeout: Math.max(rest, SIGNS) }).catch(() => {})
    // Not every web view tells whether somebody has just touched the screen.
    return this.#isInFront && globalThis.navigator?.userActivation?.isActive !== false
  }

  /** The focus follows at once, and must not find another page in front. */
  readonly onPointer = (): void => {
    if (this.#sinceChange > UNCOVERED)
      this.after(0, () => {
        this.#hasSign = true
      })
  }

  #beginAnew(rest: number): void {
    this.#hasSign = false
    this.#rest = rest
    this.#changedAt = performance.now()
    const { frame } = this.page
    if (frame && this.#isInFront) frame.hidden = false
  }

  readonly #followFocus = (): void => {
    const { frame } = this.page
    const focused = document.activeElement
    if (!frame) return
    if (focused === frame) {
      this.#isPushy ||= !this.#isInFront
      this.#hasSign ||= !this.#isPushy && this.#sinceChange > UNSEEN
    }
    // Under another page it could read what somebody types there: "inert" does not keep a browser from that. So it is not
    // drawn from then on, nor while they type, until it is in front again.
    if (!this.#isInFront && (focused === frame || focused?.matches('input, textarea'))) frame.hidden = true
  }
}
