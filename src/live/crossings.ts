import { observable } from 'mobx'
import { LayerState, layer } from './layer'

interface Turn {
  milliseconds: number
  pass: () => void
}

/** The strip of the picture that lines and banners cross, one at a time. Whoever wants to pass asks for a turn. */
export class CrossingsState extends LayerState {
  @observable accessor #isTaken = false
  readonly #waiting: Turn[] = []

  /** Whoever asks now passes at once. */
  get isFree(): boolean {
    return !this.#isTaken
  }

  /** Calls `pass` when the turn begins, which lasts so long. Whoever has found the strip free needs none. */
  ask(milliseconds: number, pass = () => {}): void {
    this.#waiting.push({ milliseconds, pass })
    if (this.isFree) this.#goOn()
  }

  #goOn(): void {
    const turn = this.#waiting.shift()
    this.#isTaken = !!turn
    if (!turn) return
    this.after(turn.milliseconds, () => this.#goOn())
    turn.pass()
  }
}

export const crossingsLayer = layer(CrossingsState)
