/** Whatever keeps the screen for longer, in milliseconds, is felt all over the app. */
const SLOW = 100
/** So many slow frames in a row are the movie's own fault. */
const MOST = 5
/** A frame may still be painted while the next one of the screen begins. */
const PAINTED = 2

/**
 * Tells a movie that a phone cannot paint in time from a phone that is busy with something else: that one is slow also
 * while the movie rests, as it does after each slow frame.
 */
export class DrawingPace {
  #before = Number.POSITIVE_INFINITY
  /** Frames of the screen since the movie's last one. */
  #passed = 0
  #rest = 0
  #slow = 0

  /** For each frame of the screen: whether the movie may draw now. */
  step(now: number): boolean {
    const isSlow = now - this.#before > SLOW
    this.#before = now
    this.#passed++
    if (isSlow && this.#passed > PAINTED) this.#slow = this.#rest = 0
    // Of several movies that rest at once, the one that is to blame is soon the only one to draw.
    else if (isSlow) this.#rest = 2 * PAINTED + Math.random() * 8
    return this.#passed > this.#rest
  }

  /** Before the movie draws. Fails when its frames take too long. */
  begin(): void {
    this.#slow = this.#rest > 0 ? this.#slow + 1 : 0
    this.#passed = this.#rest = 0
    if (this.#slow >= MOST) throw new Error('Its frames take too long')
  }
}
