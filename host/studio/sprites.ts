import { type Brush, clear, drawn, round } from './canvas'

/** A soft light; `core` is the part of it that is bright. */
export function dot(colour: string, core: number): ImageBitmap {
  return drawn(64, 64, brush => {
    brush.fillStyle = round(
      brush,
      32,
      32,
      32,
      [0, colour],
      [core, clear(colour, 0.75)],
      [1, clear(colour, 0)],
    )
    brush.fillRect(0, 0, 64, 64)
  })
}

/** A star of four points with a soft light around it. */
export function star(colour: string): ImageBitmap {
  return drawn(64, 64, brush => {
    brush.fillStyle = round(brush, 32, 32, 30, [0, clear(colour, 0.55)], [1, clear(colour, 0)])
    brush.fillRect(0, 0, 64, 64)
    brush.fillStyle = '#ffffff'
    brush.beginPath()
    brush.moveTo(32, 4)
    for (const [x, y] of [
      [60, 32],
      [32, 60],
      [4, 32],
      [32, 4],
    ] as const)
      brush.quadraticCurveTo(32, 32, x, y)
    brush.fill()
  })
}

/** Drawn in a square of 64. */
export function shape(path: string, colour: string): ImageBitmap {
  return drawn(64, 64, brush => {
    brush.fillStyle = colour
    brush.fill(new Path2D(path))
  })
}

export const paths = {
  petal: 'M32 6C52 14 58 38 32 58C6 38 12 14 32 6Z',
  heart: 'M32 56C4 36 6 10 22 10C28 10 32 16 32 20C32 16 36 10 42 10C58 10 60 36 32 56Z',
  note: 'M24 8L52 4V42A9 7 0 1 1 46 36V16L30 18V48A9 7 0 1 1 24 42Z',
}

interface Place {
  /** Of the picture's middle. */
  x: number
  y: number
  size: number
  /** In radians. */
  turn?: number
}

export function put(brush: Brush, picture: ImageBitmap, { x, y, size, turn = 0 }: Place): void {
  if (!turn) {
    brush.drawImage(picture, x - size / 2, y - size / 2, size, size)
    return
  }
  brush.save()
  brush.translate(x, y)
  brush.rotate(turn)
  brush.drawImage(picture, -size / 2, -size / 2, size, size)
  brush.restore()
}
