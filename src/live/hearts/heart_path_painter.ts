interface Point {
  x: number
  y: number
}

/** A heart on its way up. */
export interface HeartParticle {
  /** When it was added, by the wall clock. */
  startMs: number
  imageKey: number
  /** Of a Bezier curve, in the area's pixels. */
  controlPoints: readonly [Point, Point, Point, Point]
  /** The side of its picture. */
  size: number
}

export interface HeartFrame extends Point {
  alpha: number
}

/** How long a heart lives, in milliseconds. */
const LIFE = 5000

export function isExpired(heart: HeartParticle, now: number): boolean {
  return now - heart.startMs >= LIFE
}

/** The point of a Bezier curve at `t`, from 0 to 1. */
export function cubicPathPoint([p0, p1, p2, p3]: HeartParticle['controlPoints'], t: number): Point {
  const along = (axis: 'x' | 'y') => {
    const c = 3 * (p1[axis] - p0[axis])
    const b = 3 * (p2[axis] - p1[axis]) - c
    const a = p3[axis] - p0[axis] - c - b
    return a * t ** 3 + b * t ** 2 + c * t + p0[axis]
  }
  return { x: along('x'), y: along('y') }
}

/** Draws hearts that rise along their paths and fade. Whoever shows them runs it on the shared frame loop. */
export class HeartPathPainter {
  constructor(
    /** The owner adds to it; the painter takes out those whose time is over. */
    readonly hearts: HeartParticle[],
    /** Has a picture for the key of every heart. */
    readonly images: ReadonlyMap<number, CanvasImageSource>,
  ) {}

  /** Draws over what is there: clear the canvas first. */
  paint(canvas: CanvasRenderingContext2D, now = Date.now()): void {
    const alive = this.hearts.filter(heart => !isExpired(heart, now))
    this.hearts.splice(0, this.hearts.length, ...alive)
    for (const heart of alive) {
      const image = this.images.get(heart.imageKey)
      if (!image) continue
      const { x, y, alpha } = this.advance(heart, (now - heart.startMs) / LIFE)
      canvas.globalAlpha = alpha / 255
      canvas.drawImage(image, x, y, heart.size, heart.size)
    }
    canvas.globalAlpha = 1
  }

  /** Where a heart is at a part of its life, from 0 to 1, and how strong it is, from 255 to 0. */
  advance(heart: HeartParticle, t: number): HeartFrame {
    return { ...cubicPathPoint(heart.controlPoints, t), alpha: Math.floor((1 - t) * 255) }
  }
}
