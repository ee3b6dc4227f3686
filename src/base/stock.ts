import { observable, observableRef, runInAction } from 'mobx'
import { News } from './news'

/** What is left after something was spent. */
export type Rest = number | 'taken' | null

/** How much of something the user has. What is on its way to be spent counts as gone until the service has answered. */
export class Stock {
  @observable accessor #known: number | null
  /** In the order in which they were sent. */
  @observableRef accessor #spendings: readonly { amount: number }[] = []
  readonly #news = new News()
  @observable accessor #spent = 0
  @observable accessor #unanswered = 0

  /** `askAgain` is called when no answer tells how much there is. */
  constructor(
    private readonly askAgain: () => void,
    known: number | null = null,
  ) {
    this.#known = known
  }

  /** As the service said last; null while it has not. */
  get known(): number | null {
    return this.#known
  }

  /** Null while nobody knows. */
  get left(): number | null {
    if (this.#known === null) return null
    return this.#spendings.reduce((left, { amount }) => Math.max(0, left - amount), this.#known)
  }

  /** All that there ever was: it grows when something comes in. Null while nobody knows, or something is being spent. */
  get total(): number | null {
    return this.#known === null || this.#unanswered > 0 ? null : this.#known + this.#spent
  }

  set(known: number): void {
    this.#news.tell()
    this.#known = known
  }

  /** Call it before a request asks for the amount, and what it gives with the answer: that may be outdated by then. */
  expect(): (known: number) => void {
    const isNews = this.#news.expect()
    return known => {
      if (isNews()) this.#known = known
    }
  }

  /**
   * Call what it gives with what the service says is left, with 'taken' when only the rest is unknown, or with null when
   * it has taken nothing or not answered.
   */
  spend(amount: number): (left: Rest) => void {
    const spending = { amount }
    this.#news.tell()
    this.#unanswered++
    this.#spendings = [...this.#spendings, spending]
    return left =>
      runInAction(() => {
        this.#news.tell()
        this.#unanswered--
        if (left !== null) this.#spent += amount
        const place = this.#spendings.indexOf(spending)
        if (typeof left === 'number' && place >= 0) {
          this.#known = left
          // What was sent before has been booked before, even if its own answer is late and says nothing any more.
          this.#spendings = this.#spendings.slice(place + 1)
        } else {
          if (left === 'taken' && place >= 0 && this.#known !== null)
            this.#known = Math.max(0, this.#known - amount)
          this.#spendings = this.#spendings.filter(other => other !== spending)
          this.askAgain()
        }
      })
  }
}
