// How nobles come into a room: a ribbon with their portrait and name, and for the highest something that carries them.
import { circle, emoji, linear, path, radial, sparkle, svg, text } from '../kit/svg.mjs'
import { roundClip, through, writeSvga } from '../kit/svga.mjs'
import { drawPieces, track } from './animations.mjs'

// A movie is as wide as the screen: 750 by 200 of its own units, three of which are a point of these drawings.
const [W, H] = [250, 200 / 3]
/** A ribbon's movie has fewer units, so that its names can be read on small phones. */
const [RIBBON_W, RIBBON_H] = [200, 160 / 3]
const FPS = 24

const ramp = (t, ...points) => through(points, t)

function ribbon(colors) {
  const ground = linear(0, [0, colors[0], 0.95], [0.55, colors[1], 0.85], [1, colors[2], 0])
  const rim = linear(0, [0, '#FFF3C4', 1], [0.6, '#FFE9A3', 0.6], [1, '#FFE9A3', 0])
  return {
    w: 188,
    h: 30,
    body: svg(
      188,
      30,
      `<defs>${ground.def}${rim.def}</defs>${path('M14 5H172L184 15L172 25H14A10 10 0 0 1 14 5Z', { fill: ground.fill, stroke: rim.fill, 'stroke-width': 0.9 })}${sparkle(130, 9, 2.4, { fill: '#fff', opacity: 0.7 })}${sparkle(158, 20, 1.9, { fill: '#fff', opacity: 0.6 })}`,
    ),
  }
}

/** Round the portrait; the crest lies above it. */
function ring(crest) {
  const gold = linear(60, '#FFF6D0', '#E2A93B', '#FFE9A3')
  return {
    w: 36,
    h: 36,
    body: svg(
      36,
      36,
      `<defs>${gold.def}</defs>${circle(18, 20, 11.2, { stroke: gold.fill, 'stroke-width': 2.2 })}${emoji(crest, { x: 11.5, y: 0, size: 13 })}`,
    ),
  }
}

const shine = () => {
  const light = linear(0, [0, '#fff', 0], [0.5, '#fff', 0.75], [1, '#fff', 0])
  return {
    w: 26,
    h: 20,
    body: svg(26, 20, `<defs>${light.def}</defs>${path('M8 0H26L18 20H0Z', { fill: light.fill })}`),
  }
}

const empty = (w, h) => ({ w, h, body: svg(w, h, '') })
const star = { w: 8, h: 8, body: svg(8, 8, sparkle(4, 4, 4, { fill: '#FFE9A3' })) }

/** Clients put the portrait into the slot "avatar", 60 units wide, and name and badges into "content", 440 by 50. */
async function arrival({ browser }, colors, crest) {
  const frames = 4 * FPS
  const drawn = await drawPieces(browser, {
    ribbon: ribbon(colors),
    ring: ring(crest),
    shine: shine(),
    star,
    avatar: { w: 20, h: 20, body: svg(20, 20, circle(10, 10, 10, { fill: colors[1] })) },
    content: empty(440 / 3, 50 / 3),
  })
  const y = 34
  const slide = t => ramp(t, [0, -230], [0.13, 6], [0.18, 0], [0.9, 0], [1, -60])
  const alpha = t => ramp(t, [0, 0], [0.06, 1], [0.9, 1], [1, 0])
  const moving = (piece, x, dy = 0) =>
    track(piece, frames, t => ({ x: x + slide(t), y: y + dy, alpha: alpha(t) }))
  const glints = [
    [40, -13, 0.2],
    [84, 12, 0.34],
    [130, -12, 0.48],
    [172, 9, 0.6],
  ].map(([x, dy, from]) =>
    track(drawn.star, frames, t => ({
      x,
      y: y + dy,
      turn: t * 120,
      scale: ramp(t, [from, 0.2], [from + 0.1, 1], [from + 0.24, 0.2]),
      alpha: ramp(t, [from, 0], [from + 0.08, 1], [from + 0.24, 0]),
    })),
  )
  return writeSvga({
    width: RIBBON_W * 3,
    height: RIBBON_H * 3,
    fps: FPS,
    layers: [
      moving(drawn.ribbon, 102),
      track(drawn.shine, frames, t => ({
        x: ramp(t, [0.22, 30], [0.46, 176]),
        y,
        alpha: ramp(t, [0.22, 0], [0.28, 0.8], [0.4, 0.8], [0.46, 0]),
      })),
      { ...moving(drawn.avatar, 21), key: 'avatar', clip: roundClip(60) },
      moving(drawn.ring, 21, -2),
      { ...moving(drawn.content, 36 + 440 / 6), key: 'content' },
      ...glints,
    ],
  })
}

