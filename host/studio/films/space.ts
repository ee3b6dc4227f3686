import { type Brush, dice } from '../canvas'
import { put } from '../sprites'
import { filmSize } from './film'

interface Point {
  x: number
  y: number
  /** Away from the viewer. */
  z: number
}

/** How large things are at this distance. */
export const near = (z: number) => 900 / Math.max(60, 900 + z)

/** Draws something at its place in space, seen from before its middle. */
export function putInSpace(
  brush: Brush,
  picture: ImageBitmap,
  { x, y, z, size, turn }: Point & { size: number; turn?: number },
  middle: { x: number; y: number },
): void {
  const scale = near(z)
  put(brush, picture, { x: middle.x + x * scale, y: middle.y + y * scale, size: size * scale, turn })
}

interface Flight {
  count: number
  /** How far the viewer has come. */
  way: number
  size: number
  opacity: number
}

/** Stars that come towards the viewer. */
export function drawStars(
  brush: Brush,
  star: ImageBitmap,
  { count, way, size, opacity }: Flight,
  middle: { x: number; y: number },
): void {
  const roll = dice(count)
  for (let one = 0; one < count; one++) {
    const [a, far, start] = [roll() * 6.28, 120 + roll() * filmSize.width * 1.5, roll() * 2400]
    const z = 2400 - ((start + way) % 2400) - 800
    brush.globalAlpha = opacity * Math.min(1, (1600 - z) / 900)
    putInSpace(brush, star, { x: Math.cos(a) * far, y: Math.sin(a) * far, z, size }, middle)
  }
  brush.globalAlpha = 1
}
