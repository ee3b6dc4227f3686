// Hall, discovery, search and the overall ranking.
import { image, ink } from '../kit/brand.mjs'
import { card, control, wave } from '../kit/parts.mjs'
import { circle, emoji, heart, icon, linear, path, rect, shadow, sparkle, svg, text } from '../kit/svg.mjs'
import { through, writeSvga } from '../kit/svga.mjs'
import { drawPieces, track } from './animations.mjs'

function startLive() {
  const ground = linear(40, '#FF7F9C', '#F5315C')
  return {
    w: 38,
    h: 30,
    body: svg(
      38,
      30,
      `<defs>${ground.def}</defs>${rect(1, 2, 36, 26, 13, { fill: ground.fill })}${icon('video-camera-fill', { x: 9, y: 4.4, size: 20, color: '#fff' })}`,
    ),
  }
}

/** White on photographs: a thin shadow keeps it readable on a bright one. */
const onPhoto = (w, h, draw) => {
  // The shadow is put on one group around the whole drawing, so a bubble and its dots are shaded
  // together, and its def has to travel in the same body for the group to find it.
  const soft = shadow(0.9, '#000', 0.35, 0, 0.6)
  return { w, h, body: svg(w, h, `<defs>${soft.def}</defs><g ${soft.use}>${draw}</g>`) }
}

const chatBubble = `${path('M15 2.6C22 2.6 27.4 7 27.4 13.2C27.4 19.4 22 23.8 15 23.8C13.9 23.8 12.9 23.7 11.9 23.5C10.4 25 8 26.4 5.6 26.6C5.1 26.6 4.9 26.1 5.2 25.7C6 24.6 6.5 23 6.4 21.4C4 19.4 2.6 16.5 2.6 13.2C2.6 7 8 2.6 15 2.6Z', { fill: '#fff' })}`
const bubbleDots = [9.6, 15, 20.4].map(x => circle(x, 13.3, 1.7, { fill: '#FF5382' })).join('')

/**
 * Each bar is 10 - y tall, so all three stand on the line y = 10: tops at 4.6, 1.4 and 3.4 give
 * heights of 5.4, 8.6 and 6.6.
 */
const living = () => ({
  w: 11,
  h: 11,
  body: svg(
    11,
    11,
    [
      [1.2, 4.6],
      [4.6, 1.4],
      [8, 3.4],
    ]
      .map(([x, y]) => rect(x, y, 1.9, 10 - y, 0.95, { fill: '#fff' }))
      .join(''),
  ),
})

/**
 * Each row holds the figure, two colours for the front, the colour of the top, the outline of the
 * figure and the drop. The keys also end the picture names below.
 */
const places = {
  first: ['1', ['#FFE08A', '#FFB938'], '#FFF3CF', '#B86A00', 0],
  second: ['2', ['#D9DEF6', '#A6AEDD'], '#F1F3FF', '#59629C', 10],
  third: ['3', ['#F9CFA6', '#DFA06A'], '#FFEBD8', '#8F4F1C', 18],
}

