import type { SvgaFrame } from './svga_file'

/**
 * One picture that moves, or the place for one that a player puts in. A movie may have 200 of them with 200 frames each: as
 * objects these would stop a phone when they come from the decoder.
 */
export interface SvgaSprite {
  key: string
  /** Of each frame: its opacity, width, height and six numbers of its matrix. Zeros where nothing of it is seen. */
  layouts: Float32Array
  /** Of the frames that have any. */
  outlines: Map<number, Pick<SvgaFrame, 'clip' | 'shapes'>>
}

const LAYOUT = 9

/** Null where nothing of it is seen. */
export function frameAt({ layouts, outlines }: SvgaSprite, moment: number): SvgaFrame | null {
  const layout = layouts.subarray(moment * LAYOUT, (moment + 1) * LAYOUT) as Iterable<number>
  const [alpha = 0, width = 0, height = 0, a = 0, b = 0, c = 0, d = 0, e = 0, f = 0] = layout
  if (!(alpha > 0)) return null
  const { clip = '', shapes = [] } = outlines.get(moment) ?? {}
  return { alpha, width, height, matrix: [a, b, c, d, e, f, 0, 0, 0], clip, shapes }
}

/** When something of it is seen. */
export function* momentsOf({ layouts }: SvgaSprite): Iterable<number> {
  for (let at = 0; at < layouts.length; at += LAYOUT) if (Number(layouts[at]) > 0) yield at / LAYOUT
}

/** The frames in which something of it is seen, each with its moment. */
export function* framesOf(sprite: SvgaSprite): Iterable<[moment: number, frame: SvgaFrame]> {
  for (const moment of momentsOf(sprite)) {
    const frame = frameAt(sprite, moment)
    if (frame) yield [moment, frame]
  }
}
