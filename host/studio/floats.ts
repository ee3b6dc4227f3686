/*
 * Gives each float a fixed start, size, pace and phase when a room is made, and works out its
 * place and brightness afresh from the time in each frame. Nothing moves step by step, so skipped
 * frames change nothing later. A frame needs two draw calls, one for what lies behind the
 * performer and one for what lies in front. The time of the last burst is the only state that
 * changes.
 */
import { type Brush, dice } from './canvas'
import { height, width } from './sets'
import { dot, paths, put, shape, star } from './sprites'

export type FloatKind = 'spark' | 'bokeh' | 'note' | 'petal' | 'firefly' | 'ember' | 'steam'

interface Way {
  count: number
  size: [least: number, most: number]
  /** Pixels in a second; below 0 rises. */
  fall: number
  sway: number
  opacity: number
  twinkles?: boolean
  turns?: boolean
  /** Never before the performer's face. */
  behind?: boolean
  /** Where they live, as parts of the picture's height. */
  band?: [top: number, bottom: number]
}

/**
 * A band may pass the picture's edges: petals run from y -48 to 1008, so they come and go out of
 * sight.
 */
const ways: Record<FloatKind, Way> = {
  spark: { count: 16, size: [8, 22], fall: -9, sway: 10, opacity: 0.95, twinkles: true, band: [0, 0.75] },
  bokeh: { count: 12, size: [18, 74], fall: -6, sway: 18, opacity: 0.3, twinkles: true, band: [0.05, 0.85] },
  note: {
    count: 7,
    size: [24, 40],
    fall: -34,
    sway: 26,
    opacity: 0.75,
    turns: true,
    behind: true,
    band: [0.05, 0.66],
  },
  petal: { count: 12, size: [12, 24], fall: 38, sway: 40, opacity: 0.9, turns: true, band: [-0.05, 1.05] },
  firefly: { count: 14, size: [12, 24], fall: -7, sway: 46, opacity: 1, twinkles: true, band: [0.25, 0.8] },
  ember: { count: 10, size: [5, 11], fall: -70, sway: 22, opacity: 0.9, twinkles: true, band: [0.15, 0.72] },
  steam: { count: 6, size: [50, 110], fall: -30, sway: 14, opacity: 0.28, band: [0.3, 0.68] },
}

function spriteOf(kind: FloatKind, light: string): ImageBitmap {
  if (kind === 'spark') return star(light)
  if (kind === 'note') return shape(paths.note, '#ffffff')
  if (kind === 'petal') return shape(paths.petal, '#ffa9c6')
  if (kind === 'firefly') return dot('#e6ff8a', 0.18)
  if (kind === 'ember') return dot('#ffb056', 0.4)
  // Steam and bokeh end here, and so would a new kind without a line of its own.
  return dot(kind === 'steam' ? '#ffffff' : light, kind === 'steam' ? 0.1 : 0.8)
}

interface Float {
  way: Way
  sprite: ImageBitmap
  x: number
  /** Where it began, as part of its way from one end of its band to the other. */
  start: number
  size: number
  pace: number
  phase: number
}

/** What drifts through the air of one room. Follows from the time alone. */
export class Floats {
  readonly #floats: Float[]
  readonly #heart = shape(paths.heart, '#ff5c8d')
  /**
   * Long enough ago that no hearts show at time 0.
   */
  #burstAt = -10

  constructor(kinds: FloatKind[], light: string, seed: number) {
    const roll = dice(seed)
    this.#floats = kinds.flatMap(kind => {
      const way = ways[kind]
      const sprite = spriteOf(kind, light)
      const [least, most] = way.size
      // The rolls are taken in this order from one sequence, so an added roll changes the floats
      // after it. Squaring favours small sizes: a roll of 0.5 makes a spark 11.5, not 15.
      return Array.from({ length: way.count }, () => ({
        way,
        sprite,
        x: roll() * width,
        start: roll(),
        size: least + roll() ** 2 * (most - least),
        pace: 0.7 + roll() * 0.6,
        phase: roll() * 6.28,
      }))
    })
  }

  /** Those behind the performer, or those in front. */
  draw(brush: Brush, time: number, behind: boolean): void {
    for (const { way, sprite, x, start, size, pace, phase } of this.#floats) {
      if (behind !== (way.behind ?? false)) continue
      const [top, bottom] = way.band ?? [0, 1]
      const span = (bottom - top) * height
      // The remainder of a negative number is negative, so 1 is added before the second one. A
      // spark with start 0.2 and pace 1 has moved -360 of 720 pixels after 40 seconds: -0.3
      // becomes 0.7.
      const gone = (((start + (time * way.fall * pace) / span) % 1) + 1) % 1
      // Fading in the first and last sixth of the way hides the jump from one end to the other.
      const ends = Math.min(1, gone * 6, (1 - gone) * 6)
      const shine = way.twinkles ? 0.35 + 0.65 * Math.sin(time * 1.6 * pace + phase) ** 2 : 1
      brush.globalAlpha = way.opacity * ends * shine
      put(brush, sprite, {
        x: x + Math.sin(time * 0.5 * pace + phase) * way.sway,
        y: top * height + gone * span,
        size,
        turn: way.turns ? Math.sin(time * 0.9 * pace + phase) * 0.6 : 0,
      })
    }
    // The hearts belong to the front pass alone, or they would be drawn twice in a frame.
    if (!behind) this.#drawBurst(brush, time)
    brush.globalAlpha = 1
  }

  /** Hearts rise around the performer. */
  burst(time: number): void {
    this.#burstAt = time
  }

  #drawBurst(brush: Brush, time: number): void {
    const since = time - this.#burstAt
    // The ninth heart starts at 0.72 and lives 1.6 seconds, so all are gone by 2.32.
    if (since > 2.4) return
    for (let index = 0; index < 9; index++) {
      const age = (since - index * 0.09) / 1.6
      if (age <= 0 || age >= 1) continue
      const side = index % 2 ? 1 : -1
      brush.globalAlpha = Math.min(1, age * 8, (1 - age) * 3)
      put(brush, this.#heart, {
        x: width / 2 + side * (90 + index * 12 + Math.sin(age * 5 + index) * 16),
        y: 520 - age * (230 + index * 14),
        size: 24 + (index % 4) * 8,
        turn: Math.sin(age * 4 + index) * 0.4,
      })
    }
  }
}
