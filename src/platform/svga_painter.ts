import type { RawImages, Video, VideoFrameShape, VideoSprite, VideoStyles } from 'svga/dist/types'

type Brush = CanvasRenderingContext2D

/** A movie with what its player has put into its slots. */
type Movie = Pick<Video, 'size' | 'sprites' | 'images' | 'replaceElements' | 'dynamicElements'>

const outlines = new WeakMap<object, Path2D>()

/** Reading an outline takes longer than drawing it. */
function outlineOf(owner: { d: string }): Path2D {
  const known = outlines.get(owner)
  if (known) return known
  const path = new Path2D(owner.d)
  outlines.set(owner, path)
  return path
}

/**
 * Draws a movie into a canvas, little finer than it is seen. The package's own player makes its canvases anew for every
 * frame, which takes most of its time.
 */
export class SvgaPainter {
  readonly #brush: Brush | null
  readonly #movie: Movie

  constructor(canvas: HTMLCanvasElement, movie: Movie) {
    const { width, height } = movie.size
    const seen = Math.min(canvas.clientWidth / width, canvas.clientHeight / height) * devicePixelRatio
    const scale = seen > 0 ? Math.min(1, seen * 1.5) : 1
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    this.#movie = movie
    const brush = canvas.getContext('2d')
    brush?.scale(scale, scale)
    // Pictures that are drawn much smaller than they are would have jagged edges.
    if (brush) brush.imageSmoothingQuality = 'medium'
    this.#brush = brush
  }

  draw(frame: number): void {
    const [brush, { size, sprites }] = [this.#brush, this.#movie]
    if (!brush) return
    brush.clearRect(0, 0, size.width, size.height)
    for (const sprite of sprites) this.#drawSprite(brush, sprite, frame)
  }

  #drawSprite(brush: Brush, { imageKey, frames }: VideoSprite, number: number): void {
    const frame = frames[number]
    if (!frame || frame.alpha <= 0) return
    const { images, replaceElements, dynamicElements } = this.#movie
    const { layout, transform, maskPath, shapes } = frame
    brush.save()
    brush.globalAlpha = frame.alpha
    if (transform)
      brush.transform(transform.a, transform.b, transform.c, transform.d, transform.tx, transform.ty)
    if (maskPath) brush.clip(outlineOf(maskPath))
    const picture = replaceElements[imageKey] ?? pictureOf(images, imageKey)
    if (picture) brush.drawImage(picture, 0, 0, layout.width, layout.height)
    const added = dynamicElements[imageKey]
    if (added) brush.drawImage(added, (layout.width - added.width) / 2, (layout.height - added.height) / 2)
    for (const shape of shapes) drawShape(brush, shape)
    brush.restore()
  }
}

/** Where the decoder could not open a picture itself, it gives its text. */
function pictureOf(images: RawImages, key: string): CanvasImageSource | undefined {
  const picture = images[key]
  if (typeof picture !== 'string') return picture
  const image = new Image()
  image.src = `data:image/png;base64,${picture}`
  images[key] = image
  return image
}

function drawShape(brush: Brush, shape: VideoFrameShape): void {
  const { a, b, c, d, tx, ty } = shape.transform
  brush.save()
  brush.transform(a, b, c, d, tx, ty)
  const outline = shape.type === 'shape' ? outlineOf(shape.path) : new Path2D()
  if (shape.type === 'ellipse') {
    const { x, y, radiusX, radiusY } = shape.path
    outline.ellipse(x, y, radiusX, radiusY, 0, 0, Math.PI * 2)
  } else if (shape.type === 'rect') {
    const { x, y, width, height, cornerRadius } = shape.path
    outline.roundRect(x, y, width, height, cornerRadius)
  }
  paint(brush, outline, shape.styles)
  brush.restore()
}

function paint(brush: Brush, outline: Path2D, styles: VideoStyles): void {
  if (styles.fill) {
    brush.fillStyle = styles.fill
    brush.fill(outline)
  }
  if (!styles.stroke) return
  brush.strokeStyle = styles.stroke
  brush.lineWidth = styles.strokeWidth ?? 1
  brush.lineCap = styles.lineCap ?? 'butt'
  brush.lineJoin = styles.lineJoin ?? 'miter'
  brush.miterLimit = styles.miterLimit ?? 10
  brush.setLineDash(styles.lineDash ?? [])
  brush.stroke(outline)
}
