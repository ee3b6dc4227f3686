// Gifts, barrages and prizes in a room.
import { image } from '../kit/brand.mjs'
import { card, control, rimmed, wave } from '../kit/parts.mjs'
import {
  circle,
  emoji,
  heart,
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
import { diamond } from './room.mjs'

const violetStone = ['#D6C2FF', '#9B6BFF', '#5B2BD9']

/** Round grounds of the combo button; views draw the ring and the words. */
function combo(size, rim) {
  const ground = linear(70, '#FF8FB0', '#F5315C', '#A32BE0')
  const shine = linear(90, [0, '#fff', 0.5], [0.6, '#fff', 0])
  return {
    w: size,
    h: size,
    smooth: true,
    body: svg(
      size,
      size,
      `<defs>${ground.def}${shine.def}</defs>${circle(size / 2, size / 2, size / 2 - rim, { fill: ground.fill })}<ellipse cx="${size / 2}" cy="${size * 0.32}" rx="${size * 0.34}" ry="${size * 0.2}" fill="${shine.fill}"/>`,
    ),
  }
}

const word = (w, h, value, size, options) => ({
  w,
  h,
  body: svg(w, h, rimmed(w / 2, h * 0.5 + size * 0.36, size, value, options)),
})

/** A mark beside the great gift counts. */
function special(colors, label) {
  const ground = linear(0, ...colors)
  return {
    w: 30,
    h: 14,
    body: svg(
      30,
      14,
      `<defs>${ground.def}</defs>${path('M7 0H23A7 7 0 0 1 23 14H0V7A7 7 0 0 1 7 0Z', { fill: ground.fill })}${text(15, 10.4, 8.6, label, { fill: '#fff', weight: 700 })}`,
    ),
  }
}

/** Wings round the sender of a site-wide horn; the portrait is 35 across, in the middle of 54. */
function hornHead() {
  const ring = linear(60, '#FFF0B0', '#FFA51F', '#FFE27A')
  const flame = linear(90, '#FF7A3C', '#F01F3C')
  return {
    w: 54,
    h: 54,
    body: svg(
      54,
      54,
      `<defs>${ring.def}${flame.def}</defs>${[0, 45, 90, 135, 180, 225, 270, 315].map(turn => path('M27 1L32 10H22Z', { fill: flame.fill, transform: `rotate(${turn} 27 27)` })).join('')}${circle(27, 27, 20.2, { stroke: ring.fill, 'stroke-width': 4.6 })}${emoji('crown', { x: 17, y: -2.5, size: 20 })}`,
    ),
  }
}

function prizeGround() {
  const edge = linear(0, '#FFE27A', '#FFB01F', '#FFE27A')
  return {
    w: 190,
    h: 58,
    body: svg(
      190,
      58,
      `<defs>${edge.def}</defs>${card(190, 58, 14, 0, ['#B7224F', '#F2405E', '#8A2BD9'], `${circle(166, 20, 36, { fill: '#fff', 'fill-opacity': 0.12 })}${sparkle(176, 14, 6, { fill: '#FFE27A' })}${sparkle(14, 46, 4, { fill: '#FFE27A' })}`)}${rect(1, 1, 188, 56, 13, { stroke: edge.fill, 'stroke-width': 2 })}`,
    ),
  }
}

const rays = (size, count, color) => {
  const beam = radial(0.5, 0.5, 0.5, [0, color, 0.85], [0.5, color, 0.4], [1, color, 0])
  const c = size / 2
  const wedge = Math.PI / count / 2.4
  const one = Array.from({ length: count }, (_, i) => {
    const a = (i * 2 * Math.PI) / count
    return `M${c} ${c}L${c + Math.cos(a - wedge) * c} ${c + Math.sin(a - wedge) * c}L${c + Math.cos(a + wedge) * c} ${c + Math.sin(a + wedge) * c}Z`
  })
  return `<defs>${beam.def}</defs>${path(one.join(''), { fill: beam.fill })}`
}

function winBanner() {
  const soft = shadow(4, '#3A0A1E', 0.4, 0, 4)
  const edge = linear(90, '#FFF0B0', '#FFA51F')
  return {
    w: 355,
    h: 150,
    scale: 2,
    body: svg(
      355,
      150,
      `<defs>${soft.def}${edge.def}</defs><g ${soft.use}>${rect(8, 34, 339, 104, 22, { fill: edge.fill })}</g><g transform="translate(12 38)">${card(331, 96, 18, 90, ['#F2405E', '#B0124F'], `${wave(331, 96, 74, 9, { fill: '#fff', 'fill-opacity': 0.1 })}${sparkle(24, 22, 6, { fill: '#FFE27A' })}${sparkle(304, 70, 7, { fill: '#FFE27A' })}`)}</g>${emoji('trophy', { x: 147, y: 0, size: 62 })}${emoji('party-popper', { x: 8, y: 10, size: 46, flip: true })}${emoji('party-popper', { x: 300, y: 10, size: 46 })}`,
    ),
  }
}

function winBoardTop() {
  const soft = shadow(4, '#6A2A00', 0.35, 0, 4)
  return {
    w: 290,
    h: 130,
    scale: 2,
    body: svg(
      290,
      130,
      `<defs>${soft.def}</defs><g transform="translate(35 -50)">${rays(220, 12, '#FFD35C')}</g><g ${soft.use}>${emoji('wrapped-gift', { x: 93, y: 8, size: 104 })}</g>${emoji('sparkles', { x: 190, y: 4, size: 44 })}${emoji('confetti-ball', { x: 44, y: 40, size: 50 })}${emoji('coin', { x: 200, y: 74, size: 40 })}`,
    ),
  }
}

const button = (w, h, colors) => ({ w, h, body: svg(w, h, card(w, h, h / 2, 0, colors)) })

export const pictures = {
  [image('gift_special')]: () => special(['#FF8A3C', '#F2274F'], '一生'),
  [image('gift_special2')]: () => special(['#B07BFF', '#7A45FF'], '特效'),
  [image('gift_continue_send')]: () => combo(78, 2),
  [image('gift_continue_send_room')]: () => combo(60, 1),
  [image('gift_continue_send_text')]: () => word(23, 12.5, '连送', 10.5, { rim: '#A3123B', width: 2 }),
  [image('gift_bubble_continue')]: () => word(34, 16, '连送', 14, { rim: '#F2405E', width: 2.6 }),
  [image('gfit_bubble_prize_bg')]: prizeGround,
  [image('giftwall_help')]: () => control('question-line', 18, '#fff', 19),
  [image('barrage_head_plat')]: hornHead,
  [image('barrage_tail_plat')]: () => ({
    w: 25,
    h: 25,
    body: svg(25, 25, emoji('megaphone', { size: 25, flip: true })),
  }),
  [image('barrage_tail_dot_plat')]: () => ({
    w: 7,
    h: 7,
    body: svg(7, 7, circle(3.5, 3.5, 3, { fill: '#FFE27A', stroke: '#fff', 'stroke-width': 1 })),
  }),
  [image('barrage_choice_plat')]: () => word(42, 16, '全站', 14, { rim: '#F01F3C', width: 3 }),
  [image('barrage_tail_rock')]: () => ({
    w: 45,
    h: 30,
    body: svg(45, 30, emoji('rocket', { x: 6, y: -1, size: 31, turn: -135 })),
  }),
  [image('barrage_choice_rock')]: () => word(40, 16, '火箭', 14, { rim: '#8A1FC9', width: 3 }),
  [image('honey_friend_privilege_chat')]: () => ({
    w: 35,
    h: 18,
    body: svg(
      35,
      18,
      heart(7.5, 9, 14, { fill: '#FF5C9E' }) + rimmed(24.5, 13.6, 12, '蜜友', { rim: '#E0317A', width: 2.4 }),
    ),
  }),
  [image('win_broadcast_bg')]: winBanner,
  [image('win_broadcast_bg_rotation')]: () => ({
    w: 300,
    h: 300,
    scale: 2,
    body: svg(300, 300, rays(300, 14, '#FFD35C')),
  }),
  [image('win_board_top_bg')]: winBoardTop,
  [image('win_board_button')]: () => button(192, 46, ['#FF8FA8', '#F5315C']),
  [image('win_boarddiamond_icon')]: () => ({ w: 40, h: 40, body: svg(40, 40, diamond(40, violetStone)) }),
  [image('noble_default')]: () => ({
    w: 20,
    h: 20,
    body: svg(
      20,
      20,
      `${circle(10, 10, 10, { fill: '#4A4560' })}${icon('vip-2-fill', { x: 3.4, y: 3.2, size: 13.2, color: '#C9BFE6' })}`,
    ),
  }),
}
