// The live room: controls over moving pictures, hearts, boards and chat.
import { image } from '../kit/brand.mjs'
import { badge, card, control, veiled, wave } from '../kit/parts.mjs'
import {
  blur,
  circle,
  emoji,
  heart,
  icon,
  linear,
  path,
  rect,
  shadow,
  sparkle,
  svg,
  text,
} from '../kit/svg.mjs'

/**
 * Each row holds the two ends of the gradient and the colour of the gleam. The keys also name the
 * pictures, as in light_up_blue, so a new row here adds a picture by itself.
 */
const hearts = {
  blue: ['#8FD8FF', '#2F86F5', '#D9F2FF'],
  green: ['#9BF0B4', '#19B56F', '#DDFBE6'],
  red: ['#FF9DAE', '#F2274F', '#FFE1E6'],
  yellow: ['#FFE27A', '#FF9F1C', '#FFF6D6'],
}

function lightUp(color) {
  const [from, to, shine] = hearts[color]
  const ground = linear(75, from, to)
  return {
    w: 25,
    h: 25,
    body: svg(
      25,
      25,
      `<defs>${ground.def}</defs>${heart(12.5, 12.6, 24, { fill: ground.fill, stroke: '#fff', 'stroke-width': 1.5 })}${path('M5.4 10C5.6 7.6 7 6.1 9 6', { stroke: shine, 'stroke-width': 1.9, 'stroke-linecap': 'round' })}`,
    ),
  }
}

/** The gift button is the one that should be found first. */
function giftButton() {
  // The disc has radius 19 in a box of 38 and touches all four edges; the gift is centred across
  // it, 6.5 + 12.5 = 19.
  const ground = linear(60, '#FFB14D', '#FF3F78')
  return {
    w: 38,
    h: 38,
    body: svg(
      38,
      38,
      `<defs>${ground.def}</defs>${circle(19, 19, 19, { fill: ground.fill })}${emoji('wrapped-gift', { x: 6.5, y: 5.5, size: 25 })}${sparkle(31, 9, 3.6, { fill: '#fff' })}`,
    ),
  }
}

/** A face of the panel switcher: lit when chosen. */
const panelTab = (name, on) => {
  const ground = linear(70, '#FFE27A', '#FFB92E')
  // The chosen face takes the filled form of the sign, the other the outlined form in dimmed
  // white, so a sign needs both "-fill" and "-line" icons.
  const drawn = icon(`${name}-${on ? 'fill' : 'line'}`, {
    x: 1,
    y: 1,
    size: 24,
    color: '#fff',
    opacity: on ? 1 : 0.72,
  })
  // When chosen, the icon's currentColor is swapped for the gradient. Its coordinates are changed
  // from fractions of each shape to user space, so one run of colour crosses the whole sign
  // instead of starting afresh in each shape. Both replacements rely on how linear() writes its
  // tag, with x1, y1, x2 and y2 in that order; if that changes they match nothing and raise no
  // error.
  return {
    w: 26,
    h: 26,
    body: svg(
      26,
      26,
      on
        ? `<defs>${ground.def.replace('<linearGradient', '<linearGradient gradientUnits="userSpaceOnUse"').replace(/x1="[^"]*" y1="[^"]*" x2="[^"]*" y2="[^"]*"/, 'x1="4" y1="2" x2="20" y2="22"')}</defs>${drawn.replaceAll('currentColor', ground.fill)}`
        : drawn,
    ),
  }
}

/** Crowned frames round a picture of 32 points, which lies 2 from the top of a box of 36 × 44. */
const frames = {
  1: ['#FFE88A', '#FFA51F', 'crown'],
  2: ['#EEF1FF', '#9AA6D8', null],
  3: ['#FFD3AA', '#D98446', null],
}
/**
 * place must be the number 1, 2 or 3, not a string, because the ink is chosen with a strict
 * comparison to 2. The ring of radius 16.6 and stroke 2.4 covers 15.4 to 17.8, so it hides the rim
 * of the round picture, whose radius is 16.
 */
