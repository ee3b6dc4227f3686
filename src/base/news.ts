/**
 * For a fact that answers, messages and the user's own taps tell. An answer counts only if nothing that was asked for or
 * told later has been heard before it.
 */
export class News {
  #latest = 0
  #heard = 0

  /** Call it when a question goes out, and what it gives with the answer: true when that still counts. */
  expect(): () => boolean {
    const turn = ++this.#latest
    return () => {
      if (turn <= this.#heard) return false
      this.#heard = turn
      return true
    }
  }

  /** The fact has changed, or something other than an answer has told it. */
  tell(): void {
    this.#heard = ++this.#latest
  }
}
