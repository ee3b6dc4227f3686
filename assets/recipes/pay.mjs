// Paying, close friends and nobility.
import { image } from '../kit/brand.mjs'
import { badge, card, control, rimmed, wave } from '../kit/parts.mjs'
import { blur, circle, emoji, heart, icon, linear, path, radial, shadow, sparkle, svg } from '../kit/svg.mjs'
import { emptyScene } from './home.mjs'

/**
 * Fills the lower right half of the square, with that corner rounded by 6 to follow a rounded
 * tile, and puts the check mark inside it. The upper left half stays transparent.
 */
const corner = colors => {
  const ground = linear(45, ...colors)
  return {
    w: 20,
    h: 20,
    body: svg(
      20,
      20,
      `<defs>${ground.def}</defs>${path('M20 0V14A6 6 0 0 1 14 20H0Z', { fill: ground.fill })}${path('M9.6 13.6L12 16L16.6 10.8', { stroke: '#fff', 'stroke-width': 1.9, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}`,
    ),
  }
}

/** Rose evening with floating hearts; the ground of every close-friend card. */
function honeyCard(w, h, r, { things = [], colors = ['#FF8FB8', '#C94BD9', '#5B2BB8'], quality } = {}) {
  const soft = shadow(4, '#3A0650', 0.35, 0, 4)
  const light = blur(22)
  // Remainders scatter the sixteen hearts the same way each time and fit them to any card size. On
  // a card of 314 by 430, i = 5 gives x = 485 % 314 + 4 = 175, y = 305 * 0.95 + 8 = 297.75, a size
  // of 14 and an opacity of 0.18.
  const hearts = Array.from({ length: 16 }, (_, i) =>
    heart(((i * 97) % w) + 4, ((i * 61) % h) * 0.95 + 8, 8 + (i % 4) * 6, {
      fill: '#fff',
      opacity: 0.08 + (i % 3) * 0.05,
    }),
  ).join('')
  // Each thing is a name, left, top and size in the units of the card. Without things this is an
  // empty string and the card shows hearts and waves alone.
  const drawn = things.map(([name, x, y, size]) => emoji(name, { x, y, size })).join('')
  return {
    w,
    h,
    scale: 2,
    quality,
    body: svg(
      w,
      h,
      `<defs>${soft.def}${light.def}</defs>${card(w, h, r, 70, colors, `<g ${light.use}>${circle(w * 0.8, h * 0.12, w * 0.3, { fill: '#FFD9A8', opacity: 0.5 })}</g>${hearts}${wave(w, h, h * 0.82, h * 0.03, { fill: '#fff', 'fill-opacity': 0.08 })}${wave(w, h, h * 0.9, h * 0.03, { fill: '#fff', 'fill-opacity': 0.09 }, 0.8)}<g ${soft.use}>${drawn}</g>`)}`,
    ),
  }
}

/**
 * The icon is 30 high and starts at the top, so it fills the default height exactly; only its
 * place across follows the width.
 */
const privilege = (sign, w = 60, h = 30) => ({
  w,
  h,
  body: svg(w, h, icon(sign, { x: w / 2 - 15, y: 0, size: 30, color: '#fff' })),
})

/**
 * The light tone comes first and the deeper one second; the functions below pick them by index.
 */
const gold = ['#FBE7BE', '#E2B368']
/**
 * A thin taper that swells towards a small diamond, made as a mirrored pair to flank a title. At
 * 70 by 7 the plain one tapers up to 64 and has its diamond from 65 to 70; flipped, the diamond
 * takes 0 to 5 and the taper starts at 6.
 */
