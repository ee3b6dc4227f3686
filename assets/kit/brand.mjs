// The colours and shapes that every picture shares.
import { linear, path, sparkle, star, svg, uid } from './svg.mjs'

export const ink = '#303030'
export const pink = '#FF5382'
export const violet = '#7A4DFF'
export const gold = '#FFCC29'

/** Path of a client picture. */
export const image = name => `assets/images/lvlive_${name}.png`

export const brandGradient = () => linear(55, [0, '#FF8A7A'], [0.42, '#FF4D86'], [1, '#7B45FF'])

/** The mark: a star that rises from two billows. Drawn in a square of `size`. */
export function mark(size, { x = 0, y = 0, rounded = 0.235 } = {}) {
  const ground = brandGradient()
  const shine = linear(90, [0, '#fff', 0.32], [0.55, '#fff', 0])
  const body = linear(90, [0, '#fff'], [1, '#FFE3EF'])
  // Each mark needs a clip id of its own: render.mjs lays many pictures on one page, where a
  // repeated id would let one mark take the clip of another.
  const clip = uid()
  // The shapes are given in a square of 100 units and scaled as a group: a size of 50 gives 0.5,
  // so the default corner of 23.5 units comes out as 11.75 points.
  const k = size / 100
  // Later shapes cover earlier ones, so the billows hide the star's foot. They run from -2 to 104
  // and need the clip to end at the edge.
  return `<defs>${ground.def}${shine.def}${body.def}<clipPath id="${clip}"><rect width="100" height="100" rx="${rounded * 100}"/></clipPath></defs>
  <g transform="translate(${x} ${y}) scale(${k})"><g clip-path="url(#${clip})">
    <rect width="100" height="100" fill="${ground.fill}"/>
    <ellipse cx="26" cy="-14" rx="88" ry="50" fill="${shine.fill}"/>
    ${star(50, 45, 33, { inner: 0.54, round: 0.32, turn: -97, fill: body.fill })}
    ${path('M-2 70C12 58 26 59 39 67S65 78 79 69S97 62 104 65V104H-2Z', { fill: '#FF7DB0' })}
    ${path('M-2 82C10 72 25 73 38 80S63 90 77 82S95 75 104 78V104H-2Z', { fill: '#fff' })}
    ${sparkle(82, 20, 9, { fill: '#fff' })}
    ${sparkle(15, 40, 5, { fill: '#fff', opacity: 0.9 })}
  </g></g>`
}

export const markPicture = size => ({ w: size, h: size, body: svg(size, size, mark(size)) })
