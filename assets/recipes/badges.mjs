// Badges beside a name: levels, ranks, gender and flags. They are read at 15 points, so shapes stay few and figures large.
import { image } from '../kit/brand.mjs'
import { circle, emoji, icon, linear, path, rect, shadow, sparkle, svg, text } from '../kit/svg.mjs'

/** Ten steps of ten levels: the sky gets richer. */
const levelSteps = [
  ['sparkles', '#6FD6C2', '#2FAE9A'],
  ['star', '#6FCBFF', '#2E8FF0'],
  ['crescent-moon', '#8EA6FF', '#4F63F0'],
  ['ringed-planet', '#B795FF', '#7A4BEE'],
  ['sun', '#E58BFF', '#B03BE0'],
  ['rocket', '#FF94D0', '#EE3F9A'],
  ['gem-stone', '#FF9A7A', '#F24A3D'],
  ['fire', '#4E7BF2', '#1C2F8F'],
  ['crown', '#F2405E', '#9A0F3A'],
  ['crown', '#7A35E8', '#1E1147'],
]

function level(n) {
  // Levels 1 to 10 give step 0 and 91 to 100 give step 9. Level 37 gives floor(36 / 10) = 3, the
  // ringed planet. The cap keeps a level above 100 on the last step.
  const step = Math.min(9, Math.floor((n - 1) / 10))
  const [sign, from, to] = levelSteps[step]
  // At three pixels a point this height is exactly 50 pixels.
  const [w, h] = [35, 50 / 3]
  const ground = linear(0, from, to)
  // White that fades downwards, laid as a second pill over the coloured one to make it look
  // glossy.
  const shine = linear(90, [0, '#fff', 0.45], [0.5, '#fff', 0.05], [1, '#fff', 0])
  // The rim turns gold, and nearly opaque, from step 8, which is level 81.
  const edge = step >= 8 ? '#FFE08A' : '#fff'
  // Only 100 has three figures; it gets a smaller size and tighter spacing to stay inside the
  // pill.
  const size = n === 100 ? 11 : 12.2
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${ground.def}${shine.def}</defs>
      ${rect(3.4, 1.9, 31, 13, 6.5, { fill: ground.fill })}${rect(3.4, 1.9, 31, 13, 6.5, { fill: shine.fill })}
      ${rect(3.8, 2.3, 30.2, 12.2, 6.1, { stroke: edge, 'stroke-opacity': step >= 8 ? 0.95 : 0.5, 'stroke-width': 0.8 })}
      ${emoji(sign, { x: 0.3, y: 0.6, size: 15.4 })}
      ${text(24, 12.75, size, n, { face: 'digits', weight: 800, fill: '#fff', 'letter-spacing': n === 100 ? -0.5 : -0.1 })}`,
    ),
  }
}

/** The ground fills the whole picture: views lay it into boxes of several widths and write the number at its right. */
const hostSteps = [
  ['#5FD3BC', '#25A98F'],
  ['#62B6FF', '#2F7BF0'],
  ['#B08CFF', '#7A4BEB'],
  ['#FF8CBF', '#EE3F86'],
  ['#FFB54A', '#F0481F'],
]

/**
 * Takes 1 to 5, because the colours are found at k - 1 and must exist to be spread. The highest
 * level swaps the microphone for the VIP sign.
 */
function hostLevel(k) {
  const ground = linear(0, ...hostSteps[k - 1])
  const shine = linear(90, [0, '#fff', 0.4], [0.5, '#fff', 0.04], [1, '#fff', 0])
  const [w, h] = [35, 15]
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${ground.def}${shine.def}</defs>${rect(0, 0, w, h, 0, { fill: ground.fill })}${rect(0, 0, w, h, 0, { fill: shine.fill })}${circle(9.6, 7.5, 5.9, { fill: '#fff', 'fill-opacity': 0.25 })}${icon(k === 5 ? 'vip-2-fill' : 'mic-fill', { x: 4.4, y: 2.3, size: 10.4, color: '#fff' })}`,
    ),
  }
}

