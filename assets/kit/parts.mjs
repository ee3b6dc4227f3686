// Shapes that several recipes share.
import { circle, icon, linear, path, rect, svg, text, uid } from './svg.mjs'

/** A control on nothing, in a square of `box` points. */
export const control = (name, box, color, size = box) => ({
  w: box,
  h: box,
  body: svg(box, box, icon(name, { x: (box - size) / 2, y: (box - size) / 2, size, color })),
})

/** A white control on a dark veil, for moving pictures behind it. */
export const veiled = (name, box, size = box * 0.6) => ({
  w: box,
  h: box,
  body: svg(
    box,
    box,
    circle(box / 2, box / 2, box / 2, { fill: '#000', 'fill-opacity': 0.3 }) +
      icon(name, { x: (box - size) / 2, y: (box - size) / 2, size, color: '#fff' }),
  ),
})

/** A control on a round of colour. */
export function badge(name, box, colors, size = box * 0.56, color = '#fff') {
  const ground = linear(60, ...colors)
  return {
    w: box,
    h: box,
    body: svg(
      box,
      box,
      `<defs>${ground.def}</defs>${circle(box / 2, box / 2, box / 2, { fill: ground.fill })}${icon(name, { x: (box - size) / 2, y: (box - size) / 2, size, color })}`,
    ),
  }
}

/** Figures and titles with a light body and a coloured rim, readable on any picture. */
export function rimmed(
  x,
  y,
  size,
  value,
  { from = '#FFFFFF', to = '#FFE9A8', rim = '#E0245E', width = size * 0.14, face = 'text', ...rest } = {},
) {
  const body = linear(90, [0.2, from], [0.85, to])
  const draw = attributes => text(x, y, size, value, { face, weight: 800, ...rest, ...attributes })
  return `<defs>${body.def}</defs>${draw({ fill: rim, stroke: rim, 'stroke-width': width, 'stroke-linejoin': 'round' })}${draw({ fill: body.fill })}`
}

/** A card with a gradient, cut to its corners; `inside` is drawn on it. */
export function card(w, h, r, angle, colors, inside = '') {
  const ground = linear(angle, ...colors)
  const clip = uid()
  return `<defs>${ground.def}<clipPath id="${clip}">${rect(0, 0, w, h, r)}</clipPath></defs><g clip-path="url(#${clip})">${rect(0, 0, w, h, 0, { fill: ground.fill })}${inside}</g>`
}

export const wavePath = (w, h, level, height, bend = 0) =>
  `M0 ${level + height * (0.4 - bend)}C${w * 0.16} ${level - height} ${w * 0.34} ${level - height * 0.6} ${w * 0.5} ${level}S${w * 0.84} ${level + height} ${w} ${level - height * (0.2 + bend)}V${h}H0Z`

export const wave = (w, h, level, height, attributes, bend) =>
  path(wavePath(w, h, level, height, bend), attributes)