const line = (w, h, colors, flip) => {
  const fade = linear(flip ? 180 : 0, [0, colors[0], 0], [1, colors[1]])
  const x = flip ? 2.5 : w - 2.5
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${fade.def}</defs>${path(flip ? `M6 ${h / 2 - 0.6}L${w} ${h / 2}L6 ${h / 2 + 0.6}Z` : `M0 ${h / 2}L${w - 6} ${h / 2 - 0.6}V${h / 2 + 0.6}Z`, { fill: colors[1] })}${path(`M${x - 2.5} ${h / 2}L${x} ${h / 2 - 2.5}L${x + 2.5} ${h / 2}L${x} ${h / 2 + 2.5}Z`, { fill: colors[1] })}`,
    ),
  }
}

/** Dark velvet with a golden light. */
function velvet(w, h, r) {
  // The middle stop drops quickly to 0.16, so the gold is strongest at the centre and trails off
  // in a wide, faint rim.
  const light = radial(0.5, 0.5, 0.5, [0, '#E2B368', 0.5], [0.5, '#E2B368', 0.16], [1, '#E2B368', 0])
  // Places are shares of the width and height and only the last number is a size, so the stars
  // spread over the page ground and the smaller dialogs alike. On a width of 375, 0.88 puts one at
  // 330.
  const stars = [
    [0.12, 0.2, 6],
    [0.88, 0.34, 5],
    [0.2, 0.62, 4],
    [0.8, 0.12, 3.4],
  ]
    .map(([x, y, size]) => sparkle(w * x, h * y, size, { fill: gold[0], opacity: 0.75 }))
    .join('')
  return {
    w,
    h,
    scale: 2,
    smooth: true,
    body: svg(
      w,
      h,
      `<defs>${light.def}</defs>${card(w, h, r, 80, ['#3F3B50', '#24212E'], `${circle(w / 2, h * 0.34, w * 0.72, { fill: light.fill })}${wave(w, h, h * 0.8, 10, { fill: gold[1], 'fill-opacity': 0.07 })}${wave(w, h, h * 0.9, 8, { fill: gold[1], 'fill-opacity': 0.07 }, 0.8)}${stars}`)}`,
    ),
  }
}

/**
 * Takes no rank, unlike the numbered crests of the nobles: a dark ground with a crown stands for
 * nobility as a whole.
 */
function crest() {
  const ring = linear(60, '#FFF3C4', '#D9A54B', '#FFE9A3')
  const ground = linear(70, '#5A5370', '#2A2638')
  return {
    w: 105,
    h: 105,
    body: svg(
      105,
      105,
      `<defs>${ring.def}${ground.def}</defs>${circle(52.5, 52.5, 47, { fill: ground.fill, stroke: ring.fill, 'stroke-width': 4 })}${circle(52.5, 52.5, 40, { stroke: ring.fill, 'stroke-width': 1, 'stroke-dasharray': '2 4' })}${emoji('crown', { x: 20, y: 18, size: 65 })}`,
    ),
  }
}

export const pictures = {
  // The same corner serves under two names, so a change for one list has to be repeated for the
  // other.
  [image('pay_choose')]: () => corner(['#FFC83D', '#FF9F1C']),
  [image('diamond_choose')]: () => corner(['#FFC83D', '#FF9F1C']),
  // The same colour twice makes a gradient that looks flat.
  [image('py_wxi')]: () => badge('wechat-pay-fill', 26, ['#2DC14A', '#2DC14A'], 17),
  [image('pay_zfb')]: () => badge('alipay-fill', 26, ['#2F7BF5', '#2F7BF5'], 17),
  // Both empty states share size and tint and differ only in their emoji, which overlap so that
  // the second lies on the first.
  [image('honey_friend_no_data')]: () =>
    emptyScene(
      150,
      120,
      `${emoji('two-hearts', { x: 36, y: 18, size: 78 })}${emoji('megaphone', { x: 96, y: 66, size: 40 })}`,
      '#FFE3EF',
    ),
  [image('pay_honey_friend_no_data')]: () =>
    emptyScene(
      150,
      120,
      `${emoji('heart-with-ribbon', { x: 36, y: 18, size: 78 })}${emoji('rose', { x: 98, y: 62, size: 42 })}`,
      '#FFE3EF',
    ),
  [image('honey_friend_first_up_bg')]: () =>
    honeyCard(314, 430, 16, {
      things: [
        // Beside the portrait: the offer runs across the card above it.
        ['heart-with-ribbon', 234, 130, 60],
        ['rose', 24, 134, 52],
      ],
    }),
  [image('honey_friend_first_up_title')]: () => ({
    w: 109.5,
    h: 30.5,
    body: svg(109.5, 30.5, rimmed(54.7, 24, 24, '首充蜜友', { rim: '#C2267A', width: 4 })),
  }),
  // No things are given, so the middle stays free for what the dialog puts there.
  [image('honey_friend_normal_bg')]: () => honeyCard(314, 339, 16),
  'assets/images/lvlive_honey_friend_guide_open_bg.jpg': () => honeyCard(375, 575, 0, { quality: 78 }),
  'assets/images/lvlive_barrage_honey_dialog_bg.jpg': () => {
    // honeyCard has no place for a title, so the finished drawing is taken and the title is added
    // afterwards.
    const drawn = honeyCard(300, 150, 0, {
      things: [
        ['two-hearts', 108, 14, 76],
        ['speech-balloon', 172, 10, 41],
      ],
      quality: 80,
    })
    // The pattern is tied to the end of the string, so only the outermost closing tag is replaced.
    // The title thus becomes the last element and lies above the card, while size, scale and
    // quality are carried over.
    return {
      ...drawn,
      body: drawn.body.replace(
        /<\/svg>$/,
        `${rimmed(150, 124, 25, '蜜友专属弹幕', { rim: '#B0267A', width: 5 })}</svg>`,
      ),
    }
  },
  [image('honey_friend_privilege_photo')]: () => privilege('pic-line'),
  [image('honey_friend_privilege_icon')]: () => privilege('badge-line'),
  [image('honey_friend_privilege_chat_enable')]: () => privilege('danmaku-line'),
  // Words instead of a sign, hence the wider box; the height of 30 matches the three icons above,
  // so they line up in a row.
  [image('honey_friend_privilege_tip')]: () => ({
    w: 80,
    h: 30,
    body: svg(80, 30, rimmed(40, 22, 18, '蜜友特权', { rim: '#B0267A', width: 3.4 })),
  }),
  [image('dark_answer_question')]: () => control('question-line', 16, '#fff'),
  [image('noble_bg')]: () => velvet(375, 330, 0),
  [image('noble_privilege_bg')]: () => ({
    w: 375,
    h: 560,
    scale: 2,
    body: svg(
      375,
      560,
      card(
        375,
        560,
        16,
        90,
        ['#FBF0DC', '#F2DDB8'],
        `${wave(375, 560, 500, 14, { fill: '#fff', 'fill-opacity': 0.35 })}${circle(330, 60, 90, { fill: '#fff', 'fill-opacity': 0.3 })}`,
      ),
    ),
  }),
  // The left line has its diamond at the right end and the right line at the left end, so both
  // point inwards at the title between them.
  [image('noble_gold_left_line')]: () => line(70, 7, gold),
  [image('noble_gold_right_line')]: () => line(70, 7, gold, true),
  [image('noble_black_left_line')]: () => line(70, 7, ['#524D49', '#524D49']),
  [image('noble_black_right_line')]: () => line(70, 7, ['#524D49', '#524D49'], true),
  [image('noble_user_icon')]: crest,
  [image('noble_dialog_bg')]: () => velvet(280, 320, 14),
  [image('noble_dialog_title')]: () => ({
    w: 180,
    h: 44,
    body: svg(180, 44, rimmed(90, 33, 31, '贵族升级', { to: '#FFD98A', rim: '#6B3F12', width: 5 })),
  }),
  // Drawn by the same call as noble_dialog_bg, so the two dialogs look alike as long as both calls
  // stay equal.
  [image('jion_noble_dialog_bg')]: () => velvet(280, 320, 14),
  [image('jion_noble_dialog_top')]: () => ({
    w: 200,
    h: 46,
    body: svg(200, 46, rimmed(100, 34, 31, '成为尊贵贵族', { to: '#FFD98A', rim: '#6B3F12', width: 5 })),
  }),
  // Sets the crest of 105 into a box of 130. Shifted by 12, it keeps a margin of 12 to 13 all
  // round, which gives the two sparkles room at its edge.
  [image('jion_noble_dialog_mid')]: () => {
    const drawn = crest()
    return {
      w: 130,
      h: 130,
      body: svg(
        130,
        130,
        `<g transform="translate(12 12)">${drawn.body}</g>${sparkle(14, 30, 8, { fill: gold[0] })}${sparkle(118, 100, 6, { fill: gold[0] })}`,
      ),
    }
  },
}
