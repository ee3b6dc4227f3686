import { type Brush, clear, dice, down, drawn } from '../canvas'
import { put } from '../sprites'

/**
 * A film's picture, at 9 to 16. A phone is narrower and shows the middle 540 of it: what matters lies there. Films
 * count from the middle of the upper edge.
 */
export const filmSize = { width: 658, height: 1170 }

export interface Film {
  /** Seconds. */
  length: number
  draw(brush: Brush, time: number): void
}

interface Cast {
  /** Opens a picture from the host's folder, such as "gifts/rose". */
  picture(name: string): Promise<ImageBitmap>
  /** Round portraits, 128 across. */
  sender: ImageBitmap
  receiver: ImageBitmap
}

export type MakeFilm = (cast: Cast) => Promise<Film>

type Point = [time: number, value: number]

/** A value that passes through these points, gently. */
export function through(time: number, ...points: Point[]): number {
  const next = points.findIndex(([at]) => time < at)
  const [from, to] = [points[next - 1], points[next]]
  if (!to) return points.at(-1)?.[1] ?? 0
  if (!from) return to[1]
  const part = (time - from[0]) / (to[0] - from[0])
  return from[1] + (to[1] - from[1]) * (0.5 - Math.cos(part * Math.PI) / 2)
}

/** From 0 to 1 with a swing beyond it, as things that arrive with some speed. */
export function spring(since: number): number {
  return since <= 0 ? 0 : 1 - Math.exp(-5 * since) * Math.cos(9 * since)
}

/** The room darkens behind what shines. */
export function drawNight(colour: string): ImageBitmap {
  const { width, height } = filmSize
  return drawn(width / 4, height / 4, brush => {
    brush.fillStyle = down(
      brush,
      0,
      height / 4,
      [0, clear(colour, 0.75)],
      [0.55, clear(colour, 0.5)],
      [1, clear(colour, 0.8)],
    )
    brush.fillRect(0, 0, width / 4, height / 4)
  })
}

export function cover(brush: Brush, picture: ImageBitmap, opacity: number): void {
  brush.globalAlpha = opacity
  brush.drawImage(picture, -filmSize.width / 2, 0, filmSize.width, filmSize.height)
  brush.globalAlpha = 1
}

interface Burst {
  /** Its beginning and how long it lasts, in seconds. */
  at: number
  life: number
  x: number
  y: number
  count: number
  reach: number
  size: number
  /** How far its sparks sink. */
  fall?: number
  /** The light of its beginning. */
  flash?: ImageBitmap
}

/** Sparks that fly apart. */
export function drawBurst(brush: Brush, time: number, sprite: ImageBitmap, burst: Burst): void {
  const { at, life, x, y, count, reach, size, fall = 0, flash } = burst
  const age = (time - at) / life
  if (age <= 0 || age >= 1) return
  const roll = dice(at * 1000 + x)
  const flown = 1 - (1 - age) ** 3
  brush.globalCompositeOperation = 'lighter'
  if (flash && age < 0.25) {
    brush.globalAlpha = 1 - age * 4
    put(brush, flash, { x, y, size: reach * 1.6 })
  }
  for (let spark = 0; spark < count; spark++) {
    const angle = (spark / count) * Math.PI * 2 + roll()
    const far = reach * flown * (0.45 + 0.55 * roll())
    brush.globalAlpha = Math.min(1, (1 - age) * 2) * (0.6 + 0.4 * Math.sin(time * 23 + spark))
    put(brush, sprite, {
      x: x + Math.cos(angle) * far,
      y: y + Math.sin(angle) * far + fall * age * age,
      size: size * (0.6 + 0.6 * roll()) * (1 - age * 0.5),
    })
  }
  brush.globalAlpha = 1
  brush.globalCompositeOperation = 'source-over'
}

interface Shower {
  count: number
  size: [least: number, most: number]
  /** Pixels in a second; below 0 rises. */
  fall: number
  opacity: number
  turns?: boolean
}

/** What falls or rises over the whole picture. */
export function drawShower(brush: Brush, time: number, sprite: ImageBitmap, shower: Shower): void {
  const { count, size, fall, opacity, turns } = shower
  const roll = dice(count + fall)
  const span = filmSize.height + 100
  for (let drop = 0; drop < count; drop++) {
    const [x, start, scale, phase] = [roll(), roll(), roll(), roll() * 6.28]
    const gone = (((start + (time * fall * (0.6 + 0.8 * scale)) / span) % 1) + 1) % 1
    brush.globalAlpha = opacity * (turns ? 1 : 0.4 + 0.6 * Math.sin(time * 3 + phase) ** 2)
    put(brush, sprite, {
      x: (x - 0.5) * filmSize.width + Math.sin(time * 1.1 + phase) * 24,
      y: gone * span - 50,
      size: size[0] + scale * (size[1] - size[0]),
      turn: turns ? Math.sin(time * 1.7 + phase) * 1.2 : 0,
    })
  }
  brush.globalAlpha = 1
}

/** A portrait in its golden round; `size` is that of the round. */
export function drawMedal(
  brush: Brush,
  [portrait, medal]: [ImageBitmap, ImageBitmap],
  place: { x: number; y: number; size: number },
): void {
  const { x, y, size } = place
  put(brush, portrait, { x, y: y + size * 0.043, size: size * 0.7 })
  put(brush, medal, place)
}
