import { runGuarded } from '../guarded_zone'

type Draw = (now: number) => void

/** The one loop behind everything that is drawn frame by frame. It rests while nothing plays. */
class FrameLoop {
  #effects = new Set<Draw>()
  #request = 0
  #before = 0
  /** How long ago the frame before began, in milliseconds; less than nothing where none did. */
  since = 0

  /** Calls `draw` on every frame, with the time in milliseconds; the function given back ends it. */
  run(draw: Draw): () => void {
    const effect: Draw = now => draw(now)
    this.#effects.add(effect)
    if (this.#effects.size === 1) {
      this.#before = Number.POSITIVE_INFINITY
      this.#request = requestAnimationFrame(this.#frame)
    }
    return () => {
      if (this.#effects.delete(effect) && this.#effects.size === 0) cancelAnimationFrame(this.#request)
    }
  }

  #frame = (now: number) => {
    this.since = now - this.#before
    this.#before = now
    for (const effect of [...this.#effects]) {
      if (this.#effects.has(effect)) runGuarded(() => effect(now))
    }
    if (this.#effects.size > 0) this.#request = requestAnimationFrame(this.#frame)
  }
}

export const frameLoop = new FrameLoop()

/** Calls back when what has just changed has been drawn; at once in the background, where nothing is. */
export function afterDrawing(then: () => void): void {
  if (document.hidden) then()
  else requestAnimationFrame(() => requestAnimationFrame(then))
}
