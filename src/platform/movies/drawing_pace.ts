import { frameLoop } from './frame_loop'

/** Whatever keeps the screen for longer, in milliseconds, is felt all over the app. */
const SLOW = 100
/** So many slow frames in a row are a movie's own fault. */
const MOST = 5
/** A frame may still be painted while so many others of the screen begin. */
const PAINTED = 3
/**
 * So many frames of the screen all movies rest after a slow one, in turn: a phone that is busy is slow then, too, and no rhythm
 * of its own meets both.
 */
const [REST, OTHER_REST] = [6, 13]

/** A frame of the screen in which movies were drawn. */
interface Drawing {
  /** It took long, and they are to blame. */
  isSlow: boolean
  /** Of the movie with the most of them, see `checkStrokes`. */
  strokes: number
  /** How many frames all movies then rest. */
  rest: number
}

/** What all movies share: where they take too long together, they are drawn in the same frames. */
const screen = {
  at: 0,
  mayDraw: true,
  /** Frames since `drawing`. */
  passed: 0,
  rest: 0,
  drawing: { isSlow: false, strokes: 0, rest: 0 } as Drawing,
}

/** Tells a movie that a phone cannot paint in time, alone or with others, from a phone that is busy with something else. */
export class DrawingPace {
  #drawing = screen.drawing
  #slow = 0

  constructor(private readonly strokes: number) {}

  /** For each frame of the screen: whether movies may draw now. */
  step(now: number): boolean {
    if (now === screen.at) return screen.mayDraw
    screen.at = now
    screen.passed++
    if (frameLoop.since > SLOW) {
      screen.drawing.isSlow = screen.passed <= PAINTED
      screen.rest = screen.drawing.isSlow ? screen.drawing.rest : 0
    }
    screen.mayDraw = screen.passed > screen.rest
    return screen.mayDraw
  }

  /** Before the movie draws. Fails when its frames take too long, and no larger movie is drawn with it. */
  begin(): void {
    const { isSlow, strokes } = this.#drawing
    this.#slow = isSlow ? this.#slow + 1 : 0
    if (this.#slow >= MOST) {
      if (this.strokes >= strokes) throw new Error('Its frames take too long')
      // The larger one goes first, and was perhaps alone to blame.
      this.#slow = 0
    }
    if (screen.passed > 0) {
      // After a slow one it first shows how long this one takes.
      screen.rest = screen.drawing.isSlow ? PAINTED : 0
      screen.passed = 0
      screen.drawing = { isSlow: false, strokes: 0, rest: 0 }
    }
    this.#drawing = screen.drawing
    this.#drawing.strokes = Math.max(this.#drawing.strokes, this.strokes)
    this.#drawing.rest = this.#slow % 2 ? OTHER_REST : REST
  }
}
