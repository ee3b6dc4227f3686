// Links and PK between broadcasters: blue is home, red is away.
import { image } from '../kit/brand.mjs'
import { card, rimmed, wave } from '../kit/parts.mjs'
import {
  blur,
  circle,
  emoji,
  icon,
  linear,
  path,
  radial,
  rect,
  shadow,
  sparkle,
  svg,
  text,
} from '../kit/svg.mjs'

/**
 * Both palettes run from light to dark. letter() fills with the first two colours and shadows with
 * the third, invite() takes the first two, and the info plates take them by index, so reordering a
 * palette changes them all.
 */
const blue = ['#39D2FF', '#2F62F2', '#1B2F9E']
const red = ['#FF8A5C', '#F5315C', '#8F0F3F']

const plate = (w, h, r, angle, colors, inside = '') => ({
  w,
  h,
  body: svg(w, h, card(w, h, r, angle, colors, inside)),
})

/**
 * lean shifts the glyph sideways from the middle of the box, 19: the V with 1 sits at 20, the S
 * with -1 at 18.
 */
function letter(value, colors, lean) {
  const body = linear(80, '#FFFFFF', colors[0], colors[1])
  const soft = shadow(1.6, colors[2], 0.9)
  return {
    w: 38,
    h: 45,
    body: svg(
      38,
      45,
      `<defs>${body.def}${soft.def}</defs><g ${soft.use}>${text(19, 39, 46, value, { face: 'digits', weight: 800, 'font-style': 'italic', fill: body.fill, stroke: '#fff', 'stroke-width': 1, transform: `translate(${lean} 0)` })}</g>`,
    ),
  }
}

const blood = colors => {
  // This gloss is laid over the coloured card, white thinning from 0.55 to 0.05 halfway and then a
  // touch of black, so one overlay serves bars of any colour.
  const shine = linear(90, [0, '#fff', 0.55], [0.5, '#fff', 0.05], [1, '#000', 0.12])
  return {
    w: 375,
    h: 18,
    body: svg(
      375,
      18,
      `<defs>${shine.def}</defs>${card(375, 18, 0, 0, colors)}${rect(0, 0, 375, 18, 0, { fill: shine.fill })}`,
    ),
  }
}

function bloodLight() {
  // The last stop has opacity 0, so the ellipse it fills fades out instead of ending in a hard
  // outline.
  const light = radial(0.5, 0.5, 0.5, [0, '#fff'], [0.35, '#FFF3B0', 0.9], [1, '#FFC83D', 0])
  return {
    w: 40,
    h: 40,
    smooth: true,
    body: svg(
      40,
      40,
      `<defs>${light.def}</defs><ellipse cx="20" cy="20" rx="9" ry="20" fill="${light.fill}"/>${sparkle(20, 20, 15, { fill: '#fff' })}`,
    ),
  }
}

/**
 * The letters stand 0.3 of size to either side of the middle, with the baseline 0.36 of size below
 * it. For bolt(45, 36, 31) that puts P at 13.2, K at 31.8 and the baseline at 29.16. K is drawn
 * second and lies over P where they meet.
 */
