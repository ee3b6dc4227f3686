/*
 * Plays a fixed list of shells over a darkened night. The directions of the sparks are worked out
 * once, for a ball and for a heart, and shared by the shells; draw then passes each shell with its
 * own light to drawShell. That picks the climb, the open burst or nothing from the time since the
 * shell opened, so frames keep no state between them.
 */
import { type Brush, dice } from '../canvas'
import { dot, put } from '../sprites'
import { cover, drawNight, type MakeFilm, through } from './film'
import { near } from './space'

/**
 * The time at is when the shell opens; its climb begins 0.9 seconds earlier.
 */
interface Shell {
  at: number
  x: number
  y: number
  z: number
  colour: string
  heart?: boolean
}

const shells: Shell[] = [
  { at: 1.1, x: -130, y: 330, z: 200, colour: '#ff7ab8' },
  { at: 1.7, x: 150, y: 250, z: 400, colour: '#7fc4ff' },
  { at: 2.4, x: -30, y: 420, z: -100, colour: '#ffd35c' },
  { at: 3.2, x: 160, y: 480, z: 100, colour: '#9dffb8' },
  { at: 3.6, x: -170, y: 240, z: 300, colour: '#c9a6ff' },
  { at: 4.5, x: 0, y: 400, z: -250, colour: '#ff4f7f', heart: true },
  { at: 5.6, x: -150, y: 520, z: 200, colour: '#ffd35c' },
  { at: 5.8, x: 150, y: 300, z: 200, colour: '#ff9a5c' },
  { at: 6.2, x: 0, y: 360, z: -200, colour: '#fff0c0' },
]

const sparks = 110
/** The way up takes this long. */
const climb = 0.9
/**
 * The last shell opens at 6.2 and so is gone at 8.4, within the film's 8.6 seconds.
 */
const life = 2.2

/** Where each spark flies to, on a ball or on the line of a heart. */
function directions(heart: boolean): [x: number, y: number, z: number][] {
  const roll = dice(heart ? 3 : 4)
  return Array.from({ length: sparks }, (_, spark) => {
    const turn = (spark / sparks) * Math.PI * 2
    if (heart) {
      // The curve counts upwards and the canvas downwards, hence the minus below. At turn 0 this
      // is 13 - 5 - 2 - 1 = 5, the notch, which lands at -0.36, above the middle; half way round
      // it is -17, the tip, at 1.21 below.
      const y = 13 * Math.cos(turn) - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn)
      return [Math.sin(turn) ** 3 * 1.15, -y / 14, (roll() - 0.5) * 0.3]
    }
    // Goes from 0.991 down to -0.991 in even steps. The half keeps it off the poles, so the root
    // below never gets a negative number.
    const height = 1 - (2 * (spark + 0.5)) / sparks
    const round = Math.sqrt(1 - height * height)
    // Steps of about 137.5 degrees spread the sparks evenly over the ball, without visible rows.
    const angle = spark * 2.39996
    const reach = 0.9 + roll() * 0.2
    return [Math.cos(angle) * round * reach, height * reach, Math.sin(angle) * round * reach]
  })
}

/** Balls of light open in the night, some near and some far. */
export const fireworks: MakeFilm = async () => {
  const night = drawNight('#0a0524')
  const white = dot('#ffffff', 0.25)
  const lights = shells.map(({ colour }) => dot(colour, 0.25))
  const [ball, heart] = [directions(false), directions(true)]

  function drawShell(brush: Brush, time: number, shell: Shell, light: ImageBitmap): void {
    const since = time - shell.at
    const scale = near(shell.z)
    if (since < 0) {
      // Its spark climbs, with a tail.
      const up = 1 + since / climb
      if (up <= 0) return
      for (let tail = 0; tail < 7; tail++) {
        // Starts at 1200, below the lower edge, and slows towards the shell's place. Each step of
        // the tail lags by 0.022 of the climb.
        const y = 1200 + (shell.y - 1200) * (1 - (1 - up + tail * 0.022) ** 2)
        brush.globalAlpha = 1 - tail / 7
        put(brush, white, { x: shell.x + 4 * Math.sin(tail + time * 30), y, size: 20 - tail * 2 })
      }
      return
    }
    if (since > life) return
    brush.globalAlpha = Math.max(0, 1 - since * 4)
    put(brush, light, { x: shell.x, y: shell.y, size: 900 * scale })
    const reach = (shell.heart ? 145 : 235) * scale
    const turn = time * 0.5
    // Each spark with where it was a moment ago.
    for (const [old, strength] of [
      [0.1, 0.25],
      [0.05, 0.5],
      [0, 1],
    ] as const) {
      // Held at 0, so that in the first tenth of a second the older copies wait in the middle.
      const age = Math.max(0, since - old) / life
      const flown = reach * (1 - (1 - age) ** 4)
      for (const [spark, [x, y, z]] of (shell.heart ? heart : ball).entries()) {
        // The ball turns about its upright axis by half a radian a second. A heart must keep
        // facing the viewer to be recognised.
        const side = shell.heart ? x : x * Math.cos(turn) + z * Math.sin(turn)
        const depth = shell.heart ? z : z * Math.cos(turn) - x * Math.sin(turn)
        // Sparks flicker once 55% of their life is over, about 1.2 seconds after opening.
        const glitter = age > 0.55 ? 0.5 + 0.5 * Math.sin(time * 31 + spark * 7) : 1
        brush.globalAlpha = strength * glitter * Math.min(1, (1 - age) * 2.4)
        put(brush, light, {
          x: shell.x + side * flown,
          y: shell.y + y * flown + 110 * age * age,
          size: 25 * scale * (1 - depth * 0.35) * (1.1 - age * 0.5),
        })
      }
    }
  }

  return {
    length: 8.6,
    draw(brush, time) {
      cover(brush, night, through(time, [0, 0], [0.7, 1], [7.8, 1], [8.6, 0]))
      brush.globalCompositeOperation = 'lighter'
      for (const [number, shell] of shells.entries())
        drawShell(brush, time, shell, lights[number] as ImageBitmap)
      // drawShell leaves its last opacity behind, so it is set back here, along with the blending.
      brush.globalAlpha = 1
      brush.globalCompositeOperation = 'source-over'
    },
  }
}