/** Crests of the nobility, from iron to the phoenix. */
export const crests = [
  'shield',
  'crossed-swords',
  'military-medal',
  'fleur-de-lis',
  'sports-medal',
  'trophy',
  'castle',
  'gem-stone',
  'crown',
  'crown',
  'trident-emblem',
  'unicorn',
  'lion',
  'eagle',
  'dragon-face',
  'dragon',
  'phoenix-bird',
]
/** The ground behind a rank's crest. */
const nobleColors = [
  ['#8C97AB', '#5C677D'],
  ['#5E9C8C', '#2F6B60'],
  ['#4F8FD0', '#2A56A0'],
  ['#8064D8', '#4A2FA0'],
  ['#C04FA8', '#7A1F7A'],
  ['#D2455A', '#80142F'],
  ['#3A3350', '#15101F'],
]

/**
 * Dividing by 2.5 gives the grounds to three ranks and two ranks by turns: 1 to 3, 4 and 5, 6 to
 * 8, 9 and 10, 11 to 13, 14 and 15. Rank 14 gives floor(13 / 2.5) = 5. Ranks 16 and 17 share the
 * last ground, and the cap holds higher ranks there.
 */
export const colorsOfRank = n => nobleColors[Math.min(6, Math.floor((n - 1) / 2.5))]

/**
 * The ribbon is painted before the disc, which covers its straight left end, and the crest goes on
 * top. From rank 10 the character and the number move left by 1.4 and 1.6 points to make room for
 * the second figure. Each rank needs its own entry in crests, or emoji throws.
 */
function noble(n) {
  const ground = linear(0, ...colorsOfRank(n))
  const rim = linear(60, '#FFF3C4', '#E2A93B', '#FFE9A3')
  const [w, h] = [44, 21]
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${ground.def}${rim.def}</defs>
      ${path('M12 3.6H38.5L42.9 10.5L38.5 17.4H12Z', { fill: ground.fill, stroke: rim.fill, 'stroke-width': 1.1, 'stroke-linejoin': 'round' })}
      ${circle(10.5, 10.5, 9.7, { fill: ground.fill, stroke: rim.fill, 'stroke-width': 1.2 })}
      ${emoji(crests[n - 1], { x: 3, y: 3, size: 15 })}
      ${text(n > 9 ? 25.4 : 26.8, 13.7, 8.4, '贵', { fill: '#FFEDB8', weight: 700 })}
      ${text(n > 9 ? 30 : 31.6, 14, 10.6, n, { face: 'digits', weight: 700, fill: '#FFEDB8', anchor: 'start' })}`,
    ),
  }
}

/**
 * Lines to be stroked, not filled shapes, on a grid of 19 units. A sign of size 11 in a box of 13
 * is scaled by 11 / 19 and moved in by 1 point on both axes.
 */
const signPath = {
  male: 'M10 4H15.6V9.6M15.2 4.4L11 8.6M12 12.2A4.4 4.4 0 1 1 3.2 12.2A4.4 4.4 0 0 1 12 12.2Z',
  female: 'M14 7.2A4.7 4.7 0 1 1 4.6 7.2A4.7 4.7 0 0 1 14 7.2ZM9.3 12V18M6.4 15.2H12.2',
}
/** `box` is the picture, `size` the sign in it. */
const gender = (kind, box, size) => ({
  w: box,
  h: box,
  body: svg(
    box,
    box,
    `<g transform="translate(${(box - size) / 2} ${(box - size) / 2}) scale(${size / 19})">${path(signPath[kind], { transform: kind === 'male' ? 'translate(0.2 -0.6)' : 'translate(0.2 -1)', stroke: '#fff', 'stroke-width': 2.3, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}</g>`,
  ),
})

/**
 * Corner, letter and baseline are shares of the size, so the badge keeps its look at any size. At
 * 15 the corner is 4.5, the letter 10.8 and the baseline 11.55.
 */
function newUser(size) {
  const ground = linear(60, '#8BE36B', '#22B573')
  return {
    w: size,
    h: size,
    body: svg(
      size,
      size,
      `<defs>${ground.def}</defs>${rect(0, 0, size, size, size * 0.3, { fill: ground.fill })}${text(size / 2, size * 0.77, size * 0.72, '新', { fill: '#fff', weight: 700 })}`,
    ),
  }
}

/**
 * The heart spans 1 to 23 across its grid; scaled by 0.81 and shifted by -0.2 it runs from 0.61 to
 * 18.43, just inside the 19 points.
 */
function honeyFriend() {
  const ground = linear(60, '#FF9BC4', '#FF3D7F')
  return {
    w: 19,
    h: 19,
    body: svg(
      19,
      19,
      `<defs>${ground.def}</defs><g transform="translate(-0.2 -0.1) scale(0.81)">${path('M12 21.8C11.4 21.8 10.9 21.6 10.4 21.2C5.6 17.3 1 13.7 1 8.8C1 5 3.8 2.2 7.3 2.2C9.2 2.2 10.9 3.1 12 4.6C13.1 3.1 14.8 2.2 16.7 2.2C20.2 2.2 23 5 23 8.8C23 13.7 18.4 17.3 13.6 21.2C13.1 21.6 12.6 21.8 12 21.8Z', { fill: ground.fill })}</g>${text(9.5, 12.7, 9.2, '蜜', { fill: '#fff', weight: 700 })}`,
    ),
  }
}

/** A flag with a word, 46 × 15.7. */
function flag(word, sign, ...colors) {
  // The colours are spread evenly along the flag, which takes at least two of them. The width does
  // not follow the word: two characters at 9.6 run from 14.8 to 34.
  const ground = linear(0, ...colors)
  const [w, h] = [46, 47 / 3]
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${ground.def}</defs>${rect(0, 0.6, w, 14.4, 7.2, { fill: ground.fill })}${icon(sign, { x: 3.4, y: 2.6, size: 10.4, color: '#fff' })}${text(14.8, 11.5, 9.6, word, { fill: '#fff', weight: 700, anchor: 'start' })}`,
    ),
  }
}

