import type { Brush } from './canvas'
import { height, width } from './sets'

/** What is done to a camera's picture, each from 0 to 1. */
export interface Look {
  mirrored: boolean
  /** A filter's colour, and how strong it is. */
  tint: string
  strength: number
  /** Of the face's light and of its skin. */
  white: number
  smooth: number
}

/** Changes a picture that has been drawn. */
export function applyLook(brush: Brush, { mirrored, tint, strength, white, smooth }: Look): void {
  if (mirrored) {
    brush.globalCompositeOperation = 'copy'
    brush.setTransform(-1, 0, 0, 1, width, 0)
    brush.drawImage(brush.canvas, 0, 0)
    brush.resetTransform()
  }
  cover(brush, 'soft-light', tint, tint ? strength : 0)
  cover(brush, 'screen', '#fff2ee', white * 0.28)
  cover(brush, 'soft-light', '#ffd9cf', smooth * 0.4)
  brush.globalCompositeOperation = 'source-over'
  brush.globalAlpha = 1
}

function cover(brush: Brush, mode: string, colour: string, opacity: number): void {
  if (opacity <= 0) return
  brush.globalCompositeOperation = mode
  brush.globalAlpha = opacity
  brush.fillStyle = colour
  brush.fillRect(0, 0, width, height)
}