function audienceBorder(place) {
  const [from, to] = frames[place]
  const ring = linear(60, from, to, from)
  const crown = linear(90, from, to)
  // Slot 0 is a filler, as places count from 1: place 2 reads '#5A7BFF'.
  const gem = ['', '#FF4F6D', '#5A7BFF', '#3FBF8F'][place]
  return {
    w: 36,
    h: 44,
    body: svg(
      36,
      44,
      `<defs>${ring.def}${crown.def}</defs>${circle(18, 18, 16.6, { stroke: ring.fill, 'stroke-width': 2.4 })}
      <g transform="rotate(-28 18 18)">${path('M11.5 4.6L10 -1.2L14.4 1.4L18 -2.6L21.6 1.4L26 -1.2L24.5 4.6Q18 3 11.5 4.6Z', { fill: crown.fill, stroke: '#fff', 'stroke-width': 0.7, 'stroke-linejoin': 'round', transform: 'translate(0 2.6)' })}${circle(18, 4.1, 1.2, { fill: gem })}</g>
      ${rect(11, 30.6, 14, 9.4, 4.7, { fill: crown.fill, stroke: '#fff', 'stroke-width': 0.8 })}${text(18, 38, 8.2, place, { face: 'digits', weight: 800, fill: place === 2 ? '#4B5690' : '#7A3B00' })}`,
    ),
  }
}

/** Glass cells of the contribution podium; the picture of the winner rises above their top edge. */
function rankCell(place, w, h) {
  // Places count from 1 and the table from 0. A place outside 1 to 3 finds no row and the
  // destructuring throws.
  const [from, to, ink] = [
    ['#FFCF5A', '#FF8A3C', '#FFF0BF'],
    ['#AFC0FF', '#5B73D8', '#EEF2FF'],
    ['#FFB98A', '#C06A45', '#FFE9D8'],
  ][place - 1]
  // Opacity falls from 0.85 to 0.12 down the cell, so whatever lies behind shows through towards
  // its foot. The edge fades the same way.
  const ground = linear(90, [0, from, 0.85], [0.55, to, 0.42], [1, to, 0.12])
  const edge = linear(90, [0, ink, 0.95], [1, ink, 0.05])
  return {
    w,
    h,
    smooth: true,
    body: svg(
      w,
      h,
      `<defs>${ground.def}${edge.def}</defs>${rect(0.6, 0.6, w - 1.2, h - 1.2, 12, { fill: ground.fill, stroke: edge.fill, 'stroke-width': 1.2 })}
      ${text(w - 15, 25, 24, place, { face: 'digits', weight: 800, 'font-style': 'italic', fill: '#fff', 'fill-opacity': 0.55 })}${sparkle(13, 15, 4, { fill: ink, opacity: 0.9 })}${sparkle(w - 12, h - 22, 3, { fill: ink, opacity: 0.5 })}`,
    ),
  }
}

