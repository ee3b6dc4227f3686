/** Gives the progress, 0 to 1, at a part of the time, 0 to 1. */
export type Curve = (time: number) => number

/** The curve that CSS calls `cubic-bezier(x1, y1, x2, y2)`. */
export function cubicCurve(x1: number, y1: number, x2: number, y2: number): Curve {
  const along = (a: number, b: number, t: number) =>
    3 * a * t * (1 - t) ** 2 + 3 * b * t * t * (1 - t) + t ** 3
  return time => {
    if (time <= 0 || time >= 1) return Math.min(Math.max(time, 0), 1)
    let [low, high] = [0, 1]
    for (let step = 0; step < 20; step++) {
      const middle = (low + high) / 2
      if (along(x1, x2, middle) < time) low = middle
      else high = middle
    }
    return along(y1, y2, low)
  }
}

export const easeOut = cubicCurve(0, 0, 0.58, 1)
export const easeInOut = cubicCurve(0.42, 0, 0.58, 1)
