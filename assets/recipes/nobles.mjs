// What the platform shows of its nobles: the crest of each rank, and what it brings.
import { badge, card, rimmed, wave } from '../kit/parts.mjs'
import { circle, emoji, linear, radial, shadow, sparkle, svg, text } from '../kit/svg.mjs'
import { colorsOfRank, crests } from './badges.mjs'

/**
 * Levels count from one and the crests from zero, hence the minus one. The inner disc of light has
 * a radius of 44 and stays within the ring, whose inner edge lies at 47 - 2.5 = 44.5.
 */
function crest(level) {
  const ring = linear(60, '#FFF3C4', '#D9A54B', '#FFE9A3')
  const ground = linear(70, ...colorsOfRank(level))
  // Centred above the middle, so the light seems to fall from the top as on a polished medal.
  const light = radial(0.5, 0.35, 0.6, [0, '#fff', 0.4], [1, '#fff', 0])
  return {
    w: 105,
    h: 105,
    scale: 2,
    body: svg(
      105,
      105,
      `<defs>${ring.def}${ground.def}${light.def}</defs>${circle(52.5, 52.5, 47, { fill: ground.fill, stroke: ring.fill, 'stroke-width': 5 })}${circle(52.5, 52.5, 44, { fill: light.fill })}${emoji(crests[level - 1], { x: 20, y: 20, size: 65 })}`,
    ),
  }
}

/**
 * Each entry holds the icon, the title, a line of text and two emoji, the large one first. The key
 * becomes part of two file names, so renaming it renames the pictures.
 */
const privileges = {
  badge: ['medal-fill', '贵族勋章', '名字旁边，一眼就能认出', ['military-medal', 'sparkles']],
  entrance: ['open-door-fill', '进场横幅', '你来了，全场都知道', ['party-popper', 'glowing-star']],
  name: ['palette-fill', '彩色昵称', '每个等级都有自己的颜色', ['rainbow', 'speech-balloon']],
  gifts: ['gift-2-fill', '贵族礼物', '只有贵族才能送出的心意', ['wrapped-gift', 'unicorn']],
  ride: ['car-fill', '专属座驾', '踩着星光进入直播间', ['racing-car', 'comet']],
  phoenix: ['sparkles-fill', '凤凰座驾', '最高等级的进场', ['phoenix-bird', 'crown']],
}

/** A picture for the notice that explains it. */
function notice([, title, line, [main, other]]) {
  const [w, h] = [260, 120]
  // Lifts both emoji together, as they share one group; the title has its own rim instead.
  const soft = shadow(4, '#12062E', 0.45, 0, 3)
  return {
    w,
    h,
    scale: 2,
    quality: 84,
    body: svg(
      w,
      h,
      `<defs>${soft.def}</defs>${card(w, h, 10, 30, ['#4A4560', '#24212E'], `${circle(196, 56, 70, { fill: '#E2B368', 'fill-opacity': 0.2 })}${circle(196, 56, 46, { fill: '#E2B368', 'fill-opacity': 0.22 })}${wave(w, h, 96, 8, { fill: '#E2B368', 'fill-opacity': 0.12 })}${sparkle(20, 18, 5, { fill: '#FBE7BE', opacity: 0.8 })}${sparkle(142, 24, 4, { fill: '#FBE7BE', opacity: 0.7 })}<g ${soft.use}>${emoji(main, { x: 158, y: 20, size: 76 })}${emoji(other, { x: 146, y: 72, size: 34, turn: -8 })}</g>${rimmed(18, 58, 25, title, { anchor: 'start', to: '#FFD98A', rim: '#6B3F12', width: 4 })}${text(18, 80, 10.5, line, { anchor: 'start', weight: 500, fill: '#FBE7BE' })}`)}`,
    ),
  }
}

/**
 * There are as many crests as entries in the imported list, numbered from one. A privilege gives
 * two files: the small badge uses just its icon, while notice skips that and uses the rest.
 */
export const pictures = {
  ...Object.fromEntries(crests.map((_, index) => [`host/nobles/${index + 1}.webp`, () => crest(index + 1)])),
  ...Object.fromEntries(
    Object.entries(privileges).flatMap(([name, privilege]) => [
      [`host/nobles/${name}_icon.png`, () => badge(privilege[0], 44, ['#FBE7BE', '#E2B368'], 25, '#6B4A1C')],
      [`host/nobles/${name}.webp`, () => notice(privilege)],
    ]),
  ),
}