function bolt(w, h, size) {
  const soft = shadow(2, '#2A0A4F', 0.55, 0, 1.5)
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${soft.def}</defs><g ${soft.use}>${rimmed(w / 2 - size * 0.3, h / 2 + size * 0.36, size, 'P', { face: 'digits', to: '#7FDCFF', rim: '#2347D9', 'font-style': 'italic' })}${rimmed(w / 2 + size * 0.3, h / 2 + size * 0.36, size, 'K', { face: 'digits', to: '#FFB08A', rim: '#E0245E', 'font-style': 'italic' })}</g>`,
    ),
  }
}

/** Words of the result, on a ribbon. */
function result(value, colors, sign) {
  const ribbon = linear(0, ...colors)
  // The second colour serves as shadow and as rim of the words, so callers pass the lighter colour
  // first and the darker one second.
  const soft = shadow(2.5, colors[1], 0.5, 0, 2)
  return {
    w: 126,
    h: 70,
    body: svg(
      126,
      70,
      `<defs>${ribbon.def}${soft.def}</defs><g ${soft.use}>${path('M8 34L118 34L110 47L118 60H8L16 47Z', { fill: ribbon.fill })}</g>${emoji(sign, { x: 43, y: 0, size: 40 })}${rimmed(63, 58, 30, value, { rim: colors[1], width: 5 })}`,
    ),
  }
}

/**
 * Paint order matters here. The crown reaches down to y 27 while the ring's outer edge starts at
 * 43 - 21.6 - 1.7 = 19.7, so the ring crosses the crown's foot; the ribbon, from y 61, then covers
 * the ring's lowest part.
 */
function mvp() {
  const ring = linear(60, '#FFF0B0', '#FFA51F', '#FFE27A')
  return {
    w: 84,
    h: 80,
    body: svg(
      84,
      80,
      `<defs>${ring.def}</defs>${emoji('crown', { x: 27, y: -3, size: 30 })}${circle(42, 43, 21.6, { stroke: ring.fill, 'stroke-width': 3.4 })}${path('M14 61H70L64 69L70 77H14L20 69Z', { fill: ring.fill })}${text(42, 74, 14, 'MVP', { face: 'digits', weight: 800, 'font-style': 'italic', fill: '#8A3B00' })}`,
    ),
  }
}

function battleGround() {
  const [w, h] = [375, 812]
  const soft = blur(30)
  // Rays around the point (187, 330), from radius 60 out to 620, which is past the farthest corner
  // of the page, about 517 away. Eighteen steps of 0.35 radians make 6.3, just over a full turn,
  // so the spacing looks even all round. Widths cycle through 5, 11 and 17.
  const lines = Array.from({ length: 18 }, (_, i) =>
    path(
      `M${187 + Math.cos(i * 0.35) * 60} ${330 + Math.sin(i * 0.35) * 60}L${187 + Math.cos(i * 0.35) * 620} ${330 + Math.sin(i * 0.35) * 620}`,
      { stroke: '#fff', 'stroke-width': 5 + (i % 3) * 6, 'stroke-opacity': 0.045 },
    ),
  ).join('')
  return {
    w,
    h,
    scale: 2,
    quality: 78,
    body: svg(
      w,
      h,
      `<defs>${soft.def}</defs>${card(w, h, 0, 20, ['#15247F', '#3A1A78', '#7A1248'], `<g ${soft.use}>${circle(30, 240, 170, { fill: '#2F7BF0', opacity: 0.65 })}${circle(350, 300, 170, { fill: '#F5315C', opacity: 0.6 })}</g>${lines}${wave(w, h, 690, 22, { fill: '#fff', 'fill-opacity': 0.05 })}${wave(w, h, 740, 20, { fill: '#fff', 'fill-opacity': 0.06 }, 0.8)}`)}`,
    ),
  }
}

/**
 * things lists emoji as [name, x, y, size] in points of the card. The pale circle behind them
 * scales with the card: at 343 by 122 its centre is near (288, 54), close to the middle of the
 * hearts at (290, 60).
 */
const choice = (w, h, colors, things) => {
  const soft = shadow(3, '#14063A', 0.35, 0, 3)
  const drawn = things.map(([name, x, y, size]) => emoji(name, { x, y, size })).join('')
  return {
    w,
    h,
    scale: 2,
    body: svg(
      w,
      h,
      `<defs>${soft.def}</defs>${card(w, h, 10, 20, colors, `${circle(w * 0.84, h * 0.44, h * 0.58, { fill: '#fff', 'fill-opacity': 0.13 })}${wave(w, h, h * 0.84, 6, { fill: '#fff', 'fill-opacity': 0.12 })}<g ${soft.use}>${drawn}</g>`)}`,
    ),
  }
}

const invite = (sign, on) => {
  // The sign picks the palette only while the button is on: sword gives red, anything else blue.
  // When off, both signs share the same greys. The slice leaves out the dark third colour.
  const colors = on ? (sign === 'sword' ? red.slice(0, 2) : blue.slice(0, 2)) : ['#4A4A55', '#3A3A44']
  return {
    w: 140,
    h: 44,
    body: svg(
      140,
      44,
      card(
        140,
        44,
        22,
        0,
        colors,
        icon(`${sign}-line`, { x: 16, y: 11, size: 22, color: on ? '#fff' : '#979699' }),
      ),
    ),
  }
}

/**
 * The radius of 26.5 plus half the stroke of 2 gives 27.5, half the box, so the outline just fits
 * without being cut.
 */
function unknown() {
  const ground = linear(60, '#FF8FB0', '#F5315C')
  return {
    w: 55,
    h: 55,
    body: svg(
      55,
      55,
      `<defs>${ground.def}</defs>${circle(27.5, 27.5, 26.5, { fill: ground.fill, stroke: '#fff', 'stroke-opacity': 0.6, 'stroke-width': 2 })}${text(27.5, 40, 34, '?', { face: 'digits', weight: 800, fill: '#fff' })}`,
    ),
  }
}

/**
 * The bubble is 32 high with ends of radius 16; the remaining 6 points hold the pointer, whose tip
 * at x 103 is the middle of 206.
 */
const tip = () => {
  const ground = linear(0, '#FF7F9C', '#B04BF0')
  return {
    w: 206,
    h: 38,
    body: svg(
      206,
      38,
      `<defs>${ground.def}</defs>${path('M16 0H190A16 16 0 0 1 190 32H112L103 38L94 32H16A16 16 0 0 1 16 0Z', { fill: ground.fill })}${emoji('sparkles', { x: 9, y: 5.5, size: 21 })}`,
    ),
  }
}

/**
 * Values are functions, so loading the module draws nothing; a picture is built when its function
 * is called. Keys must stay unique, because a repeated key silently replaces the earlier recipe.
 */
export const pictures = {
  [image('pk_blood_blue')]: () => blood(['#1F5BF0', '#39D2FF']),
  [image('pk_blood_red')]: () => blood(['#FF8A5C', '#F2274F']),
  [image('pk_blood_light')]: bloodLight,
  [image('pk_status_bg')]: () => ({
    w: 85,
    h: 21,
    body: svg(
      85,
      21,
      path('M0 0H85L76 16A8 8 0 0 1 69 21H16A8 8 0 0 1 9 16Z', { fill: '#1A0F3D', 'fill-opacity': 0.82 }),
    ),
  }),
  [image('pk_v')]: () => letter('V', blue, 1),
  [image('pk_s')]: () => letter('S', red, -1),
  [image('pk_icon_big')]: () => bolt(45, 36, 31),
  // Two plates of 187.5 make up 375. Blue is listed dark to light and red light to dark, so the
  // bright ends face each other when blue stands on the left.
  [image('pk_blue_info_bg')]: () => plate(187.5, 60, 0, 0, [blue[2], blue[1], blue[0]]),
  [image('pk_red_info_bg')]: () => plate(187.5, 60, 0, 0, [red[0], red[1], red[2]]),
  [image('pk_victory')]: () => result('胜利', ['#FFB92E', '#E0581F'], 'trophy'),
  [image('pk_lose')]: () => result('惜败', ['#8F9BC9', '#4B5690'], 'white-flag'),
  [image('pk_equles')]: () => ({
    w: 96,
    h: 28,
    body: svg(
      96,
      28,
      card(96, 28, 14, 0, ['#2F7BF0', '#A34BE0', '#F5315C']) +
        rimmed(48, 21, 20, '平局', { rim: '#5B1E9E', width: 3.4 }),
    ),
  }),
  [image('pk_mvp')]: mvp,
  [image('pk_btn_bg')]: () => plate(100, 36, 18, 0, ['#FF7F9C', '#B04BF0']),
  [image('pk_tips_bg')]: tip,
  [image('pk_matching_bg')]: () => ({
    w: 268,
    h: 245,
    scale: 2,
    body: svg(
      268,
      245,
      card(
        268,
        245,
        16,
        60,
        ['#3F63F2', '#7A3FE0', '#E03A86'],
        `${[40, 74, 108].map(r => circle(134, 128, r, { stroke: '#fff', 'stroke-opacity': 0.2, 'stroke-width': 1.5 })).join('')}${sparkle(30, 40, 6, { fill: '#fff', opacity: 0.8 })}${sparkle(238, 200, 8, { fill: '#fff', opacity: 0.7 })}`,
      ),
    ),
  }),
  [image('pk_avator_unknown')]: unknown,
  [image('fist_blood_user')]: () => ({
    w: 44,
    h: 12,
    body: svg(
      44,
      12,
      card(44, 12, 6, 0, ['#FF8A3C', '#F01F3C'], text(22, 9.2, 8.4, '首杀', { fill: '#fff', weight: 700 })),
    ),
  }),
  'assets/images/lvlive_room_pk_bg.jpeg': battleGround,
  [image('invite_pk_from_link_bg')]: () => plate(100, 27, 13.5, 0, ['#FF8A5C', '#F5315C']),
  [image('link2pk_red')]: () => ({
    w: 70,
    h: 65,
    body: svg(70, 65, emoji('boxing-glove', { x: 3, y: 0, size: 64 })),
  }),
  // The same glove as the red one, mirrored and with its hue turned, in the same box and position,
  // so the two match as a pair.
  [image('link2pk_blue')]: () => ({
    w: 70,
    h: 65,
    body: svg(
      70,
      65,
      `<g style="filter:hue-rotate(215deg)">${emoji('boxing-glove', { x: 3, y: 0, size: 64, flip: true })}</g>`,
    ),
  }),
  // The wide card equals two narrow ones of 166 plus a gap of 11.
  [image('friend_link_bg')]: () => choice(343, 122, ['#7A5BFF', '#C257E8'], [['two-hearts', 252, 22, 76]]),
  [image('random_pk_bg')]: () => choice(166, 122, ['#FF8A5C', '#F0315F'], [['crossed-swords', 96, 34, 62]]),
  [image('random_link_bg')]: () => choice(166, 122, ['#39BFFF', '#3F63F2'], [['ringed-planet', 94, 34, 64]]),
  [image('invite_pk_normal')]: () => invite('sword', true),
  [image('invite_pk_disable')]: () => invite('sword', false),
  [image('invite_link_normal')]: () => invite('link', true),
  [image('invite_link_disable')]: () => invite('link', false),
}
