// Small helpers that write SVG text. All sizes are points: the renderer draws them at three pixels a point.
import { readFileSync } from 'node:fs'

const load = name =>
  JSON.parse(readFileSync(new URL(`../node_modules/@iconify-json/${name}/icons.json`, import.meta.url)))
const sets = {}
const set = name => {
  sets[name] ??= load(name)
  return sets[name]
}

let count = 0
/** An id that no other picture on the drawing sheet has. */
export const uid = () => `u${(count++).toString(36)}`

export const svg = (w, h, body) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${w} ${h}" fill="none">${body}</svg>`

function glyph(
  setName,
  name,
  { x = 0, y = 0, size, color = '#000', turn = 0, flip = false, opacity = 1, extra = '' },
) {
  const source = set(setName)
  const icon = source.icons[name] ?? source.icons[source.aliases?.[name]?.parent]
  if (!icon) throw new Error(`${setName} has no "${name}"`)
  const box = icon.width ?? source.width ?? 24
  const high = icon.height ?? source.height ?? box
  const k = size / box
  const c = box / 2
  const around = `${turn ? `rotate(${turn} ${c} ${c})` : ''}${flip ? `translate(${box} 0) scale(-1 1)` : ''}`
  // The same picture may be on a sheet several times; each copy gets its own ids.
  const mark = uid()
  const body = icon.body
    .replaceAll(/\bid="([^"]+)"/g, (_, id) => `id="${id}${mark}"`)
    .replaceAll(/url\(#([^)]+)\)/g, (_, id) => `url(#${id}${mark})`)
    .replaceAll(/href="#([^"]+)"/g, (_, id) => `href="#${id}${mark}"`)
  return `<g transform="translate(${x} ${y}) scale(${k}) ${around}" color="${color}" opacity="${opacity}" ${extra}><g data-h="${high}">${body}</g></g>`
}

/** A control from the line set (24 units, 2 wide); `-fill` names give its solid sister. */
export const icon = (name, options) => glyph('mingcute', name, options)

/** A person, a thing or a scene from the emoji set. */
export const emoji = (name, options) => mendMouths(glyph('fluent-emoji', name, options))

/**
 * Many women's mouths in the set are cut into slivers with cracks between them. They get the whole mouth of the
 * princess, laid between the same corners.
 */
function mendMouths(drawn) {
  return drawn.replaceAll(
    /<path fill="#88024E"[^>]*? d="M([\d.]+) ([\d.]+)([^"]*m[^"]*)"[^>]*>/g,
    (whole, x, y, rest) => {
      const curves = [...rest.matchAll(/([a-z])([^a-z]*)/g)].slice(0, 2)
      const wide = curves.reduce(
        (sum, [, , numbers]) => sum + Number(numbers.match(/-?\d*\.?\d+/g).at(-2)),
        0,
      )
      if (wide < 1) return whole
      return `<path fill="#88024E" transform="translate(${x} ${y}) scale(${wide / 2.844}) translate(-14.626 -17.139)" d="M16.048 17.484c-.52 0-1.01-.125-1.422-.345c-.14-.073-.291.089-.203.22a1.932 1.932 0 0 0 3.25 0c.088-.136-.063-.293-.203-.22c-.412.22-.896.345-1.422.345"/>`
    },
  )
}

/** A gradient; `angle` 0 runs to the right, 90 downwards. Stops are colours or [offset, colour, opacity]. */
export function linear(angle, ...stops) {
  const id = uid()
  const a = (angle * Math.PI) / 180
  const [dx, dy] = [Math.cos(a) / 2, Math.sin(a) / 2]
  return {
    def: `<linearGradient id="${id}" x1="${0.5 - dx}" y1="${0.5 - dy}" x2="${0.5 + dx}" y2="${0.5 + dy}">${stopList(stops)}</linearGradient>`,
    fill: `url(#${id})`,
  }
}

export function radial(cx, cy, r, ...stops) {
  const id = uid()
  return {
    def: `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}">${stopList(stops)}</radialGradient>`,
    fill: `url(#${id})`,
  }
}

const stopList = stops =>
  stops
    .map((stop, i) => (Array.isArray(stop) ? stop : [i / (stops.length - 1), stop]))
    .map(
      ([offset, color, opacity = 1]) =>
        `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`,
    )
    .join('')

