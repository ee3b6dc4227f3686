import { pause } from '../../platform/deferred'
import { reportUncaught } from '../../platform/guarded_zone'

/** Shows a popup and ends when it has gone. */
type PopupAction = () => Promise<void>

/** Between two popups. */
const PAUSE = 500

/** The popups of the start, one at a time and in their order. */
export class PopupQueue {
  readonly #waiting: PopupAction[] = []
  /** From a popup's first step until the queue is empty, also during the pause between two popups. */
  #busy = false

  enqueue(popup: PopupAction): void {
    this.#waiting.push(popup)
    if (!this.#busy) void this.#run()
  }

  async #run(): Promise<void> {
    this.#busy = true
    for (let popup = this.#waiting.shift(); popup; popup = this.#waiting.shift()) {
      // A popup that fails must not keep the others from showing.
      await popup().catch(reportUncaught)
      if (this.#waiting.length) await pause(PAUSE)
    }
    this.#busy = false
  }
}
