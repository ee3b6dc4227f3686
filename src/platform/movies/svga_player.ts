import { logBrokenFile } from '../asset'
import { DrawingPace } from './drawing_pace'
import { frameLoop } from './frame_loop'
import { framesOf } from './svga_frames'
import { openMovie } from './svga_movie'
import { type Slot, SvgaPainter } from './svga_painter'
import type { OpenMovie } from './svga_pictures'

interface SvgaLoadOptions {
  /** How long one run takes, in milliseconds; without it, as the movie says. */
  duration?: number
  /** Whose bytes they are, for the log. */
  name?: string
}

/**
 * Plays one movie at a time, in the `SvgaView` that it is given to. Time runs on when the view is out of sight or
 * not there yet, so an end always comes; only a loop, which has none, rests there.
 */
export class SvgaPlayer {
  #open: OpenMovie | null = null
  /** What this player alone shows in the movie's named slots. */
  readonly #slots = new Map<string, Slot>()
  #duration = 0
  /** For the log. */
  #name = ''
  #load = 0
  #canvas: HTMLCanvasElement | null = null
  #painter: SvgaPainter | null = null
  #frame = 0
  #onScreen = true
  #halt: ((ended: boolean) => void) | null = null
  /** Draws on, or rests while nobody sees it. */
  #goOn = () => {}

  get loaded(): boolean {
    return this.#open !== null
  }

  /**
   * Loads a movie of the app ("/assets/svga/….svga"), of an address or of a file's bytes, in place of the one before.
   * False when it is missing or broken, or when another load or `clear` came between.
   */
  async load(
    source: string | Blob,
    { duration, name = 'an SVGA file' }: SvgaLoadOptions = {},
  ): Promise<boolean> {
    this.clear()
    const load = this.#load
    this.#name = typeof source === 'string' ? source : name
    try {
      const open = await openMovie(source)
      if (load !== this.#load) {
        open.release()
        return false
      }
      this.#open = open
      this.#duration = duration ?? (open.movie.frames / open.movie.fps) * 1000
      this.#show(0)
      return this.loaded
    } catch (error) {
      if (load === this.#load) logBrokenFile(this.#name, error)
      return false
    }
  }

  /** How far it is from the left of a named slot to the right edge of the movie, halfway through; 0 without the slot. */
  roomAt(name: string): number {
    const { width = 0, sprites = [] } = this.#open?.movie ?? {}
    const slot = sprites.find(({ key }) => key === name)
    const places = slot ? [...framesOf(slot)] : []
    const [, place] = places[places.length >> 1] ?? []
    return place ? (width - place.matrix[4]) / place.matrix[0] : 0
  }

  /** Draws a picture in a named slot, in place of the movie's own. */
  fillSlot(name: string, slot: Slot): void {
    this.#slots.set(name, slot)
  }

  /** Plays once from the start and stays at the last frame. True when it came to its end. */
  playOnce(): Promise<boolean> {
    return this.#run(1)
  }

  /** Plays from the start, again and again. */
  loop(): void {
    void this.#run(Number.POSITIVE_INFINITY)
  }

  /** Stops where it is. */
  stop(): void {
    this.#halt?.(false)
  }

  /** Stops, empties the picture and lets go of the movie. */
  clear(): void {
    this.stop()
    this.#load++
    this.#open?.release()
    this.#open = null
    this.#slots.clear()
    this.#painter = null
    this.#frame = 0
    if (this.#canvas) this.#canvas.width = 0
  }

  /** For `SvgaView`. */
  attach(canvas: HTMLCanvasElement | null): void {
    this.#canvas = canvas
    this.#painter = null
    this.#show(this.#frame)
  }

  /** For `SvgaView`: what nobody sees is not drawn. */
  show(onScreen: boolean): void {
    this.#onScreen = onScreen
    this.#goOn()
    if (onScreen) this.#show(this.#frame)
  }

  #run(times: number): Promise<boolean> {
    this.stop()
    const movie = this.#open?.movie
    if (!movie) return Promise.resolve(false)
    return new Promise(done => {
      let start: number | null = null
      let leaveLoop = () => {}
      const pace = new DrawingPace(movie.strokes)
      const draw = (now: number) => {
        start ??= now
        const mayDraw = pace.step(now)
        const runs = (now - start) / this.#duration
        const frame = Math.floor((runs % 1) * movie.frames)
        if (runs >= times) this.#halt?.(true)
        else if (mayDraw) this.#show(frame, pace)
      }
      this.#goOn = () => {
        leaveLoop()
        if (this.#onScreen || times < Number.POSITIVE_INFINITY) leaveLoop = frameLoop.run(draw)
      }
      this.#goOn()
      this.#halt = ended => {
        this.#halt = null
        this.#goOn = () => {}
        leaveLoop()
        if (ended) this.#show(movie.frames - 1)
        done(ended)
      }
      this.#show(0)
    })
  }

  /** A movie with anything that cannot be drawn, or not in time, ends there. */
  #show(due: number, pace?: DrawingPace): void {
    if (!this.#open) return
    try {
      const frame = this.#open.reach(due)
      // Movies have fewer frames than the screen.
      if (pace && frame === this.#frame) return
      this.#frame = frame
      if (!this.#onScreen || !this.#canvas) return
      pace?.begin()
      this.#painter ??= new SvgaPainter(this.#canvas, this.#open.movie, this.#slots)
      this.#painter.draw(frame)
    } catch (error) {
      logBrokenFile(this.#name, error)
      this.clear()
    }
  }
}
