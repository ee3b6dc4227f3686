import { observableRef, reaction, runInAction } from 'mobx'
import { frameLoop } from '../../platform/movies/frame_loop'
import type { ScrollSource } from '../lists/scroll_controller'
import { type Curve, easeInOut } from './curves'

/** Pages a second at which a page goes on although the finger has left it, unless a pager needs more. */
const FLING = 0.25
/** How hard a page that was let go is drawn to its place. */
const PULL = 16

/**
 * Where a page comes to rest that was let go at a position, with a speed in pages a second: the next one in the
 * direction of the speed, else the nearest, and never further than one page from where the finger began.
 */
export function restingPage(
  position: number,
  speed: number,
  from: number,
  count: number,
  fling = FLING,
): number {
  const aim =
    Math.abs(speed) < fling ? Math.round(position) : speed > 0 ? Math.ceil(position) : Math.floor(position)
  return Math.max(0, Math.min(Math.max(from - 1, Math.min(from + 1, aim)), count - 1))
}

/** Knows and moves the place of a `Pager`. Its fields are observable. */
export class PagerController implements ScrollSource {
  /** Between two pages while they move: 1.5 is half-way from the second to the third. */
  @observableRef accessor position: number
  /** The page at rest. While the pages move, the one they come from. */
  @observableRef accessor page: number
  /** The first and the last page that the present movement has touched. */
  @observableRef accessor touched: readonly [number, number]
  #count = 0
  #leaveLoop: (() => void) | null = null
  readonly #fling: number

  constructor({ initialPage = 0, fling = FLING } = {}) {
    this.#fling = fling
    this.position = initialPage
    this.page = initialPage
    this.touched = [initialPage, initialPage]
  }

  /** Nobody moves the pages, and one of them fills the screen. */
  get resting(): boolean {
    return this.#leaveLoop === null && this.position === this.page && this.isAlone
  }

  /** One page fills the screen, whether a finger lies on it or not. */
  get isAlone(): boolean {
    return this.touched[0] === this.touched[1]
  }

  get atEnd(): boolean {
    return this.position >= this.#count - 1
  }

  listen(listener: () => void): () => void {
    return reaction(() => this.position, listener)
  }

  animateTo(
    page: number,
    { duration = 300, curve = easeInOut }: { duration?: number; curve?: Curve } = {},
  ): void {
    const target = this.#clamp(page)
    const from = this.position
    this.#move(target, seconds => {
      const time = (seconds * 1000) / duration
      return time < 1 ? from + (target - from) * curve(time) : target
    })
  }

  jumpTo(page: number): void {
    this.stop()
    this.#rest(this.#clamp(page))
  }

  /** Stays where it is, perhaps between two pages. */
  stop(): void {
    this.#leaveLoop?.()
    this.#leaveLoop = null
  }

  /** For `Pager`: pages may come and go. */
  setCount(count: number): void {
    this.#count = count
    if (count > 0 && this.position > count - 1) this.jumpTo(count - 1)
  }

  /** For `Pager`: whether there is a page to see in the direction of a drag. */
  canMove(direction: number): boolean {
    return direction > 0 ? this.position < this.#count - 1 : this.position > 0
  }

  /**
   * For `Pager`: a finger comes down. It catches pages that still move, and what they have passed is over: whoever
   * flicks on and on has two pages, not all of them. Gives the page where the finger begins.
   */
  catch(): number {
    this.stop()
    const { position } = this
    const nearest = Math.round(position)
    if (!this.resting) {
      runInAction(() => {
        this.page = nearest
        this.touched = [Math.floor(position), Math.ceil(position)]
      })
    }
    return nearest
  }

  /** For `Pager`: follows the finger. */
  drag(position: number): void {
    this.stop()
    this.#show(this.#clamp(position))
  }

  /**
   * For `Pager`: the finger, which came down at the page `start`, has left with this speed, in pages a second. The
   * pages go on with it.
   */
  settle(speed: number, start: number): void {
    const target = restingPage(this.position, speed, start, this.#count, this.#fling)
    const distance = this.position - target
    const push = speed + PULL * distance
    this.#move(target, seconds => {
      const left = (distance + push * seconds) * Math.exp(-PULL * seconds)
      return Math.abs(left) < 0.001 || left * distance <= 0 ? target : target + left
    })
  }

  #clamp(position: number): number {
    return Math.max(0, Math.min(position, this.#count > 0 ? this.#count - 1 : position))
  }

  #move(target: number, at: (seconds: number) => number): void {
    this.stop()
    let start: number | null = null
    this.#leaveLoop = frameLoop.run(now => {
      start ??= now
      const position = at((now - start) / 1000)
      if (position !== target) this.#show(position)
      // The new page becomes the current one a frame before the old one goes.
      else if (this.page !== target) {
        this.#show(target)
        this.page = target
      } else {
        this.stop()
        this.#rest(target)
      }
    })
  }

  #show(position: number): void {
    const [first, last] = this.touched
    runInAction(() => {
      this.position = position
      if (position < first) this.touched = [Math.floor(position), last]
      if (position > last) this.touched = [first, Math.ceil(position)]
    })
  }

  #rest(page: number): void {
    runInAction(() => {
      this.position = page
      this.page = page
      this.touched = [page, page]
    })
  }
}