function boardTop() {
  const [w, h] = [375, 340]
  const light = blur(26)
  // Five beams fan out from a point 30 above the top edge, 17 degrees apart, pink and blue in
  // turn. Each makes its own gradient and carries its own defs, so the string can be placed as it
  // is.
  const rays = [-34, -17, 0, 17, 34].map((turn, i) => {
    const beam = linear(90, [0, ['#FFB3E0', '#A9B8FF'][i % 2], 0.5], [1, '#fff', 0])
    return `<defs>${beam.def}</defs><path d="M187 -30L150 330H224Z" transform="rotate(${turn} 187 -30)" fill="${beam.fill}"/>`
  })
  // Ends in the same colour as the last stop of the card, so the foot of the picture closes in one
  // even tone.
  const fade = linear(90, [0, '#020822', 0], [0.62, '#020822', 0], [1, '#020822'])
  // Multiplying and taking the remainder scatters the sparkles without chance, so repeated runs
  // give the same picture. For i = 5: x is 415 % 375 = 40, y is 20 + 235 = 255, the size 2.6 and
  // the opacity 0.25.
  const lights = Array.from({ length: 26 }, (_, i) =>
    sparkle((i * 83) % 375, 20 + ((i * 47) % 250), 1.6 + (i % 4), {
      fill: '#fff',
      opacity: 0.25 + (i % 5) * 0.12,
    }),
  ).join('')
  const inside = `<g ${light.use}>${circle(70, 90, 90, { fill: '#FF5FB4', opacity: 0.5 })}${circle(320, 60, 100, { fill: '#4F8BFF', opacity: 0.5 })}</g>${rays.join('')}${lights}
    ${wave(w, h, 262, 16, { fill: '#fff', 'fill-opacity': 0.07 })}${rect(0, 0, w, h, 0, { fill: fade.fill })}`
  return {
    w,
    h,
    scale: 2,
    quality: 80,
    body: svg(
      w,
      h,
      `<defs>${light.def}${fade.def}</defs>${card(w, h, 0, 90, ['#5B2BC9', '#2A1779', '#020822'], inside)}`,
    ),
  }
}

/**
 * The outer circle is about 383 round (2π × 61), so dashes of 300 and 84 leave a single gap.
 * Turning by n × 120 degrees moves that gap a third of the way with each number.
 */
function countdown(n) {
  const [from, to] = [
    ['#FF7F9C', '#F5315C'],
    ['#FFC24D', '#FF7A2E'],
    ['#8F9BFF', '#7A45FF'],
  ][n - 1]
  const ring = linear(60, from, to)
  const soft = shadow(4, to, 0.6)
  return {
    w: 140,
    h: 140,
    body: svg(
      140,
      140,
      `<defs>${ring.def}${soft.def}</defs><g ${soft.use}>${circle(70, 70, 56, { fill: ring.fill })}</g>${circle(70, 70, 61, { stroke: '#fff', 'stroke-width': 2.5, 'stroke-opacity': 0.85, 'stroke-dasharray': '300 84', 'stroke-linecap': 'round', transform: `rotate(${n * 120} 70 70)` })}
      ${text(70, 102, 92, n, { face: 'digits', weight: 800, fill: '#fff' })}${sparkle(116, 26, 9, { fill: '#FFE27A' })}${sparkle(22, 108, 6, { fill: '#fff' })}`,
    ),
  }
}

/** Kinds of chat lines: coloured when chosen, quiet otherwise; the two grounds are light (ios) and dark (android). */
const kinds = {
  public: ['message-4', '#5EC8FF', '#2F86F5'],
  rocket: ['rocket', '#FF9B6B', '#F5315C'],
  honey: ['heart', '#FF9BC4', '#F0418B'],
  global: ['horn', '#FFD15C', '#FF9A1F'],
}
/**
 * Gives three pictures for each kind, twelve in all. flatMap removes one level of nesting only, so
 * the pairs of name and function stay whole for Object.fromEntries.
 */
const barrage = Object.fromEntries(
  Object.entries(kinds).flatMap(([kind, [sign, ...colors]]) => [
    [image(`barrage_${kind}_enable`), () => badge(`${sign}-fill`, 25, colors, 15)],
    [image(`barrage_${kind}_ios_disable`), () => control(`${sign}-line`, 25, '#8E9098', 20)],
    [image(`barrage_${kind}_android_disable`), () => control(`${sign}-line`, 25, '#C9CBD2', 20)],
  ]),
)