function trail(colors) {
  const light = linear(0, [0, colors[0], 0.9], [0.5, colors[1], 0.45], [1, colors[1], 0])
  return {
    w: 120,
    h: 26,
    body: svg(
      120,
      26,
      `<defs>${light.def}</defs>${path('M0 13C20 2 70 4 120 8C80 10 80 16 120 19C70 23 20 24 0 13Z', { fill: light.fill })}`,
    ),
  }
}

/** Comes from the right, shows itself in the middle, and leaves to the left. */
async function ride({ browser }, thing, colors) {
  const frames = 3.4 * FPS
  const glow = radial(0.5, 0.5, 0.5, [0, colors[0], 0.8], [1, colors[1], 0])
  const drawn = await drawPieces(browser, {
    thing: { w: 54, h: 54, body: svg(54, 54, emoji(thing, { size: 54 })) },
    glow: {
      w: 90,
      h: 60,
      body: svg(
        90,
        60,
        `<defs>${glow.def}</defs><ellipse cx="45" cy="30" rx="45" ry="30" fill="${glow.fill}"/>`,
      ),
    },
    trail: trail(colors),
    star,
  })
  const x = t => ramp(t, [0, W + 60], [0.3, W * 0.52], [0.66, W * 0.46], [1, -90])
  const hop = t => Math.sin(t * Math.PI * 10) * 1.4
  const sparks = Array.from({ length: 9 }, (_, i) =>
    track(drawn.star, frames, t => ({
      x: x(Math.max(0, t - 0.03 * (i + 1))) + 30 + i * 4,
      y: 34 + Math.sin(i * 2.2 + t * 9) * 17,
      scale: 0.5 + (i % 3) * 0.25,
      alpha: ramp(t, [0.04, 0], [0.12, 0.9], [0.9, 0.9], [1, 0]),
    })),
  )
  return writeSvga({
    width: W * 3,
    height: H * 3,
    fps: FPS,
    layers: [
      track(drawn.glow, frames, t => ({
        x: x(t),
        y: 34,
        alpha: ramp(t, [0, 0.3], [0.3, 1], [0.7, 1], [1, 0.2]),
      })),
      track(drawn.trail, frames, t => ({
        x: x(t) + 76,
        y: 40,
        alpha: ramp(t, [0, 1], [0.3, 0.5], [0.66, 0.4], [0.8, 1]),
      })),
      ...sparks,
      track(drawn.thing, frames, t => ({ x: x(t), y: 34 + hop(t) })),
    ],
  })
}

const places = [
  ['#FFE27A', '#FF9F1C'],
  ['#E3ECFA', '#8FA6C9'],
  ['#FFC79A', '#C9713B'],
]

/** One of the three who gave most this week. */
function weekPlace(index) {
  const ground = linear(20, ...places[index])
  return {
    w: 60,
    h: 30,
    body: svg(
      60,
      30,
      `<defs>${ground.def}</defs>${path('M16 4H52L58 15L52 26H16Z', { fill: ground.fill, stroke: '#fff', 'stroke-width': 1.2, 'stroke-linejoin': 'round' })}${emoji(['1st-place-medal', '2nd-place-medal', '3rd-place-medal'][index], { x: 0, y: 1, size: 28 })}${text(39, 20, 13.5, `周${index + 1}`, { fill: '#5A2A08', weight: 800 })}`,
    ),
  }
}

export const pictures = Object.fromEntries(
  [0, 1, 2].map(index => [`assets/images/lvlive_week_level_${index + 1}.png`, () => weekPlace(index)]),
)

export const files = {
  'host/entrances/knight.svga': context =>
    arrival(context, ['#1F8F8A', '#2F6BC9', '#2A56A0'], 'crossed-swords'),
  'host/entrances/earl.svga': context => arrival(context, ['#8A45E8', '#5B3AD0', '#4A2FA0'], 'gem-stone'),
  'host/entrances/duke.svga': context => arrival(context, ['#E0452F', '#C9267A', '#8A1FC9'], 'crown'),
  'host/entrances/car.svga': context => ride(context, 'racing-car', ['#FF9F5C', '#FF3C6F']),
  'host/entrances/phoenix.svga': context => ride(context, 'phoenix-bird', ['#FFE27A', '#FF7A1F']),
}