/** A step of the winners' stand. */
function pedestal(place) {
  // The box stays 99 by 116 while drop lowers everything but the foot, so steps set side by side
  // share a floor and differ in height. The front runs from 18 to 116 for the first place, 98
  // tall, and from 36 to 116 for the third, 80 tall.
  const [figure, colors, top, dark, drop] = places[place]
  const front = linear(90, [0, colors[0]], [0.7, colors[1]], [1, colors[1], 0.25])
  const [w, h] = [99, 116]
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${front.def}</defs>
      ${path(`M10 ${drop + 4}H89L97 ${drop + 18}H2Z`, { fill: top })}
      ${path(`M2 ${drop + 18}H97V${h}H2Z`, { fill: front.fill })}
      ${text(49.5, drop + 72, 52, figure, { face: 'digits', weight: 800, fill: '#fff', opacity: 0.92, stroke: dark, 'stroke-opacity': 0.16, 'stroke-width': 1.4 })}
      ${sparkle(20, drop + 34, 4.5, { fill: '#fff', opacity: 0.85 })}${sparkle(82, drop + 58, 3.4, { fill: '#fff', opacity: 0.75 })}`,
    ),
  }
}

/**
 * The second colour is also the one the head fades into, so changing it here means changing the
 * page colour under it. The first emoji is the large one, then come left and right.
 */
const heads = {
  daily: ['日榜', ['#6E94FF', '#4F71E1'], ['trophy', 'star', 'sparkles']],
  weekly: ['周榜', ['#D178FF', '#B34FE1'], ['crown', 'gem-stone', 'star']],
  monthly: ['月榜', ['#39309A', '#03031B'], ['rocket', 'ringed-planet', 'glowing-star']],
}

/** Fades into the page colour that the view lays under it. */
function rankingHead(period) {
  const [name, colors, [main, left, right]] = heads[period]
  const soft = shadow(7, '#0A0630', 0.35, 0, 8)
  // The clear stops use the same colour as the solid one, so only the opacity changes. Nothing is
  // covered above 0.72 * 248.5, about 179; the emojis end at 176 or higher and the label at 163,
  // so they stay clear of the fade.
  const fade = linear(90, [0, colors[1], 0], [0.72, colors[1], 0], [1, colors[1]])
  const [w, h] = [375, 248.5]
  const lights = [
    [42, 84, 5],
    [150, 46, 3.4],
    [210, 92, 4],
    [338, 62, 6],
    [186, 150, 3.2],
    [28, 152, 4],
  ]
    .map(([x, y, r]) => sparkle(x, y, r, { fill: '#fff', opacity: 0.75 }))
    .join('')
  // Twelve wedges leave the point (272, 118) every 30 degrees, each 0.2 radians wide. At 300 long,
  // some run past the picture: for i = 6 the first corner lies at x = -28.
  const rays = Array.from(
    { length: 12 },
    (_, i) =>
      `<path d="M272 118L${272 + Math.cos((i * Math.PI) / 6) * 300} ${118 + Math.sin((i * Math.PI) / 6) * 300}L${272 + Math.cos((i * Math.PI) / 6 + 0.2) * 300} ${118 + Math.sin((i * Math.PI) / 6 + 0.2) * 300}Z" fill="#fff" opacity="0.07"/>`,
  ).join('')
  // The order is the stacking: the small emojis overlap the large one, and the fade comes last
  // because it must cover the rays and the wave too.
  const inside = `${rays}${circle(272, 118, 76, { fill: '#fff', 'fill-opacity': 0.1 })}${lights}
    ${wave(w, h, 206, 12, { fill: '#fff', 'fill-opacity': 0.09 })}
    <g ${soft.use}>${emoji(main, { x: 214, y: 58, size: 116 })}</g>
    ${emoji(left, { x: 194, y: 142, size: 34 })}${emoji(right, { x: 318, y: 134, size: 32 })}
    ${text(28, 124, 40, '土豪榜', { face: 'title', anchor: 'start', fill: '#fff', 'letter-spacing': 1 })}
    ${rect(29, 140, 58, 23, 11.5, { fill: '#fff', 'fill-opacity': 0.24 })}${text(58, 156.4, 13, name, { fill: '#fff', weight: 500 })}
    ${rect(0, 0, w, h, 0, { fill: fade.fill })}`
  return { w, h, body: svg(w, h, `<defs>${soft.def}${fade.def}</defs>${card(w, h, 0, 90, colors, inside)}`) }
}

/** The answer to a follow: the white heart fills with red and gives off small ones. It starts empty, over the still heart. */
async function like({ browser }) {
  // At the 30 frames a second set below, this lasts 1.5 seconds. Every track gets the same count,
  // which keeps the layers in step.
  const frames = 45
  const red = linear(90, '#FF7F9C', '#F5214F')
  const small = color => ({ w: 12, h: 12, body: svg(12, 12, heart(6, 6, 12, { fill: color })) })
  const drawn = await drawPieces(browser, {
    heart: {
      w: 34,
      h: 34,
      body: svg(
        34,
        34,
        `<defs>${red.def}</defs>${heart(17, 17, 33, { fill: red.fill })}${path('M7.5 13.5C7.8 10.6 9.8 8.7 12.4 8.6', { stroke: '#fff', 'stroke-opacity': 0.75, 'stroke-width': 2.2, 'stroke-linecap': 'round' })}`,
      ),
    },
    ring: { w: 60, h: 60, body: svg(60, 60, circle(30, 30, 27, { stroke: '#FF8FB0', 'stroke-width': 3.5 })) },
    pink: small('#FF8FB0'),
    gold: small('#FFC83D'),
    violet: small('#B79BFF'),
  })
  const [cx, cy] = [34, 34.2]
  const flying = Array.from({ length: 8 }, (_, i) =>
    track(drawn[['pink', 'gold', 'violet'][i % 3]], frames, t => {
      // Hearts with an even i stop 24 from the centre and those with an odd i at 30, so the burst
      // is not a plain circle.
      const far = through(
        [
          [0.2, 8],
          [0.62, 24 + (i % 2) * 6],
        ],
        t,
      )
      // Eight hearts are 45 degrees apart, and the extra 0.3 radians keeps them off the axes. With
      // i = 0 and far = 24 the heart is at about (56.9, 41.3).
      const a = (i * Math.PI) / 4 + 0.3
      return {
        x: cx + Math.cos(a) * far,
        y: cy + Math.sin(a) * far,
        scale: through(
          [
            [0.2, 0.3],
            [0.4, 0.95],
            [0.75, 0.3],
          ],
          t,
        ),
        alpha: through(
          [
            [0.18, 0],
            [0.26, 1],
            [0.5, 1],
            [0.75, 0],
          ],
          t,
        ),
        turn: (i % 2 ? 40 : -40) * t,
      }
    }),
  )
  // The ring is gone at t = 0.5 and the small hearts at 0.75, while the red heart swings from 1.3
  // through 0.88 and 1.06 to rest at 0.95 from 0.7 on. The clip therefore ends on a still red
  // heart. Its alpha of 0 below t = 0.01 keeps the first frame empty.
  return writeSvga({
    width: 204,
    height: 204,
    fps: 30,
    layers: [
      track(drawn.ring, frames, t => ({
        x: cx,
        y: cy,
        scale: through(
          [
            [0.12, 0.2],
            [0.5, 1.1],
          ],
          t,
        ),
        alpha: through(
          [
            [0.1, 0],
            [0.2, 0.9],
            [0.5, 0],
          ],
          t,
        ),
      })),
      ...flying,
      track(drawn.heart, frames, t => ({
        x: cx,
        y: cy,
        scale: through(
          [
            [0, 0],
            [0.06, 0.1],
            [0.26, 1.3],
            [0.38, 0.88],
            [0.5, 1.06],
            [0.6, 0.95],
            [0.7, 0.95],
          ],
          t,
        ),
        alpha: t < 0.01 ? 0 : 1,
        turn: through(
          [
            [0.1, -14],
            [0.28, 8],
            [0.42, 0],
          ],
          t,
        ),
      })),
    ],
  })
}

function closeRing() {
  return {
    w: 22.5,
    h: 22.5,
    body: svg(
      22.5,
      22.5,
      `${circle(11.25, 11.25, 10.2, { stroke: '#fff', 'stroke-width': 1.4 })}${path('M7.6 7.6L14.9 14.9M14.9 7.6L7.6 14.9', { stroke: '#fff', 'stroke-width': 1.6, 'stroke-linecap': 'round' })}`,
    ),
  }
}

/**
 * The values are functions, so importing this module draws nothing; a picture is made when its
 * entry is called.
 */
export const pictures = {
  [image('search_button')]: () => control('search-line', 21, ink, 23),
  [image('overall_list')]: () => control('trophy-line', 21, ink, 23),
  [image('start_live_button')]: startLive,
  [image('search_icon')]: () => control('search-line', 16, '#A8ABB3', 17),
  [image('like_button')]: () => onPhoto(30, 26.5, heart(15, 13, 29, { fill: '#fff' })),
  // The dots must follow the bubble in the string, or its white would cover them.
  [image('chat_button')]: () => onPhoto(30, 29, chatBubble + bubbleDots),
  [image('living')]: living,
  [image('add_pic')]: () => control('add-line', 30, '#fff', 30),
  ...Object.fromEntries(
    Object.keys(places).map(place => [image(`overall_list_${place}`), () => pedestal(place)]),
  ),
  ...Object.fromEntries(
    Object.keys(heads).map(period => [image(`overall_list_head_${period}`), () => rankingHead(period)]),
  ),
  [image('overall_list_help')]: closeRing,
}

export const files = { 'assets/svga/like.svga': like }
