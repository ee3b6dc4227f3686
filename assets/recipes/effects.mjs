// What gifts show when they fill the screen, in the parts that move by themselves.
import { card } from '../kit/parts.mjs'
import { circle, emoji, heart, linear, path, radial, rect, sparkle, svg } from '../kit/svg.mjs'

const picture = (w, h, body, defs = '') => ({
  w,
  h,
  scale: 2,
  fine: 2,
  quality: 80,
  body: svg(w, h, `${defs && `<defs>${defs}</defs>`}${body}`),
})
const whole = (name, size, options) => picture(size, size, emoji(name, { size, ...options }))

/** The shapes of an emoji whose number in its drawing `belongs`. All parts have the same square. */
function part(name, size, belongs) {
  let number = 0
  const shapes = emoji(name, { size }).replaceAll(/<path[^>]*\/>/g, shape => (belongs(number++) ? shape : ''))
  return picture(size, size, shapes)
}
const leftWing = [3, 4, 15]
const rightWing = [14, 16]

const around = (count, draw) =>
  Array.from({ length: count }, (_, i) => draw((i * 2 * Math.PI) / count, i)).join('')

function wheel() {
  const size = 210
  const c = size / 2
  const gold = linear(60, '#FFE58A', '#FFB01F', '#FF8A3C')
  const rose = linear(60, '#FFC0DC', '#FF5C9E')
  const spokes = around(8, a => {
    const [x, y] = [Math.cos(a), Math.sin(a)]
    return `<path d="M${c} ${c}L${c + x * 98} ${c + y * 98}" stroke="#C9A6FF" stroke-width="4"/><path d="M${c + x * 58 - y * 24} ${c + y * 58 + x * 24}L${c + x * 98} ${c + y * 98}L${c + x * 58 + y * 24} ${c + y * 58 - x * 24}" stroke="#E9D8FF" stroke-width="2"/>`
  })
  return picture(
    size,
    size,
    `${spokes}${circle(c, c, 98, { stroke: gold.fill, 'stroke-width': 7 })}${circle(c, c, 86, { stroke: rose.fill, 'stroke-width': 3 })}${circle(c, c, 60, { stroke: gold.fill, 'stroke-width': 4 })}${circle(c, c, 22, { fill: gold.fill })}${circle(c, c, 17, { fill: '#fff' })}${heart(c, c + 1, 22, { fill: '#FF3D7F' })}`,
    gold.def + rose.def,
  )
}

function wheelStand() {
  const [w, h] = [190, 170]
  const steel = linear(0, '#A98BFF', '#E6DAFF', '#A98BFF')
  const ground = linear(90, '#FFB6D3', '#E0559A')
  return picture(
    w,
    h,
    `${path(`M${w / 2 - 5} 8L34 152M${w / 2 + 5} 8L${w - 34} 152M62 84H${w - 62}`, { stroke: steel.fill, 'stroke-width': 9, 'stroke-linecap': 'round' })}${rect(4, 146, w - 8, 20, 10, { fill: ground.fill })}${around(1, () => [30, 62, 95, 128, 160].map(x => circle(x, 156, 3.4, { fill: '#FFF3B8' })).join(''))}`,
    steel.def + ground.def,
  )
}

/** Hangs by its top; whoever rides in it looks out of the round. */
function cabin(colors) {
  const [w, h] = [52, 60]
  return picture(
    w,
    h,
    `${path('M26 1V9', { stroke: '#FFE58A', 'stroke-width': 4, 'stroke-linecap': 'round' })}<g transform="translate(2 7)">${card(48, 50, 17, 70, colors, `${rect(0, 0, 48, 14, 0, { fill: '#fff', 'fill-opacity': 0.35 })}${rect(0, 42, 48, 8, 0, { fill: '#000', 'fill-opacity': 0.12 })}`)}</g>${circle(26, 34, 18, { fill: '#3A1F66', 'fill-opacity': 0.55, stroke: '#FFF3C4', 'stroke-width': 3 })}`,
  )
}

/** A golden round for a portrait of 64 across, in the middle. */
function medal() {
  const size = 92
  const gold = linear(60, '#FFF6C9', '#FFC23D', '#F08A1F', '#FFE58A')
  return picture(
    size,
    size,
    `${circle(46, 50, 35.5, { stroke: gold.fill, 'stroke-width': 7 })}${circle(46, 50, 32, { stroke: '#fff', 'stroke-opacity': 0.8, 'stroke-width': 1.4 })}${emoji('crown', { x: 29, y: -3, size: 34 })}${sparkle(80, 72, 8, { fill: '#fff' })}${sparkle(12, 70, 5, { fill: '#fff' })}`,
    gold.def,
  )
}

/** One ring of a dragon's body; the fin is above, the belly below. */
function scale() {
  const size = 62
  const skin = radial(0.4, 0.35, 0.75, '#7FE6B4', '#3FB58B', '#1E7F73')
  const belly = linear(90, '#FFE27A', '#F2A93C')
  return picture(
    size,
    size,
    `${path('M20 17Q27 -3 44 3Q39 10 43 19Z', { fill: '#F0398C' })}${circle(31, 35, 22, { fill: skin.fill })}${path('M14 47Q31 62 48 47Q44 58 31 58Q18 58 14 47Z', { fill: belly.fill })}${path('M18 30Q31 20 44 30', { stroke: '#B9F7D6', 'stroke-width': 2.4, 'stroke-opacity': 0.7, 'stroke-linecap': 'round' })}`,
    skin.def + belly.def,
  )
}

/** What is shown as it is. */
const things = [
  'ring',
  'crown',
  'carousel-horse',
  'unicorn',
  'glowing-star',
  'racing-car',
  'sailboat',
  'helicopter',
  'airplane',
]

const parts = {
  castle: () => whole('castle', 230),
  cloud: () => whole('cloud', 120),
  phoenix_left: () => part('phoenix-bird', 210, shape => leftWing.includes(shape)),
  phoenix_body: () => part('phoenix-bird', 210, shape => ![...leftWing, ...rightWing].includes(shape)),
  phoenix_right: () => part('phoenix-bird', 210, shape => rightWing.includes(shape)),
  rocket: () => picture(112, 200, emoji('rocket', { x: -19, y: 25, size: 150, turn: -45 })),
  dragon_head: () => whole('dragon-face', 110),
  dragon_scale: scale,
  wheel,
  wheel_stand: wheelStand,
  cabin_1: () => cabin(['#FF9CC2', '#F5317F']),
  cabin_2: () => cabin(['#9FC7FF', '#4F6BFF']),
  cabin_3: () => cabin(['#FFD98A', '#FF9A3C']),
  cabin_4: () => cabin(['#C7B0FF', '#8A4DFF']),
  medal,
  ...Object.fromEntries(things.map(name => [name, () => whole(name, 200)])),
}

export const pictures = Object.fromEntries(
  Object.entries(parts).map(([name, draw]) => [`host/effects/${name}.webp`, draw]),
)
