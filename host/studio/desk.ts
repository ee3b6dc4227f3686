/*
 * Paints the desk once into a bitmap, in layers from back to front: shade, top, the room's light
 * on it, front, markings that depend on the kind, the lit rim and at last the things standing on
 * it. The helpers share one brush whose y 0 has been moved to the desk's far edge, so their
 * numbers hold only after that move.
 */
import { type Brush, clear, down, drawn, round } from './canvas'
import { type DeskKind, height, type StageSet, width } from './sets'

/** Where the far edge of the desk lies in the picture. */
export const deskTop = 604

interface Look {
  top: [far: string, near: string]
  front: [upper: string, lower: string]
  /** A line of light along its edge. */
  edge?: boolean
}

const looks: Record<DeskKind, Look> = {
  booth: { top: ['#3b2a63', '#241742'], front: ['#1d1238', '#0d0820'], edge: true },
  wood: { top: ['#e9bd8f', '#d69f6c'], front: ['#9c6642', '#5d3727'] },
  walnut: { top: ['#8d5a3c', '#6d412b'], front: ['#4d2b1f', '#291512'] },
  cloth: { top: ['#fff4f7', '#fbdbe6'], front: ['#d99ab6', '#8b5479'] },
  counter: { top: ['#fffaf2', '#efe1cf'], front: ['#b98a62', '#6c4630'] },
}

/**
 * Where the top ends and the front begins, measured down from the far edge.
 */
const near = 74

/** The desk hides where the performer's drawing ends, and gives the chat a calm ground. */
export function drawDesk({ desk, light }: StageSet, things: ImageBitmap[]): ImageBitmap {
  const { top, front, edge } = looks[desk]
  return drawn(width, height - deskTop + 70, brush => {
    // The 70 pixels above the far edge leave room for the shade and for things that rise over the
    // desk. A thing 98 high stands from -40 to 58.
    brush.translate(0, 70)
    shadeBehind(brush)
    brush.fillStyle = down(brush, 0, near, [0, top[0]], [1, top[1]])
    curved(brush, 0, 16)
    brush.fillStyle = round(brush, width / 2, 20, 260, [0, clear(light, 0.5)], [1, clear(light, 0)])
    curved(brush, 0, 16)
    brush.fillStyle = down(brush, near, height - deskTop, [0, front[0]], [0.75, front[1]])
    curved(brush, near, 18)
    if (desk === 'wood' || desk === 'walnut' || desk === 'counter') planks(brush)
    if (desk === 'cloth') folds(brush)
    rim(brush, edge ? light : '#ffffff', edge ? 0.95 : 0.4)
    for (const [index, thing] of things.entries()) put(brush, thing, index)
  })
}

/** From its far or near edge down to the picture's end. */
function curved(brush: Brush, y: number, bow: number): void {
  brush.beginPath()
  edgeLine(brush, y, bow)
  brush.lineTo(width, height)
  brush.lineTo(0, height)
  brush.fill()
}

/**
 * The control point lies as far above y as the ends lie below it, so the curve passes through y
 * itself in the middle. With y 74 and bow 18 it runs from 92 at the sides up to 74.
 */
function edgeLine(brush: Brush, y: number, bow: number): void {
  brush.moveTo(0, y + bow)
  brush.quadraticCurveTo(width / 2, y - bow, width, y + bow)
}

function shadeBehind(brush: Brush): void {
  brush.fillStyle = down(brush, -60, 20, [0, '#14082800'], [1, '#14082866'])
  brush.fillRect(0, -60, width, 80)
}

function rim(brush: Brush, colour: string, opacity: number): void {
  // Three strokes on one line, wide and faint to narrow and strong, add up to a glow.
  for (const [lineWidth, strength] of [
    [16, 0.16],
    [7, 0.3],
    [2.5, 1],
  ] as const) {
    brush.strokeStyle = clear(colour, opacity * strength)
    brush.lineWidth = lineWidth
    brush.beginPath()
    edgeLine(brush, near, 18)
    brush.stroke()
  }
}

function planks(brush: Brush): void {
  brush.strokeStyle = '#1c0c0830'
  brush.lineWidth = 3
  for (let x = -30; x <= width + 30; x += 100) {
    brush.beginPath()
    // The sine follows the bowed rim, so a plank begins about 4 pixels below it, at the sides as
    // in the middle.
    brush.moveTo(x, near + 22 - 18 * Math.sin((x / width) * Math.PI))
    brush.lineTo(x, height)
    brush.stroke()
  }
}

function folds(brush: Brush): void {
  for (let x = 20; x < width; x += 54) {
    brush.fillStyle = '#ffffff1c'
    brush.beginPath()
    brush.ellipse(x, near + 230, 13, 220, 0, 0, Math.PI * 2)
    brush.fill()
  }
}

/** One at the left, one at the right: the middle belongs to the performer. */
function put(brush: Brush, thing: ImageBitmap, index: number): void {
  const size = index === 0 ? 98 : 90
  const x = index === 0 ? 74 : width - 74 - size
  const y = 58 - size
  brush.fillStyle = '#14082855'
  brush.beginPath()
  brush.ellipse(x + size / 2, y + size - 4, size * 0.4, 9, 0, 0, Math.PI * 2)
  brush.fill()
  brush.drawImage(thing, x, y, size, size)
}