/** A soft shadow or glow for `filter="url(#…)"`. */
export function shadow(blur, color = '#000', opacity = 0.3, dx = 0, dy = 0) {
  const id = uid()
  return {
    def: `<filter id="${id}" x="-60%" y="-60%" width="220%" height="220%"><feDropShadow dx="${dx}" dy="${dy}" stdDeviation="${blur}" flood-color="${color}" flood-opacity="${opacity}"/></filter>`,
    use: `filter="url(#${id})"`,
  }
}

export function blur(amount) {
  const id = uid()
  return {
    def: `<filter id="${id}" x="-100%" y="-100%" width="300%" height="300%"><feGaussianBlur stdDeviation="${amount}"/></filter>`,
    use: `filter="url(#${id})"`,
  }
}

/** A star with rounded corners. */
export function star(cx, cy, r, { points = 5, inner = 0.52, round = 0.3, turn = -90, ...attributes } = {}) {
  const corners = []
  for (let i = 0; i < points * 2; i++) {
    const a = ((turn + (i * 180) / points) * Math.PI) / 180
    const length = i % 2 ? r * inner : r
    corners.push([cx + Math.cos(a) * length, cy + Math.sin(a) * length])
  }
  return `<path d="${roundedPath(corners, round)}" ${attrs(attributes)}/>`
}

/** A closed path through the corners, each cut off by `round` (0 to 0.5) of its sides. */
export function roundedPath(corners, round) {
  const at = i => corners[(i + corners.length) % corners.length]
  const mix = (a, b, t) => [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t].map(v => +v.toFixed(3))
  let d = ''
  corners.forEach((corner, i) => {
    const from = mix(corner, at(i - 1), round)
    const to = mix(corner, at(i + 1), round)
    d += `${i ? 'L' : 'M'}${from}Q${corner.map(v => +v.toFixed(3))} ${to}`
  })
  return `${d}Z`
}

export const heartPath =
  'M12 21.2C11.4 21.2 10.9 21 10.4 20.6C5.9 17 1.6 13.4 1.6 8.8C1.6 5.3 4.2 2.8 7.4 2.8C9.2 2.8 10.9 3.6 12 5C13.1 3.6 14.8 2.8 16.6 2.8C19.8 2.8 22.4 5.3 22.4 8.8C22.4 13.4 18.1 17 13.6 20.6C13.1 21 12.6 21.2 12 21.2Z'
export const heart = (cx, cy, size, attributes = {}) =>
  `<path transform="translate(${cx - size / 2} ${cy - size / 2}) scale(${size / 24})" d="${heartPath}" ${attrs(attributes)}/>`

/** A four-pointed sparkle. */
export const sparkle = (cx, cy, r, attributes = {}) => {
  const k = r * 0.16
  return `<path d="M${cx} ${cy - r}Q${cx + k} ${cy - k} ${cx + r} ${cy}Q${cx + k} ${cy + k} ${cx} ${cy + r}Q${cx - k} ${cy + k} ${cx - r} ${cy}Q${cx - k} ${cy - k} ${cx} ${cy - r}Z" ${attrs(attributes)}/>`
}

export const attrs = attributes =>
  Object.entries(attributes)
    .map(([name, value]) => `${name}="${value}"`)
    .join(' ')

export const rect = (x, y, w, h, r, attributes = {}) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" ${attrs(attributes)}/>`
export const circle = (cx, cy, r, attributes = {}) =>
  `<circle cx="${cx}" cy="${cy}" r="${r}" ${attrs(attributes)}/>`
export const path = (d, attributes = {}) => `<path d="${d}" ${attrs(attributes)}/>`

/**
 * `digits` is the number face, `title` the display face for Chinese titles, `text` the plain one. The display face has
 * one weight: a browser that is asked for more smears it.
 */
export const text = (
  x,
  y,
  size,
  value,
  { face = 'text', weight = 700, anchor = 'middle', ...attributes } = {},
) =>
  `<text x="${x}" y="${y}" font-family="${{ digits: 'Barlow', title: 'ZCOOL QingKe HuangYou, Noto Sans CJK SC', text: 'Noto Sans CJK SC' }[face]}" font-size="${size}" font-weight="${face === 'title' ? 400 : weight}" text-anchor="${anchor}" ${attrs(attributes)}>${value}</text>`
