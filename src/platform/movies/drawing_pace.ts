import { frameLoop } from './frame_loop'

/** Whatever keeps the screen for longer, in milliseconds, is felt all over the app. */
const SLOW = 100
/**
 * When slow frames in a row have kept the screen for so long, their movie has to go: one without end, say. A gift on a slow
 * phone only leaves out moments; most are over by then.
 */
const MOST = 5000
/** A frame counts for no more: the app may have been in the background. */
const LONGEST = 1000
/** A frame may still be painted while so many others of the screen begin. */
const PAINTED = 3
/**
 * So many frames of the screen all movies rest after a slow one, in turn: a phone that is busy is slow then, too, and no rhythm
 * of its own meets both.
 */
const [REST, OTHER_REST] = [6, 13]

/** A frame of the screen in which movies were drawn. */
interface Drawing {
  /** How long it took, in milliseconds, if that was long and they are to blame; else 0. */
  slow: number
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
  drawing: { slow: 0, strokes: 0, rest: 0 } as Drawing,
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
      screen.drawing.slow = screen.passed <= PAINTED ? Math.min(frameLoop.since, LONGEST) : 0
      screen.rest = screen.drawing.slow ? screen.drawing.rest : 0
    }
    screen.mayDraw = screen.passed > screen.rest
    return screen.mayDraw
  }

  /** Before the movie draws. Fails when its frames take too long, and no larger movie is drawn with it. */
  begin(): void {
    const { slow, strokes, rest } = this.#drawing
    this.#slow = slow ? this.#slow + slow : 0
    if (this.#slow >= MOST) {
      if (this.strokes >= strokes) throw new Error('Its frames take too long')
      // The larger one goes first, and was perhaps alone to blame.
      this.#slow = 0
    }
    if (screen.passed > 0) {
      // After a slow one it first shows how long this one takes.
      screen.rest = screen.drawing.slow ? PAINTED : 0
      screen.passed = 0
      screen.drawing = { slow: 0, strokes: 0, rest: 0 }
    }
    this.#drawing = screen.drawing
    this.#drawing.strokes = Math.max(this.#drawing.strokes, this.strokes)
    this.#drawing.rest = rest === REST ? OTHER_REST : REST
  }
}
