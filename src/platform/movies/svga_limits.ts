import { counter, MOST } from '../limits'
import type { SvgaFile, SvgaShape } from './svga_file'
import { framesOf } from './svga_frames'

/** What takes a canvas as long as one small shape: so many letters of an outline, or so many dashes. */
const [LETTERS, DASHES] = [20, 20]
/** And a picture that fills the canvas takes as long as so many. */
const PICTURE = 30

export function checkSides({ width, height }: { width: number; height: number }): void {
  if (Math.max(width, height) > MOST.side) throw new Error('It is too wide or too high')
}

/** Gives what a canvas draws for the largest moment of a movie. Fails when that would take long. */
export function checkStrokes({ width, height, sprites, pictures }: SvgaFile): number {
  /** Many frames may keep the same shapes. */
  const known = new Map<SvgaShape[], number>()
  const moments: ReturnType<typeof counter>[] = []
  let most = 0
  for (const sprite of sprites) {
    for (const [moment, frame] of framesOf(sprite)) {
      const { shapes, clip, matrix } = frame
      const strokes = known.get(shapes) ?? shapes.reduce((sum, shape) => sum + strokesOf(shape), 0)
      known.set(shapes, strokes)
      const [a, b, c, d] = matrix
      const size = Math.abs((a * d - b * c) * frame.width * frame.height) / (width * height)
      // A place without shapes may be for a picture that a player puts in.
      const part = pictures.has(sprite.key) || shapes.length === 0 ? Math.min(size, 1) : 0
      moments[moment] ??= counter('strokes')
      const sum = moments[moment](1 + strokes + clip.length / LETTERS + part * PICTURE)
      most = Math.max(most, sum)
    }
  }
  return most
}

function strokesOf({
  kind,
  outline,
  place: [, , width, height],
  stroke,
  dash: [on, off],
}: SvgaShape): number {
  const strokes = 1 + outline.length / LETTERS
  if (!stroke || on + off <= 0) return strokes
  const length = kind === 'path' ? lengthOf(outline) : 7 * (Math.abs(width) + Math.abs(height))
  return strokes + length / (on + off) / DASHES
}

/** How long an outline is at most, roughly: by how far from the origin its numbers can lead. */
function lengthOf(outline: string): number {
  let [length, here, start] = [0, 0, 0]
  /** How far a `t` swings at most: each of its parts goes on with what came before, whatever its numbers say. */
  let swing = 0
  for (const [, command = '', rest = ''] of outline.matchAll(/([a-df-z])([^a-df-z]*)/gi)) {
    const closes = /z/i.test(command)
    const numbers = rest.match(/(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?/gi) ?? []
    const way = closes ? start : numbers.reduce((sum, number) => sum + Number(number), 0)
    const isAbsolute = closes || command < 'a'
    length += (isAbsolute ? here : 0) + 2 * way
    here = (isAbsolute ? 0 : here) + way
    swing = /t/i.test(command) ? swing + 2 * way : 2 * here
    if (/t/i.test(command)) length += numbers.length * swing
    if (/m/i.test(command)) start = here
  }
  return length
}
