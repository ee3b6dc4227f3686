/** The speed of a drag is that of its last milliseconds; a finger that rested before it left has none. */
const WINDOW = 100

type FingerEvent = Pick<PointerEvent, 'timeStamp' | 'clientX' | 'clientY'>

/** Where a finger has been lately. */
export class FingerTrail {
  #points: { at: number; x: number; y: number }[] = []

  constructor(down: FingerEvent) {
    this.add(down)
  }

  add({ timeStamp: at, clientX: x, clientY: y }: FingerEvent): void {
    this.#points.push({ at, x, y })
  }

  /** Pixels a millisecond, for a finger that leaves at this time. */
  speedAt(time: number): { x: number; y: number } {
    const recent = this.#points.findIndex(({ at }) => time - at < WINDOW)
    if (recent < 0) return { x: 0, y: 0 }
    // At least the last step, however long a busy phone took for it.
    const [first, last] = [this.#points.at(Math.min(recent, this.#points.length - 2)), this.#points.at(-1)]
    if (!first || !last || first.at === last.at) return { x: 0, y: 0 }
    const duration = last.at - first.at
    return { x: (last.x - first.x) / duration, y: (last.y - first.y) / duration }
  }
}