/**
 * The shield's box is larger than the picture and hangs over by 0.6 on each side, so that the
 * shield fills the small badge.
 */
function guard() {
  const soft = shadow(0.5, '#5A2A00', 0.35, 0, 0.4)
  return {
    w: 17,
    h: 17,
    body: svg(
      17,
      17,
      `<defs>${soft.def}</defs>${emoji('shield', { x: -0.6, y: -0.6, size: 18.2 })}${icon('heart-fill', { x: 4.6, y: 4.4, size: 7.8, color: '#fff' })}${sparkle(14.6, 2.6, 2.2, { fill: '#FFE27A' })}`,
    ),
  }
}

/**
 * Both ends are included, so 1 to 5 makes five entries. The make function returns a [name, drawing
 * function] pair, and each drawing function keeps its own number for when it is called.
 */
const range = (from, to, make) =>
  Object.fromEntries(Array.from({ length: to - from + 1 }, (_, i) => make(from + i)))

export const pictures = {
  ...range(1, 100, n => [image(`level${n}`), () => level(n)]),
  ...range(1, 5, n => [image(`zlevel${n}`), () => hostLevel(n)]),
  ...range(1, 17, n => [image(`noble_level${n}`), () => noble(n)]),
  // The first pair has a margin of 1 point around the sign; the second, with box and sign both 8,
  // has none.
  [image('gender_male')]: () => gender('male', 13, 11),
  [image('gender_female')]: () => gender('female', 13, 11),
  [image('male_gender')]: () => gender('male', 8, 8),
  [image('female_gender')]: () => gender('female', 8, 8),
  [image('new_user_rank')]: () => newUser(15),
  [image('new_user_chat')]: () => newUser(15),
  [image('honey_friend_icon')]: honeyFriend,
  [image('super_manager')]: () => flag('超管', 'safe-shield-fill', '#FF7A59', '#F0325A'),
  [image('room_manager')]: () => flag('房管', 'star-fill', '#5FB4FF', '#4A62F0'),
  [image('guard')]: guard,
  [image('guide_icon')]: guard,
}
