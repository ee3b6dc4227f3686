import { FingerTrail } from '../controls/finger_trail'

interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

/** How content lies in its frame: enlarged, and its middle moved away from the frame's by so many pixels. */
export interface Placing extends Point {
  scale: number
}

interface ZoomOptions {
  /** The largest scale; the smallest is 1. */
  max: number
  /** The content at scale 1, and the frame that it is to fill as far as it can. */
  measure: (area: HTMLElement) => { content: Size; frame: Size }
  /** Leaves a finger that it cannot follow to whatever lies around it, such as a pager. */
  sharesFinger?: boolean
}

const HOME: Placing = { scale: 1, x: 0, y: 0 }
/** Pixels that a finger moves before it is a drag. */
const SLOP = 8
/** How far a finger can go on with content that has reached its edge. */
const RESISTANCE = 0.4
/** A picture that so little of is left to see has reached its edge. */
const NEAR = 10
const DOUBLE_TAP = 300
/** How far content that was let go still moves, in milliseconds of its speed. */
const GLIDE = 150

/** The size at which a shape just fits into a frame. */
export function containedSize(shape: Size, frame: Size): Size {
  return scaled(shape, Math.min(frame.width / shape.width, frame.height / shape.height))
}

/** The size at which a shape just fills a frame. */
export function coveringSize(shape: Size, frame: Size): Size {
  return scaled(shape, Math.max(frame.width / shape.width, frame.height / shape.height))
}

const scaled = ({ width, height }: Size, factor: number): Size => ({
  width: width * factor,
  height: height * factor,
})

/** Enlarges around a point of the frame, which stays where it is. */
export function zoomedAt(from: Placing, scale: number, at: Point): Placing {
  const factor = scale / from.scale
  return { scale, x: at.x + (from.x - at.x) * factor, y: at.y + (from.y - at.y) * factor }
}

/** Lets two fingers, a wheel or a double tap enlarge a picture, and one finger move it. */
export class Zoom {
  #placing = HOME
  #area: HTMLElement | null = null
  #fingers = new Map<number, Point>()
  #claimed = false
  #start: Point = HOME
  #trail: FingerTrail | null = null
  #tap = { x: 0, y: 0, at: -DOUBLE_TAP }

  constructor(readonly options: ZoomOptions) {}

  /** Where the content comes to rest. */
  get placing(): Placing {
    return this.#placing
  }

