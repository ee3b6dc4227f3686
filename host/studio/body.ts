import { across, type Brush, clear, down, drawn } from './canvas'
import { deskTop } from './desk'
import type { Eyes, PoseFile } from './pictures'
import { width } from './sets'

/** Where the point between the eyes rests. */
const gaze = { x: width / 2, y: 372 }
/** Eyes apart by this part of a pose's side make it this large; other poses come near to the same head. */
const usual = { apart: 0.152, size: 478 }
/** Faces that the recipe could not read look about like this. */
const guessed = { x: 0.5, y: 0.36, apart: 0.155 }

export interface Pose {
  picture: ImageBitmap
  size: number
  left: number
  top: number
  eyes: Eyes | null
  /** As parts of the picture's side. */
  mouth: number
  chin: number
}

/** What the body does at one moment; lengths in pixels. */
export interface Bend {
  /** The top leans to the side. */
  lean: number
  /** The head leans further. */
  tilt: number
  breath: number
  nod: number
  jaw: number
}

/** Draws a person's picture at its size, in the room's light. */
export function makePose(picture: ImageBitmap, file: PoseFile, light: string): Pose {
  const { eyes } = file
  const face = eyes ? faceOf(eyes) : guessed
  const size = Math.round(usual.size * (usual.apart / face.apart) ** 0.5)
  // A pose whose arm reaches far to one side is placed between its face's middle and its own.
  const middle = face.x + (0.5 - face.x) * 0.35
  return {
    picture: drawn(size, size, brush => {
      // The drawings have hard edges.
      brush.filter = 'blur(0.7px)'
      brush.drawImage(picture, 0, 0, size, size)
      brush.filter = 'none'
      lightUp(brush, size, light)
    }),
    size,
    left: gaze.x - middle * size,
    // The desk hides the end of every drawing.
    top: Math.max(gaze.y - face.y * size, deskTop + 14 - 0.9 * size),
    eyes,
    mouth: face.y + face.apart * 0.62,
    chin: face.y + face.apart * 1.3,
  }
}

function faceOf({ left, right }: Eyes): typeof guessed {
  const [x, y] = middleOf(left)
  const [otherX, otherY] = middleOf(right)
  return { x: (x + otherX) / 2, y: (y + otherY) / 2, apart: otherX - x }
}

const middleOf = ([x, y, w, h]: Eyes['left']): [number, number] => [x + w / 2, y + h / 2]

/** The room's light falls on one side of the body, and shade on the other and below. */
function lightUp(brush: Brush, size: number, light: string): void {
  brush.globalCompositeOperation = 'source-atop'
  brush.fillStyle = across(brush, 0, size, [0, clear(light, 0.42)], [0.3, clear(light, 0)])
  brush.fillRect(0, 0, size, size)
  brush.fillStyle = across(brush, 0, size, [0.65, '#1a0a3000'], [1, '#1a0a3050'])
  brush.fillRect(0, 0, size, size)
  brush.fillStyle = down(brush, 0, size, [0.6, '#1a0a3000'], [0.92, '#1a0a3066'])
  brush.fillRect(0, 0, size, size)
}

const smooth = (value: number) => {
  const bounded = Math.max(0, Math.min(1, value))
  return bounded * bounded * (3 - 2 * bounded)
}

/** How far a row is moved: the feet stay, what lies above moves more. */
function shift({ mouth, chin }: Pose, bend: Bend, row: number): { x: number; y: number } {
  const body = smooth((0.92 - row) / 0.6)
  const head = smooth((chin + 0.06 - row) / 0.14)
  const opened = smooth((row - mouth) / 0.035) * smooth((chin + 0.09 - row) / 0.1)
  return {
    x: bend.lean * body + bend.tilt * head * (1 + (chin - row) * 2),
    y: -bend.breath * body + bend.nod * head + bend.jaw * opened,
  }
}

const strip = 10

/** The bent body, before it comes into the picture: one for all, since each is drawn at once. */
const body = new OffscreenCanvas(width, deskTop + 30).getContext('2d') as Brush

/** Row by row, each a little aside of the next: one drawing bends like a body. */
export function drawBent(brush: Brush, pose: Pose, bend: Bend): void {
  const { picture, size, left, top } = pose
  body.clearRect(0, 0, body.canvas.width, body.canvas.height)
  // Where two rows share a line of pixels, their parts of it add up to the whole.
  body.globalCompositeOperation = 'lighter'
  let from = shift(pose, bend, 0)
  for (let row = 0; row < size; row += strip) {
    const share = Math.min(strip, size - row)
    const to = shift(pose, bend, (row + share) / size)
    const x = left + (from.x + to.x) / 2
    body.drawImage(picture, 0, row, size, share, x, top + row + from.y, size, share + to.y - from.y)
    from = to
  }
  brush.drawImage(body.canvas, 0, 0)
}

export function blink(brush: Brush, pose: Pose, bend: Bend, closed: number): void {
  const { eyes, size, left, top } = pose
  if (!eyes || closed < 0.15) return
  for (const [x, y, w, h] of [eyes.left, eyes.right]) {
    const moved = shift(pose, bend, y + h / 2)
    const middle = left + (x + w / 2) * size + moved.x
    const upper = top + (y - h * 0.12) * size + moved.y
    const wide = w * size * 0.56
    const high = h * size * 1.3 * closed
    brush.fillStyle = eyes.lid
    brush.beginPath()
    brush.ellipse(middle, upper, wide, high, 0, 0, Math.PI)
    brush.ellipse(middle, upper, wide, h * size * 0.3, 0, Math.PI, Math.PI * 2)
    brush.fill()
    brush.strokeStyle = '#3a1f2a'
    brush.lineWidth = 3
    brush.beginPath()
    brush.ellipse(middle, upper, wide, high, 0, 0.25, Math.PI - 0.25)
    brush.stroke()
  }
}
