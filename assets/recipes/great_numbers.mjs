// So many of one gift at once: its pictures gather round the number, and fly apart again.
import { rimmed } from '../kit/parts.mjs'
import { emoji, radial, rect, sparkle, svg } from '../kit/svg.mjs'
import { through, writeSvga } from '../kit/svga.mjs'
import { drawPieces, track } from './animations.mjs'

const [WIDTH, HEIGHT] = [375, 440]
const middle = { x: WIDTH / 2, y: HEIGHT / 2 }
const frames = 84

const ring = turn => [Math.cos(turn) * 146, Math.sin(turn) * 146]
const heart = turn => {
  const y = 13 * Math.cos(turn) - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn)
  return [16 * Math.sin(turn) ** 3 * 10, -(y + 2) * 10.6]
}
/** Two rings that hold each other. */
const bond = turn => [Math.sin(turn) * 160, Math.sin(turn * 2) * 104]

/** What people say by it, and the figure that the gifts make. */
const numbers = {
  188: {
    words: '要抱抱',
    shape: ring,
    colors: ['#FFF6C9', '#FFA51F'],
    rim: '#D9341F',
    gifts: 18,
    turns: true,
  },
  520: { words: '我爱你', shape: heart, colors: ['#FFFFFF', '#FFB0D0'], rim: '#E0245E', gifts: 20 },
  1314: {
    words: '一生一世',
    shape: bond,
    colors: ['#FFFFFF', '#E3C4FF'],
    rim: '#7A2BE0',
    gifts: 22,
    turns: true,
  },
}

/** Two pixels a point instead of three: the whole is large, and drawn anew for every frame. */
const smaller = layer => ({
  ...layer,
  frames: layer.frames.map(({ x, y, scale = 1, ...rest }) => ({
    ...rest,
    x: (x * 2) / 3,
    y: (y * 2) / 3,
    scale: (scale * 2) / 3,
  })),
})

const piece = (w, h, body, defs = '') => ({ w, h, body: svg(w, h, `<defs>${defs}</defs>${body}`) })

async function draw({ browser }, number) {
  const { words, shape, colors, rim, gifts, turns } = numbers[number]
  const size = number.length > 3 ? 88 : 104
  const night = radial(0.5, 0.5, 0.5, [0, '#1A0640', 0.62], [0.6, '#1A0640', 0.42], [1, '#1A0640', 0])
  const style = { from: colors[0], to: colors[1], rim, width: 11, face: 'digits' }
  const pieces = await drawPieces(browser, {
    night: piece(100, 100, rect(0, 0, 100, 100, 0, { fill: night.fill }), night.def),
    gift: piece(50, 50, emoji('wrapped-gift', { size: 50 })),
    spark: piece(20, 20, sparkle(10, 10, 10, { fill: '#FFF3B8' })),
    words: piece(180, 40, rimmed(90, 31, 31, words, { ...style, width: 5, face: 'title' })),
    ...Object.fromEntries(
      [...new Set(number)].map(digit => [
        digit,
        piece(80, 110, rimmed(40, 55 + size * 0.36, size, digit, style)),
      ]),
    ),
  })
  const out = t =>
    through(
      [
        [0.82, 0],
        [1, 1],
      ],
      t,
    )
  const seen = t =>
    through(
      [
        [0, 0],
        [0.08, 1],
        [0.88, 1],
        [0.99, 0],
      ],
      t,
    )
  const beat = t =>
    1 +
    0.05 *
      Math.max(0, Math.sin(t * 42)) *
      through(
        [
          [0.3, 0],
          [0.36, 1],
        ],
        t,
      )
  const layers = [
    track(pieces.night, frames, t => ({ ...middle, alpha: seen(t), scale: 4.4 })),
    ...Array.from({ length: gifts }, (_, i) => ({
      ...track(pieces.gift, frames, t => {
        const late = (i / gifts) * 0.12
        const near = through(
          [
            [late, 0],
            [0.2 + late, 1],
          ],
          t,
        )
        const [x, y] = shape((i / gifts) * 2 * Math.PI + (turns ? t * 1.5 : 0))
        const away = (1 - near) * 2.2 + out(t) * 1.4
        return {
          x: middle.x + x * (1 + away) * beat(t),
          y: middle.y + y * (1 + away) * beat(t),
          scale: through(
            [
              [late, 0.4],
              [0.2 + late, 1.15],
              [0.27 + late, 1],
            ],
            t,
          ),
          alpha: Math.min(near * 2, 1 - out(t)),
          turn: 8 * Math.sin(t * 30 + i) + (1 - near) * 200,
        }
      }),
      key: 'gift1',
    })),
    ...[...number].map((digit, i) =>
      track(pieces[digit], frames, t => {
        const at = 0.14 + i * 0.055
        const step = size * 0.56
        return {
          x: middle.x + (i - (number.length - 1) / 2) * step,
          y:
            middle.y -
            12 -
            16 *
              Math.max(0, Math.sin(t * 14 - i * 0.7)) *
              through(
                [
                  [0.4, 0],
                  [0.5, 1],
                  [0.8, 0],
                ],
                t,
              ),
          scale:
            through(
              [
                [at, 0],
                [at + 0.07, 1.3],
                [at + 0.12, 0.94],
                [at + 0.16, 1],
              ],
              t,
            ) *
            (1 + out(t) * 0.8),
          alpha: through(
            [
              [at, 0],
              [at + 0.03, 1],
              [0.86, 1],
              [0.97, 0],
            ],
            t,
          ),
        }
      }),
    ),
    track(pieces.words, frames, t => ({
      x: middle.x,
      y: middle.y + 54,
      scale: through(
        [
          [0.36, 0.4],
          [0.43, 1.12],
          [0.48, 1],
        ],
        t,
      ),
      alpha: through(
        [
          [0.36, 0],
          [0.4, 1],
          [0.86, 1],
          [0.95, 0],
        ],
        t,
      ),
    })),
    ...Array.from({ length: 7 }, (_, i) =>
      track(pieces.spark, frames, t => {
        const shine = Math.max(0, Math.sin(t * 17 + i * 2.1))
        return {
          x: middle.x + Math.cos(i * 2.4) * (70 + i * 15),
          y: middle.y + Math.sin(i * 2.4) * (60 + i * 13),
          scale: shine * 1.2,
          alpha: shine * seen(t),
        }
      }),
    ),
  ]
  return writeSvga({ width: WIDTH * 2, height: HEIGHT * 2, fps: 20, layers: layers.map(smaller) })
}

export const files = Object.fromEntries(
  Object.keys(numbers).map(number => [`assets/svga/${number}.svga`, context => draw(context, number)]),
)
