import { observable } from 'mobx'
import { reportUncaught } from '../../platform/guarded_zone'
import { cubicCurve } from '../pagers/curves'

/** `armed`: pulled and not yet let go; `snap`: let go far enough, the reload begins in a moment. */
export type LVRefreshIndicatorMode = 'drag' | 'armed' | 'snap' | 'refresh' | 'done' | 'canceled'

const FULL_PULL = 80
const ease = cubicCurve(0.25, 0.1, 0.25, 1)
const SNAP_MS = 300
const COLLAPSE_MS = 300
const SHOW_DELAY_MS = 150

/**
 * Opens and closes the header above one list. A page that starts refreshes itself makes one and hands it to the
 * list's `LVRefreshIndicator`.
 */
export class LVRefreshIndicatorState {
  /** Null while the header is closed. */
  @observable accessor mode: LVRefreshIndicatorMode | null = null
  @observable accessor dragOffset = 0
  #timer: ReturnType<typeof setTimeout> | undefined
  /** Tells the refresh under way from one that was given up. */
  #run = 0

  constructor(
    readonly onRefresh: () => Promise<unknown>,
    /** For a list whose top is not always there: cards, of which only the first can be pulled. */
    readonly canPull = () => true,
  ) {}

  get headerHeight(): number {
    return FULL_PULL * ease(this.dragOffset / FULL_PULL)
  }

  /** Begins a pull; false while the header is in use. */
  startDrag(): boolean {
    if (this.mode !== null || !this.canPull()) return false
    this.mode = 'drag'
    return true
  }

  drag(offset: number): void {
    if (this.mode !== 'drag' && this.mode !== 'armed') return
    this.mode = 'armed'
    this.dragOffset = offset
  }

  /** The finger has left: a full pull reloads, a shorter one closes again. */
  release(): void {
    if (this.mode !== 'drag' && this.mode !== 'armed') return
    if (this.dragOffset >= FULL_PULL) this.#startRefresh()
    else this.#dismiss('canceled')
  }

  /** Starts a refresh without a finger. Does nothing while one runs. */
  show(): void {
    if (this.mode === 'snap' || this.mode === 'refresh') return
    this.#after(SHOW_DELAY_MS, () => this.#startRefresh())
  }

  /** For the view, when it goes: what still runs no longer concerns the header. */
  reset(): void {
    this.#run++
    clearTimeout(this.#timer)
    this.mode = null
    this.dragOffset = 0
  }

  #startRefresh(): void {
    this.mode = 'snap'
    this.dragOffset = FULL_PULL
    this.#after(SNAP_MS, () => void this.#refresh())
  }

  async #refresh(): Promise<void> {
    const run = ++this.#run
    this.mode = 'refresh'
    await this.onRefresh().catch(reportUncaught)
    if (run === this.#run) this.#dismiss('done')
  }

  #dismiss(mode: 'done' | 'canceled'): void {
    this.mode = mode
    this.dragOffset = 0
    this.#after(COLLAPSE_MS, () => (this.mode = null))
  }

  #after(milliseconds: number, step: () => void): void {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(step, milliseconds)
  }
}
