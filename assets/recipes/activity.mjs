// The guardian activity, laid out on 375 × 583.
import { image } from '../kit/brand.mjs'
import { card, rimmed, wave } from '../kit/parts.mjs'
import { blur, circle, emoji, linear, rect, shadow, sparkle, svg, text } from '../kit/svg.mjs'
import { emptyScene } from './home.mjs'

const page = name => image(`activity_invite_guard_page_${name}`)

/**
 * Both filters are referred to by generated ids, so their defs have to stand in the same svg as
 * the groups that use them. The card comes first and everything else is passed to it as content.
 */
function ground() {
  const [w, h] = [375, 583]
  const light = blur(30)
  const soft = shadow(4, '#1A0650', 0.35, 0, 4)
  // Wrapping multiples of the index scatters the stars without chance, so a new run draws the same
  // sky. Star 6 lands at x 426 % 375 = 51 and y 258 % 230 = 28, with radius 3.8 and opacity 0.6.
  const stars = Array.from({ length: 34 }, (_, i) =>
    sparkle((i * 71) % w, (i * 43) % 230, 1.6 + (i % 4) * 1.1, {
      fill: '#fff',
      opacity: 0.3 + (i % 4) * 0.15,
    }),
  ).join('')
  return {
    w,
    h,
    scale: 2,
    quality: 80,
    body: svg(
      w,
      h,
      `<defs>${light.def}${soft.def}</defs>${card(w, h, 0, 90, ['#3A2BB8', '#8A3FE0', '#E0529A'], `<g ${light.use}>${circle(60, 90, 90, { fill: '#4F8BFF', opacity: 0.6 })}${circle(330, 150, 90, { fill: '#FF7FB8', opacity: 0.6 })}</g>${stars}<g ${soft.use}>${emoji('ringed-planet', { x: 306, y: 46, size: 62 })}${emoji('red-heart', { x: 10, y: 52, size: 46 })}</g>${wave(w, h, 190, 12, { fill: '#fff', 'fill-opacity': 0.12 })}${wave(w, h, 520, 14, { fill: '#fff', 'fill-opacity': 0.1 }, 0.7)}`)}`,
    ),
  }
}

/** Two thirds of the page wide, between the heart and the planet. */
const title = () => ({
  w: 250,
  h: 90,
  body: svg(
    250,
    90,
    `${rimmed(125.5, 45, 46, '守护星主播', { to: '#FFE08A', rim: '#5B1EB8', width: 8, 'letter-spacing': 1 })}${rect(30, 62, 190, 26, 13, { fill: '#1A0650', 'fill-opacity': 0.4 })}${text(125, 79.8, 14, '完成任务，为 Ta 赢取好礼', { fill: '#fff', weight: 500 })}`,
  ),
})

/**
 * The band has a fixed width and the text is not measured. Four full-width characters at 14.5 take
 * 58 points, from 27 to 85, which leaves room before the sparkles at both ends; a longer title
 * would reach them.
 */
const heading = value => {
  const band = linear(0, '#FF8FB8', '#F5315C')
  return {
    w: 112,
    h: 28,
    body: svg(
      112,
      28,
      `<defs>${band.def}</defs>${rect(0, 0, 112, 28, 14, { fill: band.fill })}${sparkle(14, 14, 5, { fill: '#FFE27A' })}${sparkle(98, 14, 5, { fill: '#FFE27A' })}${text(56, 19.2, 14.5, value, { fill: '#fff', weight: 700 })}`,
    ),
  }
}

/**
 * The values are functions, so nothing is drawn until a caller asks for that picture.
 */
export const pictures = {
  'assets/images/lvlive_activity_invite_guard_page_bg.jpg': ground,
  [page('head')]: title,
  // Round on the left and square on the right: the arc's radius of 13 is half the height.
  [page('rules_bg')]: () => ({
    w: 78,
    h: 26,
    body: svg(78, 26, `<path d="M13 0H78V26H13A13 13 0 0 1 13 0Z" fill="#1A0650" fill-opacity="0.45"/>`),
  }),
  [page('anchor')]: () => heading('守护主播'),
  [page('tasks')]: () => heading('守护任务'),
  [page('reward')]: () => heading('守护奖励'),
  [page('expired')]: () =>
    emptyScene(
      160,
      130,
      `${emoji('hourglass-done', { x: 42, y: 22, size: 78 })}${emoji('wrapped-gift', { x: 98, y: 68, size: 44 })}`,
      '#FFFFFF',
    ),
}
