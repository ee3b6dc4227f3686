export type Brush = OffscreenCanvasRenderingContext2D

/** Draws once into a picture of its own. Taking it from the canvas does the work now, not at its first showing. */
export function drawn(width: number, height: number, draw: (brush: Brush) => void): ImageBitmap {
  const canvas = new OffscreenCanvas(Math.ceil(width), Math.ceil(height))
  const brush = canvas.getContext('2d') as Brush
  brush.imageSmoothingQuality = 'high'
  draw(brush)
  return canvas.transferToImageBitmap()
}

type Stop = [place: number, colour: string]

export function down(brush: Brush, from: number, to: number, ...stops: Stop[]): CanvasGradient {
  return filled(brush.createLinearGradient(0, from, 0, to), stops)
}

export function across(brush: Brush, from: number, to: number, ...stops: Stop[]): CanvasGradient {
  return filled(brush.createLinearGradient(from, 0, to, 0), stops)
}

export function round(brush: Brush, x: number, y: number, radius: number, ...stops: Stop[]): CanvasGradient {
  return filled(brush.createRadialGradient(x, y, 0, x, y, radius), stops)
}

function filled(gradient: CanvasGradient, stops: Stop[]): CanvasGradient {
  for (const [place, colour] of stops) gradient.addColorStop(place, colour)
  return gradient
}

/** "#RRGGBB" with an opacity from 0 to 1. */
export function clear(colour: string, opacity: number): string {
  return (
    colour +
    Math.round(opacity * 255)
      .toString(16)
      .padStart(2, '0')
  )
}

/** The same row of numbers from 0 to 1 for the same seed. */
export function dice(seed: number): () => number {
  let state = seed * 2654435761 + 1
  return () => {
    state = Math.imul(state ^ (state >>> 15), 2246822519)
    state = Math.imul(state ^ (state >>> 13), 3266489917)
    state ^= state >>> 16
    return (state >>> 0) / 4294967296
  }
}