/** The currency: a facetted violet diamond; its sister, earned by broadcasters, is rose. */
export function diamond(size, [light, mid, dark]) {
  // The facets are drawn on a grid of 24 and scaled as a group, so strokes shrink too: at size 13
  // the outline of 1.6 becomes about 0.87. The result is a bare group, which the caller must wrap
  // in an svg, as stone() does.
  const k = size / 24
  return `<g transform="scale(${k})">
    ${path('M6.2 3.5H17.8L22.6 9.6L12 21.6L1.4 9.6Z', { fill: mid, stroke: mid, 'stroke-width': 1.6, 'stroke-linejoin': 'round' })}
    ${path('M6.2 3.5H17.8L15.8 9.6H8.2Z', { fill: light })}${path('M8.2 9.6H15.8L12 21.6Z', { fill: light, 'fill-opacity': 0.55 })}
    ${path('M17.8 3.5L22.6 9.6H15.8Z', { fill: dark, 'fill-opacity': 0.35 })}${path('M15.8 9.6H22.6L12 21.6Z', { fill: dark, 'fill-opacity': 0.55 })}${path('M7.6 5.2L5.2 8.2', { stroke: '#fff', 'stroke-width': 1.3, 'stroke-linecap': 'round' })}</g>`
}
/**
 * Order is light, mid, dark, as diamond() unpacks it: light for the top and left facets, dark for
 * the right ones.
 */
const violetStone = ['#D6C2FF', '#9B6BFF', '#5B2BD9']
const roseStone = ['#FFD0E4', '#FF6FAE', '#D91F6E']
const stone = (size, colors) => ({ w: size, h: size, body: svg(size, size, diamond(size, colors)) })

/**
 * The red dot comes last and its white outline parts it from the bell beneath.
 */
function pushBell() {
  const ground = linear(60, '#FFDF6B', '#FFB41F')
  return {
    w: 35,
    h: 35,
    body: svg(
      35,
      35,
      `<defs>${ground.def}</defs>${circle(17.5, 17.5, 17.5, { fill: ground.fill })}${icon('notification-fill', { x: 6.5, y: 6.5, size: 22, color: '#fff' })}${circle(25, 10, 4, { fill: '#FF3F60', stroke: '#fff', 'stroke-width': 1.4 })}`,
    ),
  }
}

export const pictures = {
  ...Object.fromEntries(Object.keys(hearts).map(color => [image(`light_up_${color}`), () => lightUp(color)])),
  [image('room_chat_icon')]: () => veiled('message-3-line', 38, 23),
  [image('room_close_icon')]: () => veiled('close-line', 38, 22),
  [image('room_second_drawer')]: () => veiled('grid-line', 38, 21),
  [image('room_gift_icon')]: giftButton,
  [image('room_share_icon')]: () => badge('share-forward-line', 40, ['#7FB2FF', '#4A6BF2'], 22),
  [image('anchor_room_chat_icon')]: () => control('edit-2-line', 33, '#fff', 19),
  [image('message_icon')]: () => veiled('message-3-line', 33, 20),
  [image('close_room_icon')]: () => veiled('power-line', 33, 20),
  ...Object.fromEntries(
    [
      ['gift', 'trophy'],
      ['chat', 'message-4'],
      ['tools', 'grid'],
    ].flatMap(([name, sign]) => [
      [image(`${name}_selected`), () => panelTab(sign, true)],
      [image(`${name}_unselected`), () => panelTab(sign, false)],
    ]),
  ),
  ...Object.fromEntries(
    [1, 2, 3].map(place => [image(`audience_border_${place}`), () => audienceBorder(place)]),
  ),
  // The winner's cell is 7.5 taller than the other two and equally wide.
  [image('first_rank')]: () => rankCell(1, 103, 113),
  [image('second_rank')]: () => rankCell(2, 103, 105.5),
  [image('third_rank')]: () => rankCell(3, 103, 105.5),
  'assets/images/gift_rank_top_bg.jpg': boardTop,
  ...Object.fromEntries([1, 2, 3].map(n => [image(`live_start_count_${n}`), () => countdown(n)])),
  [image('room_name_icon')]: () => control('live-fill', 14, '#231815', 13),
  [image('live_end_back')]: () => control('home-4-line', 30, '#fff', 30),
  [image('push_remind_icon')]: pushBell,
  ...barrage,
  [image('diamond_icon')]: () => stone(13, violetStone),
  [image('diamond_xi_icon')]: () => stone(13, roseStone),
  [image('money_icon')]: () => stone(22, violetStone),
}