  /** A `ref` for the element that takes the touches; its first child is what moves. */
  readonly attach = (area: HTMLElement | null): (() => void) | undefined => {
    this.#area = area
    if (!area) return
    const ends = new AbortController()
    const { signal } = ends
    area.addEventListener('pointerdown', this.#down, { signal })
    area.addEventListener('pointermove', this.#move, { signal })
    area.addEventListener('pointerup', this.#up, { signal })
    area.addEventListener('pointercancel', this.#up, { signal })
    area.addEventListener('wheel', this.#wheel, { signal, passive: false })
    // A browser sees a fling of its own otherwise, and takes the next tap for the wish to stop that.
    area.addEventListener('touchmove', event => this.#claimed && event.preventDefault(), {
      signal,
      passive: false,
    })
    return () => ends.abort()
  }

  /** Moves to the nearest place where the frame is filled; what lies `at` a point stays there as far as it can. */
  settle(aim = this.#placing, at: Point = HOME): void {
    const scale = Math.max(1, Math.min(aim.scale, this.options.max))
    const { x, y } = zoomedAt(aim, scale, at)
    const room = this.#room(scale)
    const held = (value: number, most: number) => Math.max(-most, Math.min(value, most))
    this.#place(
      { scale, x: held(x, room.x), y: held(y, room.y) },
      'transform 300ms cubic-bezier(0.2, 0.8, 0.2, 1)',
    )
  }

  #place(placing: Placing, transition = 'none'): void {
    this.#placing = placing
    const view = this.#area?.firstElementChild as HTMLElement | null | undefined
    if (!view) return
    view.style.transition = transition
    view.style.transform = `translate(${placing.x}px, ${placing.y}px) scale(${placing.scale})`
  }

  /** How far the content's middle can go from the frame's. */
  #room(scale: number): Point {
    if (!this.#area) return HOME
    const { content, frame } = this.options.measure(this.#area)
    const over = (size: number, limit: number) => Math.max(0, (size * scale - limit) / 2)
    return { x: over(content.width, frame.width), y: over(content.height, frame.height) }
  }

  /** From the middle of the frame. */
  #pointOf(event: MouseEvent): Point {
    const box = this.#area?.getBoundingClientRect()
    if (!box) return HOME
    return { x: event.clientX - box.left - box.width / 2, y: event.clientY - box.top - box.height / 2 }
  }

  /** The middle of the fingers, and how far they are apart. */
  get #grip(): Point & { spread: number } {
    const [first = HOME, second = first] = this.#fingers.values()
    return {
      x: (first.x + second.x) / 2,
      y: (first.y + second.y) / 2,
      spread: Math.hypot(first.x - second.x, first.y - second.y),
    }
  }

  readonly #down = (event: PointerEvent): void => {
    if (event.button !== 0) return
    if (event.isPrimary) {
      // Fingers that another view took over never told that they left.
      this.#fingers.clear()
      this.#claimed = false
      this.#start = this.#pointOf(event)
      this.#trail = new FingerTrail(event)
      this.#catch()
    }
    if (this.#fingers.size === 2) return
    this.#fingers.set(event.pointerId, this.#pointOf(event))
    if (this.#fingers.size === 2) this.#claimed = true
  }

  /** Content that still glides stays where the finger meets it. */
  #catch(): void {
    const view = this.#area?.firstElementChild
    if (!view?.getAnimations().length) return
    const { a, e, f } = new DOMMatrix(getComputedStyle(view).transform)
    this.#place({ scale: a, x: e, y: f })
  }

  readonly #move = (event: PointerEvent): void => {
    if (!this.#fingers.has(event.pointerId)) return
    const point = this.#pointOf(event)
    if (!this.#claimed && !this.#claim(event, point)) return
    // Whoever lies around it must not move as well.
    event.stopPropagation()
    const before = this.#grip
    this.#fingers.set(event.pointerId, point)
    const grip = this.#grip
    const [dx, dy] = [grip.x - before.x, grip.y - before.y]
    const wished =
      before.spread > 0 ? (this.#placing.scale * grip.spread) / before.spread : this.#placing.scale
    const scale = Math.max(0.7, Math.min(wished, this.options.max * 1.3))
    const { x, y } = zoomedAt(this.#placing, scale, before)
    const room = this.#room(scale)
    const step = (place: number, by: number, most: number) =>
      place + (Math.abs(place + by) > most ? by * RESISTANCE : by)
    this.#place({ scale, x: step(x, dx, room.x), y: step(y, dy, room.y) })
    if (this.#fingers.size === 1) this.#trail?.add(event)
  }

  #claim(event: PointerEvent, point: Point): boolean {
    const [dx, dy] = [point.x - this.#start.x, point.y - this.#start.y]
    if (Math.hypot(dx, dy) < SLOP) return false
    if (this.options.sharesFinger && !this.#canFollow(dx, dy)) {
      this.#fingers.clear()
      return false
    }
    this.#claimed = true
    this.#fingers.set(event.pointerId, point)
    this.#area?.setPointerCapture(event.pointerId)
    return true
  }

  /** An enlarged picture keeps every finger but one that pulls it over its left or right edge. */
  #canFollow(dx: number, dy: number): boolean {
    const { scale, x } = this.#placing
    if (scale === 1 || Math.abs(dx) <= Math.abs(dy)) return scale > 1
    const room = this.#room(scale).x
    return dx > 0 ? x < room - NEAR : x > NEAR - room
  }

  readonly #up = (event: PointerEvent): void => {
    if (!this.#fingers.has(event.pointerId)) return
    const grip = this.#grip
    this.#fingers.delete(event.pointerId)
    if (!this.#claimed) {
      if (event.type === 'pointerup') this.#tapped(event)
    } else if (this.#fingers.size === 0) {
      const { placing } = this
      const speed = this.#trail?.speedAt(event.timeStamp) ?? HOME
      this.settle({ ...placing, x: placing.x + speed.x * GLIDE, y: placing.y + speed.y * GLIDE }, grip)
    }
  }

  #tapped(event: PointerEvent): void {
    const point = this.#pointOf(event)
    const isSecond =
      event.timeStamp - this.#tap.at < DOUBLE_TAP &&
      Math.hypot(point.x - this.#tap.x, point.y - this.#tap.y) < 30
    this.#tap = { ...point, at: isSecond ? -DOUBLE_TAP : event.timeStamp }
    if (isSecond) this.settle(this.#placing.scale > 1 ? HOME : zoomedAt(this.#placing, 2, point))
  }

  readonly #wheel = (event: WheelEvent): void => {
    if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return
    event.preventDefault()
    const scale = this.#placing.scale * Math.exp(-event.deltaY / 300)
    this.settle(zoomedAt(this.#placing, Math.max(1, Math.min(scale, this.options.max)), this.#pointOf(event)))
  }
}
