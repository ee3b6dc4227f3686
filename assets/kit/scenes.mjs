// Places to stand in: each fills any size, keeps its middle calm and leaves the foreground to a person.
import { blur, circle, emoji, heart, linear, path, radial, rect, sparkle, star, text } from './svg.mjs'

/**
 * Repeatable numbers between 0 and 1 in place of Math.random, so that a scene comes out alike in
 * every run and draw.mjs sees no false change. Seed 7 starts at 55450 and first gives 529143303 /
 * 2147483647, about 0.246. The products stay below 2^53 and are therefore exact. Each call moves
 * the state on, so one more or one fewer `next()` changes everything drawn from the later numbers.
 */
const chance = seed => {
  let state = seed * 7919 + 17
  return () => {
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
}

const ground = (w, h, ...colors) => {
  const fill = linear(90, ...colors)
  return `<defs>${fill.def}</defs>${rect(0, 0, w, h, 0, { fill: fill.fill })}`
}

/**
 * Fades to the same colour at opacity 0, so the rim takes on no other tint. `r` is where the light
 * ends, not where it is half gone.
 */
const glow = (x, y, r, color, opacity = 0.6) => {
  const light = radial(0.5, 0.5, 0.5, [0, color, opacity], [1, color, 0])
  return `<defs>${light.def}</defs>${circle(x, y, r, { fill: light.fill })}`
}

function beams(w, h, colors) {
  const spots = [0.06, 0.28, 0.5, 0.72, 0.94]
  return spots
    .map((at, i) => {
      const beam = linear(90, [0, colors[i % colors.length], 0.75], [0.85, colors[i % colors.length], 0])
      const x = w * at
      // Lamps at the sides lean towards the middle, and 18 points to alternate sides break the
      // symmetry. With w = 360 the first lamp hangs at 21.6 and leans 118.8 + 18, so its beam
      // lands around 158.4.
      const lean = (0.5 - at) * w * 0.75 + (i % 2 ? -18 : 18)
      // The beam widens from 10 points at the lamp to 0.34 of the width at its foot. The housing
      // and the bulb come after it to cover its narrow end.
      return `<defs>${beam.def}</defs><path d="M${x - 5} 14L${x + lean - w * 0.17} ${h * 0.86}H${x + lean + w * 0.17}L${x + 5} 14Z" fill="${beam.fill}"/>${rect(x - 9, -4, 18, 18, 5, { fill: '#120A2E' })}${circle(x, 14, 5.5, { fill: '#fff' })}`
    })
    .join('')
}

function lights(w, y, sag, colors, count = 11) {
  // A quadratic curve goes only half way to its control point, so `sag * 2` makes the wire hang
  // exactly `sag` deep in the middle.
  const wire = `M-6 ${y}Q${w / 2} ${y + sag * 2} ${w + 6} ${y}`
  const bulbs = Array.from({ length: count }, (_, i) => {
    // Half steps keep the bulbs off both ends: of 11, the sixth has t = 0.5. The height repeats
    // the wire's own curve, 4t(1 - t) being 1 there, so a change to the wire's formula must be
    // made here too.
    const t = (i + 0.5) / count
    const [x, at] = [t * w, y + sag * 4 * t * (1 - t)]
    return `${glow(x, at + 5, 17, colors[i % colors.length], 0.6)}${circle(x, at + 5, 3.6, { fill: colors[i % colors.length] })}`
  })
  return path(wire, { stroke: '#000', 'stroke-opacity': 0.3, 'stroke-width': 1.2 }) + bulbs.join('')
}

const stars = (w, h, count, seed) => {
  const next = chance(seed)
  // Four numbers go to each star, in the order x, y, radius, opacity. A caller that wants stars
  // only in the sky passes a smaller `h`.
  return Array.from({ length: count }, () =>
    circle(next() * w, next() * h, 0.5 + next() * 1.2, { fill: '#fff', opacity: 0.3 + next() * 0.6 }),
  ).join('')
}

/**
 * The centre lies below the lower edge, so only the top of the ellipse shows: its rim is at 0.85
 * of the height in the middle and falls to about 0.88 at the sides.
 */
const floor = (w, h, from, to) => {
  const fill = linear(90, from, to)
  return `<defs>${fill.def}</defs><ellipse cx="${w / 2}" cy="${h * 1.02}" rx="${w * 0.92}" ry="${h * 0.17}" fill="${fill.fill}"/>`
}

/**
 * Each tone lists dark, middle and bright colour, then the pair for the beams. `stage` takes them
 * by position, and its confetti counts on exactly two in the pair.
 */
const stageColors = {
  rose: ['#2B0F4F', '#8E2A9A', '#FF5C9E', ['#FF8FC4', '#A58BFF']],
  azure: ['#0B1A55', '#2B52C9', '#59C7FF', ['#7FD8FF', '#B79BFF']],
  gold: ['#3A1430', '#A33A4C', '#FFB057', ['#FFD98A', '#FF8F9C']],
  violet: ['#170C47', '#4C2BB8', '#B37BFF', ['#C9A6FF', '#7FD8FF']],
}

/** A concert: a bright round behind the singer, beams from above, a shining floor. */
export function stage(w, h, tone = 'rose') {
  const [dark, mid, bright, rays] = stageColors[tone]
  const cy = h * 0.42
  const r = w * 0.37
  // The seed comes from the length of the name, so `rose` and `gold` share one pattern of confetti
  // at equal size. A tone without an entry in the table has already thrown above.
  const next = chance(tone.length * 13)
  // The two ray colours and the yellow make three, matching the index 0 to 2. The turn of -25 to
  // 24 degrees is about the middle of the picture, so it also carries a piece along an arc,
  // farther the more it lies outside.
  const confetti = Array.from({ length: 26 }, () =>
    rect(next() * w, next() * h * 0.8, 3.2, 6, 1.4, {
      fill: [...rays, '#FFE27A'][Math.floor(next() * 3)],
      opacity: 0.8,
      transform: `rotate(${Math.floor(next() * 50 - 25)} ${w / 2} ${h / 2})`,
    }),
  )
  return `${ground(w, h, dark, mid, dark)}${glow(w / 2, cy, w * 0.85, bright, 0.75)}
    ${circle(w / 2, cy, r, { fill: bright, 'fill-opacity': 0.28, stroke: '#fff', 'stroke-opacity': 0.85, 'stroke-width': 3 })}${circle(w / 2, cy, r + 9, { stroke: rays[0], 'stroke-width': 2, 'stroke-opacity': 0.7 })}
    ${star(w / 2, cy, r * 0.86, { fill: '#fff', opacity: 0.12 })}${beams(w, h, rays)}${confetti.join('')}
    ${floor(w, h, bright, dark)}<ellipse cx="${w / 2}" cy="${h * 0.935}" rx="${w * 0.42}" ry="${h * 0.03}" fill="#fff" opacity="0.22"/>`
}

/** A room in the evening, with the town behind the window. */
export function cozy(w, h, tone = 'peach') {
  const [wall, low, frame] = {
    peach: ['#FFD9C2', '#F2A58E', '#FFF4EA'],
    mint: ['#CDEFE2', '#86CDB9', '#F6FFFB'],
    lilac: ['#E4D8FF', '#B49BEA', '#FBF8FF'],
  }[tone]
  // The window's box. The frame, sky, moon, houses and middle bar are all measured from it, so the
  // window can be moved or resized here alone.
  const [x, y, ww, wh] = [w * 0.14, h * 0.12, w * 0.72, h * 0.36]
  // The seed is the same for every tone: only wall and frame change their colours, the town stays.
  const next = chance(7)
  const night = linear(90, '#2A2A7A', '#8A5BC9', '#FF9E9E')
  const town = Array.from({ length: 9 }, (_, i) => {
    const high = wh * (0.18 + next() * 0.34)
    const bx = x + (i * ww) / 9
    // The margins keep the panes inside their house: the lowest ends 4 points above its foot. That
    // needs a house higher than 14 points and a step `ww / 9` above 12, thus a width above 150;
    // below that the ranges turn negative.
    const panes = Array.from({ length: 4 }, () =>
      rect(bx + 4 + next() * (ww / 9 - 12), y + wh - high + 6 + next() * (high - 14), 3, 4, 0.5, {
        fill: '#FFE08A',
      }),
    )
    return rect(bx, y + wh - high, ww / 9 - 1.5, high, 2, { fill: '#2E2260' }) + panes.join('')
  })
  // The bar must follow the town, or the houses would stand in front of the window.
  return `<defs>${night.def}</defs>${ground(w, h, wall, low)}
    ${rect(x - 7, y - 7, ww + 14, wh + 14, 12, { fill: frame })}${rect(x, y, ww, wh, 7, { fill: night.fill })}${circle(x + ww * 0.8, y + wh * 0.24, w * 0.05, { fill: '#FFF3C4' })}${town.join('')}
    ${path(`M${x + ww / 2} ${y}V${y + wh}`, { stroke: frame, 'stroke-width': 5 })}
    ${lights(w, h * 0.06, h * 0.022, ['#FFD36E', '#FF9EB8', '#FFF0BF'])}
    ${rect(0, h * 0.8, w, h * 0.2, 0, { fill: '#7A4636', 'fill-opacity': 0.28 })}
    ${emoji('potted-plant', { x: w * 0.78, y: h * 0.5, size: w * 0.24 })}${emoji('couch-and-lamp', { x: -w * 0.06, y: h * 0.52, size: w * 0.42 })}`
}

/** A dark wall with glowing signs. */
export function neon(w, h, tone = 'pink') {
  const [a, b] = {
    pink: ['#FF6FB5', '#6FD8FF'],
    green: ['#7DFFB8', '#C58BFF'],
    amber: ['#FFC15C', '#FF6F8F'],
  }[tone]
  const soft = blur(5)
  const sign = `${heart(w * 0.5, h * 0.3, w * 0.62, { stroke: a, 'stroke-width': 0.75 })}`
  const word = text(w * 0.5, h * 0.13, w * 0.13, 'LIVE', {
    face: 'digits',
    weight: 700,
    'font-style': 'italic',
    stroke: b,
    'stroke-width': 1.6,
    'letter-spacing': 3,
  })
  // Odd rows start half a brick to the left, at -26, and need the extra brick to reach the right
  // edge: with w = 360, seven would end at 335, eight end at 387. The opacity varies in four steps
  // by place, without chance.
  const bricks = Array.from({ length: Math.ceil(h / 22) }, (_, row) =>
    Array.from({ length: Math.ceil(w / 52) + 1 }, (_, i) =>
      rect(i * 52 - (row % 2) * 26, row * 22, 49, 19, 2, {
        fill: '#fff',
        'fill-opacity': 0.025 + ((i * 7 + row * 3) % 4) * 0.008,
      }),
    ).join(''),
  )
  const tubes = path(`M${w * 0.06} ${h * 0.04}V${h * 0.78}M${w * 0.94} ${h * 0.04}V${h * 0.78}`, {
    stroke: b,
    'stroke-width': 4,
    'stroke-linecap': 'round',
  })
  // Sign, word and tubes are drawn twice, first blurred as their glow and then sharp on top. Both
  // passes use the same strings, so they cannot drift apart.
  return `<defs>${soft.def}</defs>${ground(w, h, '#1B1040', '#35195F', '#150B30')}${bricks.join('')}
    ${glow(w * 0.5, h * 0.3, w * 0.6, a, 0.4)}${glow(w * 0.02, h * 0.4, w * 0.5, b, 0.3)}${glow(w * 0.98, h * 0.4, w * 0.5, b, 0.3)}
    <g ${soft.use}>${sign}${word}${tubes}</g>${sign}${word}${tubes}${floor(w, h, a, '#1B1040')}`
}

/** Sun, sea and palms. */
export function beach(w, h) {
  const sun = linear(90, '#FFF6CF', '#FFC46B')
  // Painted from far to near. The sea begins at 0.55 of the height and covers whatever part of the
  // sun reaches lower, which happens in wide formats. The sand repeats the foam's curve 0.02 of
  // the height lower; that difference is the strip of foam left visible.
  return `<defs>${sun.def}</defs>${ground(w, h, '#6E7BFF', '#FF9EC0', '#FFD29A')}${glow(w * 0.5, h * 0.42, w * 0.75, '#FFE9A8', 0.8)}${circle(w * 0.5, h * 0.42, w * 0.2, { fill: sun.fill })}
    ${emoji('cloud', { x: w * 0.04, y: h * 0.1, size: w * 0.24, opacity: 0.85 })}${emoji('cloud', { x: w * 0.7, y: h * 0.05, size: w * 0.2, opacity: 0.75 })}
    ${path(`M0 ${h * 0.55}H${w}V${h}H0Z`, { fill: '#3FA6D9' })}${path(`M0 ${h * 0.6}Q${w * 0.25} ${h * 0.58} ${w * 0.5} ${h * 0.6}T${w} ${h * 0.6}V${h}H0Z`, { fill: '#5CC3E8' })}
    ${path(`M0 ${h * 0.72}Q${w * 0.3} ${h * 0.68} ${w * 0.6} ${h * 0.72}T${w} ${h * 0.7}V${h}H0Z`, { fill: '#fff', 'fill-opacity': 0.7 })}${path(`M0 ${h * 0.74}Q${w * 0.3} ${h * 0.7} ${w * 0.6} ${h * 0.74}T${w} ${h * 0.72}V${h}H0Z`, { fill: '#FFE3B0' })}
    ${emoji('palm-tree', { x: -w * 0.12, y: h * 0.3, size: w * 0.52 })}${emoji('beach-with-umbrella', { x: w * 0.7, y: h * 0.56, size: w * 0.3 })}`
}

/** A fire under the stars. */
export function camp(w, h) {
  // The snow starts at the right peak, 0.66 across and 0.29 down, and follows its slopes, so both
  // paths must change together. The trees leave the width from 0.36 to 0.66 free, and the near
  // hill comes after them to cover their feet.
  return `${ground(w, h, '#0E1450', '#3B3C9E', '#B36BC0')}${stars(w, h * 0.55, 60, 5)}${circle(w * 0.78, h * 0.13, w * 0.07, { fill: '#FFF3C4' })}${glow(w * 0.78, h * 0.13, w * 0.2, '#FFF3C4', 0.4)}
    ${path(`M0 ${h * 0.56}L${w * 0.24} ${h * 0.33}L${w * 0.44} ${h * 0.5}L${w * 0.66} ${h * 0.29}L${w} ${h * 0.56}V${h}H0Z`, { fill: '#4B3F94' })}${path(`M${w * 0.66} ${h * 0.29}L${w * 0.58} ${h * 0.37}L${w * 0.66} ${h * 0.36}L${w * 0.72} ${h * 0.385}L${w * 0.755} ${h * 0.365}Z`, { fill: '#fff', opacity: 0.8 })}
    ${path(`M0 ${h * 0.62}Q${w * 0.4} ${h * 0.54} ${w} ${h * 0.62}V${h}H0Z`, { fill: '#28306F' })}
    ${[0.0, 0.14, 0.72, 0.86].map((x, i) => emoji('evergreen-tree', { x: w * x - w * 0.06, y: h * (0.4 + (i % 2) * 0.03), size: w * 0.28 })).join('')}
    ${path(`M0 ${h * 0.74}Q${w * 0.5} ${h * 0.68} ${w} ${h * 0.74}V${h}H0Z`, { fill: '#1A2052' })}${glow(w * 0.2, h * 0.74, w * 0.42, '#FFA24D', 0.6)}${emoji('tent', { x: w * 0.66, y: h * 0.56, size: w * 0.34 })}${emoji('fire', { x: w * 0.05, y: h * 0.62, size: w * 0.24 })}`
}

/** Tiles, a shelf and a lamp. */
export function kitchen(w, h) {
  const size = w / 8
  // Eight tiles to a row, with rows enough to pass the lower edge: 360 × 640 gives tiles of 45 and
  // 15 rows. Every seventh is brighter; 0, 7, 14 and 21 fall in columns 0, 7, 6 and 5, which makes
  // slanting lines.
  const tiles = Array.from({ length: Math.ceil(h / size) * 8 }, (_, i) =>
    rect((i % 8) * size + 1, Math.floor(i / 8) * size + 1, size - 2, size - 2, 4, {
      fill: '#fff',
      'fill-opacity': (i * 5) % 7 === 0 ? 0.5 : 0.26,
    }),
  )
  // `y` is the top of the board. Things are 0.17 of the width in size but lifted only 0.165, so
  // they touch the wood. Five start 0.164 apart; more would overlap clearly.
  const shelf = (y, ...things) =>
    `${rect(w * 0.07, y, w * 0.86, 9, 4, { fill: '#C98A52' })}${rect(w * 0.07, y + 8, w * 0.86, 4, 2, { fill: '#000', 'fill-opacity': 0.12 })}${things.map((name, i) => emoji(name, { x: w * (0.1 + (i * 0.82) / things.length), y: y - w * 0.165, size: w * 0.17 })).join('')}`
  return `${ground(w, h, '#FFE9B8', '#FFC98F')}${tiles.join('')}${glow(w * 0.5, h * 0.1, w * 0.7, '#fff', 0.6)}
    ${shelf(h * 0.2, 'teapot', 'jar', 'honey-pot', 'potted-plant', 'salt')}${shelf(h * 0.4, 'pot-of-food', 'tomato', 'lemon', 'bento-box', 'bowl-with-spoon')}${rect(0, h * 0.84, w, h * 0.16, 0, { fill: '#B8743F' })}${rect(0, h * 0.84, w, 7, 0, { fill: '#E0A468' })}`
}

/** Frames on a bright wall. */
export function atelier(w, h) {
  // The thing takes 0.64 of the shorter side, and taking off half of that, 0.32, from the middle
  // centres it in frames of any shape.
  const frame = (x, y, fw, fh, color, thing) =>
    `${rect(x + 3, y + 5, fw, fh, 4, { fill: '#6A4A8A', 'fill-opacity': 0.2 })}${rect(x, y, fw, fh, 4, { fill: '#fff' })}${rect(x + 5, y + 5, fw - 10, fh - 10, 2, { fill: color })}${emoji(thing, { x: x + fw / 2 - Math.min(fw, fh) * 0.32, y: y + fh / 2 - Math.min(fw, fh) * 0.32, size: Math.min(fw, fh) * 0.64 })}`
  return `${ground(w, h, '#F4ECFF', '#D9C6FA')}${glow(w * 0.2, 0, w * 0.9, '#fff', 0.9)}
    ${frame(w * 0.07, h * 0.07, w * 0.34, h * 0.22, '#BDE3FF', 'sunset')}${frame(w * 0.47, h * 0.05, w * 0.22, h * 0.15, '#FFD9E4', 'tulip')}${frame(w * 0.74, h * 0.09, w * 0.2, h * 0.2, '#FFF0B8', 'cat-face')}
    ${frame(w * 0.04, h * 0.34, w * 0.2, h * 0.15, '#D4F5DA', 'cactus')}${frame(w * 0.78, h * 0.35, w * 0.18, h * 0.14, '#E0D4FF', 'ringed-planet')}
    ${rect(0, h * 0.86, w, h * 0.14, 0, { fill: '#B08CD9' })}${emoji('potted-plant', { x: -w * 0.05, y: h * 0.6, size: w * 0.34 })}${emoji('artist-palette', { x: w * 0.76, y: h * 0.64, size: w * 0.26 })}`
}

export function space(w, h) {
  // The two glows lie over the stars and tint them, while planets, moon and rocket come later and
  // keep their own colours.
  return `${ground(w, h, '#0C0B3A', '#3A1E8C', '#8A3FB8')}${stars(w, h, 110, 9)}${glow(w * 0.15, h * 0.3, w * 0.6, '#4F8BFF', 0.55)}${glow(w * 0.9, h * 0.55, w * 0.65, '#FF5FB4', 0.5)}
    ${emoji('ringed-planet', { x: w * 0.52, y: h * 0.04, size: w * 0.46 })}${emoji('full-moon', { x: w * 0.04, y: h * 0.13, size: w * 0.2 })}${emoji('rocket', { x: w * 0.02, y: h * 0.45, size: w * 0.24 })}${emoji('comet', { x: w * 0.76, y: h * 0.42, size: w * 0.2 })}${sparkle(w * 0.4, h * 0.12, 9, { fill: '#fff' })}
    ${floor(w, h, '#C9A6FF', '#4B2C9E')}`
}

/** Blossom over a path. */
export function garden(w, h) {
  // Petals, crown and flowers draw on this one sequence in the order in which they are built, not
  // painted. Swapping the blocks below would rearrange all three.
  const next = chance(21)
  const bloom = (x, y, r) => glow(x, y, r, '#FFB7D2', 0.95) + circle(x, y, r * 0.62, { fill: '#FFC4DA' })
  const petals = Array.from(
    { length: 34 },
    () =>
      `<ellipse cx="${next() * w}" cy="${next() * h * 0.85}" rx="4.4" ry="2.6" fill="#FF9FC2" opacity="0.9" transform="rotate(${Math.floor(next() * 80)} ${w / 2} ${h / 2})"/>`,
  )
  // Blossoms alternate between left and right, with no centre between 0.36 and 0.64 of the width,
  // which keeps the middle open.
  const crown = Array.from({ length: 20 }, (_, i) =>
    bloom(w * (i % 2 ? 1 - next() * 0.36 : next() * 0.36), h * next() * 0.24, w * (0.07 + next() * 0.08)),
  )
  // The side changes after every two flowers and the kind after each one, so both kinds appear on
  // both sides.
  const flowers = Array.from({ length: 14 }, (_, i) =>
    emoji(i % 2 ? 'cherry-blossom' : 'white-flower', {
      x: w * (i % 4 < 2 ? next() * 0.3 : 0.64 + next() * 0.28),
      y: h * next() * 0.22,
      size: w * 0.085,
    }),
  )
  return `${ground(w, h, '#A9E0FF', '#FFE3EE', '#C9F0B8')}${path(`M0 ${h * 0.62}Q${w * 0.5} ${h * 0.54} ${w} ${h * 0.62}V${h}H0Z`, { fill: '#9ADB8E' })}${path(`M${w * 0.42} ${h * 0.58}H${w * 0.58}L${w * 0.95} ${h}H${w * 0.05}Z`, { fill: '#FFF1DC' })}
    ${crown.join('')}${flowers.join('')}${petals.join('')}${emoji('tulip', { x: w * 0.01, y: h * 0.68, size: w * 0.2 })}${emoji('hibiscus', { x: w * 0.8, y: h * 0.7, size: w * 0.18 })}`
}

export function game(w, h) {
  const next = chance(3)
  const cells = Array.from({ length: 30 }, () => {
    // Radii are 12 to 26 points whatever the size of the picture, so a larger one gets sparser
    // cells, not larger ones.
    const [x, y, r] = [next() * w, next() * h * 0.7, 12 + next() * 14]
    // Corners at every 60 degrees, the first straight to the right, give a hexagon with a flat
    // top.
    const points = Array.from(
      { length: 6 },
      (_, i) => `${x + r * Math.cos((i * Math.PI) / 3)},${y + r * Math.sin((i * Math.PI) / 3)}`,
    )
    return `<polygon points="${points.join(' ')}" stroke="${next() > 0.5 ? '#6FF2FF' : '#D88BFF'}" stroke-width="1.4" fill="#fff" fill-opacity="0.04" opacity="${0.25 + next() * 0.5}"/>`
  })
  return `${ground(w, h, '#140B3D', '#3B1C8A', '#1A0F4A')}${glow(w * 0.1, h * 0.2, w * 0.7, '#2FC8FF', 0.5)}${glow(w * 0.95, h * 0.3, w * 0.7, '#FF3FA6', 0.5)}${cells.join('')}
    ${rect(w * 0.14, h * 0.14, w * 0.72, h * 0.3, 10, { fill: '#0B0828', stroke: '#6FF2FF', 'stroke-width': 2.5 })}${emoji('alien-monster', { x: w * 0.2, y: h * 0.19, size: w * 0.2 })}${emoji('trophy', { x: w * 0.42, y: h * 0.2, size: w * 0.17 })}${emoji('flying-saucer', { x: w * 0.62, y: h * 0.18, size: w * 0.18 })}
    ${emoji('joystick', { x: w * 0.0, y: h * 0.58, size: w * 0.25 })}${emoji('video-game', { x: w * 0.76, y: h * 0.6, size: w * 0.24 })}${floor(w, h, '#7A45FF', '#1A0F4A')}`
}

export function library(w, h) {
  const next = chance(11)
  const colors = ['#E96A7A', '#F2B45C', '#6FB7A8', '#6E8BE0', '#B27BD1', '#F0DCA8', '#D98A5F']
  const rows = Array.from({ length: 6 }, (_, row) => {
    const y = h * 0.04 + row * h * 0.14
    const high = h * 0.115
    let x = w * 0.05
    let books = ''
    // A book takes 8 to 17 points, so the loop always ends. About one place in ten stays empty but
    // still advances `x`. A gap uses three numbers and a book four, and all shelves share the
    // sequence, so another width gives other books and not the same ones stretched.
    while (x < w * 0.94) {
      const wide = 8 + next() * 9
      const tall = high * (0.68 + next() * 0.28)
      if (next() > 0.1)
        books +=
          rect(x, y + high - tall, wide - 1.2, tall, 1.6, { fill: colors[Math.floor(next() * 7)] }) +
          rect(x + 1.5, y + high - tall * 0.82, wide - 4.2, 3, 1, { fill: '#fff', 'fill-opacity': 0.45 })
      x += wide
    }
    return `${rect(w * 0.03, y - 5, w * 0.94, high + 5, 3, { fill: '#6B4030' })}${books}${rect(w * 0.02, y + high, w * 0.96, 6, 2, { fill: '#B57A52' })}`
  })
  return `${ground(w, h, '#8A573E', '#5B3426')}${rows.join('')}${glow(w * 0.5, h * 0.25, w * 0.8, '#FFD98A', 0.42)}${emoji('globe-showing-asia-australia', { x: w * 0.02, y: h * 0.66, size: w * 0.22 })}${emoji('books', { x: w * 0.76, y: h * 0.68, size: w * 0.24 })}${rect(0, h * 0.87, w, h * 0.13, 0, { fill: '#4A2A1E' })}`
}

/**
 * Every entry is called with width and height alone and gives SVG text without an outer `svg`
 * element. The tones are bound here because a direct entry would always get the default one; a new
 * tone needs its colours in the scene and a line here.
 */
export const scenes = {
  stage_rose: (w, h) => stage(w, h, 'rose'),
  stage_azure: (w, h) => stage(w, h, 'azure'),
  stage_gold: (w, h) => stage(w, h, 'gold'),
  stage_violet: (w, h) => stage(w, h, 'violet'),
  cozy_peach: (w, h) => cozy(w, h, 'peach'),
  cozy_mint: (w, h) => cozy(w, h, 'mint'),
  cozy_lilac: (w, h) => cozy(w, h, 'lilac'),
  neon_pink: (w, h) => neon(w, h, 'pink'),
  neon_green: (w, h) => neon(w, h, 'green'),
  neon_amber: (w, h) => neon(w, h, 'amber'),
  beach,
  camp,
  kitchen,
  atelier,
  space,
  garden,
  game,
  library,
}
