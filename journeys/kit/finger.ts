import type { CDPSession } from 'playwright-core'
import { inTime } from './in_time'

export type Place = [x: number, y: number]

/** How often a screen tells where a finger is, in milliseconds. */
const STEP = 16

/** Where a finger is each time: every way begins with a few pixels, and goes on faster up to `fastest` at a time. */
function* along([x, y]: Place, to: Place, fastest: number): Generator<Place> {
  const [dx, dy] = [to[0] - x, to[1] - y]
  const length = Math.hypot(dx, dy)
  for (let gone = 3, step = 3; gone < length; gone += step) {
    yield [x + (dx * gone) / length, y + (dy * gone) / length]
    step = Math.min(step * 1.4, fastest)
  }
  yield to
}

/** A person's finger. A mouse would not do: a browser scrolls by touch. */
export class Finger {
  constructor(private readonly session: CDPSession) {}

  /** Presses once or more often, with so many milliseconds between. Browsers lose a tap that is over at once. */
  async press(place: Place, length = 40, { times = 1, gap = 180 } = {}): Promise<void> {
    const touch = this.#begin()
    for (let time = 0; time < times; time++) {
      await touch('touchStart', time && gap, place)
      await touch('touchEnd', length)
    }
  }

  /** Leaves at full speed. */
  async flick(from: Place, to: Place): Promise<void> {
    await this.#move(from, to, 50, STEP)
  }

  /** Stays slow, and rests before it leaves. */
  async drag(from: Place, to: Place): Promise<void> {
    await this.#move(from, to, 5, 200)
  }

  async #move(from: Place, to: Place, fastest: number, rest: number): Promise<void> {
    const touch = this.#begin()
    await touch('touchStart', 0, from)
    for (const place of along(from, to, fastest)) await touch('touchMove', STEP, place)
    await touch('touchEnd', rest)
  }

  /** A busy machine tells of each touch late, but when it was: the finger is as fast as on any other. */
  #begin() {
    let time = Date.now()
    return async (type: 'touchStart' | 'touchMove' | 'touchEnd', pause: number, at?: Place) => {
      time += pause
      const early = time - Date.now()
      if (early > 0) await new Promise(resolve => setTimeout(resolve, early))
      const touchPoints = at ? [{ x: at[0], y: at[1] }] : []
      const touch = { type, touchPoints, timestamp: time / 1000 }
      await inTime(this.session.send('Input.dispatchTouchEvent', touch), 'the page to take a touch')
    }
  }
}
