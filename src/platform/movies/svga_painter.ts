import type { SvgaFrame, SvgaMovie, SvgaShape } from './svga_file'
import { frameAt } from './svga_frames'

type Brush = CanvasRenderingContext2D

/** Whatever a canvas can draw. */
export type SlotPicture = HTMLImageElement | HTMLCanvasElement | ImageBitmap

/** A picture in a named place of a movie, and how large it is drawn there: without a size over the whole of the place. */
export interface Slot {
  picture: SlotPicture
  width?: number
  height?: number
}

/** Draws a movie into a canvas, little finer than it is seen. */
export class SvgaPainter {
  readonly #brush: Brush | null
  /** Reading an outline takes longer than drawing it. */
  readonly #outlines = new Map<string, Path2D>()

  constructor(
    canvas: HTMLCanvasElement,
    private readonly movie: SvgaMovie,
    /** In place of the movie's own pictures. */
    private readonly slots: ReadonlyMap<string, Slot>,
  ) {
    const { width, height } = movie
    const seen = Math.min(canvas.clientWidth / width, canvas.clientHeight / height) * devicePixelRatio
    const scale = seen > 0 ? Math.min(1, seen * 1.5) : 1
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    const brush = canvas.getContext('2d')
    brush?.scale(scale, scale)
    // Pictures that are drawn much smaller than they are would have jagged edges.
    if (brush) brush.imageSmoothingQuality = 'medium'
    this.#brush = brush
  }

  draw(number: number): void {
    const [brush, { width, height, sprites }] = [this.#brush, this.movie]
    if (!brush) return
    brush.clearRect(0, 0, width, height)
    for (const sprite of sprites) {
      const frame = frameAt(sprite, number)
      if (frame) this.#drawSprite(brush, sprite.key, frame)
    }
  }

  #drawSprite(brush: Brush, key: string, { alpha, width, height, matrix, clip, shapes }: SvgaFrame): void {
    const [a, b, c, d, e, f] = matrix
    brush.save()
    brush.globalAlpha = alpha
    brush.transform(a, b, c, d, e, f)
    if (clip) brush.clip(this.#outlineOf(clip))
    const slot = this.slots.get(key)
    const picture = slot?.picture ?? this.movie.pictures.get(key)
    if (picture) brush.drawImage(picture, 0, 0, slot?.width ?? width, slot?.height ?? height)
    for (const shape of shapes) this.#drawShape(brush, shape)
    brush.restore()
  }

  #outlineOf(text: string): Path2D {
    const outline = this.#outlines.get(text) ?? new Path2D(text)
    this.#outlines.set(text, outline)
    return outline
  }

  #drawShape(brush: Brush, shape: SvgaShape): void {
    const [a, b, c, d, e, f] = shape.matrix
    brush.save()
    brush.transform(a, b, c, d, e, f)
    const outline = shape.kind === 'path' ? this.#outlineOf(shape.outline) : new Path2D()
    const [x, y, width, height, corner] = shape.place
    if (shape.kind === 'ellipse') outline.ellipse(x, y, width, height, 0, 0, Math.PI * 2)
    else if (shape.kind === 'rect') outline.roundRect(x, y, width, height, corner)
    paint(brush, outline, shape)
    brush.restore()
  }
}

function paint(
  brush: Brush,
  outline: Path2D,
  { fill, stroke, width, cap, join, miter, dash }: SvgaShape,
): void {
  if (fill) {
    brush.fillStyle = fill
    brush.fill(outline)
  }
  if (!stroke || width <= 0) return
  const [on, off, offset] = dash
  Object.assign(brush, { strokeStyle: stroke, lineWidth: width, lineCap: cap, lineJoin: join })
  Object.assign(brush, { miterLimit: miter, lineDashOffset: offset })
  brush.setLineDash(on + off > 0 ? [on, off] : [])
  brush.stroke(outline)
}
