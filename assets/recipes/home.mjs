// The home shell, shared placeholders and empty views.
import { image, ink } from '../kit/brand.mjs'
import { circle, emoji, icon, linear, path, radial, rect, shadow, sparkle, svg } from '../kit/svg.mjs'

/**
 * The suffix is added here, so callers pass the bare icon name. The icon of 27 starts at 6.5,
 * which centres it in the box of 40.
 */
const tab = name => ({
  w: 40,
  h: 40,
  body: svg(40, 40, icon(`${name}-line`, { x: 6.5, y: 6.5, size: 27, color: ink })),
})

/** A face before anyone has chosen a picture: calm, but not dead. */
function head(w, round) {
  const ground = linear(90, '#E4E0F7', '#CFC8EE')
  const person = linear(90, '#FFFFFF', '#F3F0FF')
  // An id counts for a whole document, so the round and the square face get different ones, headr
  // and heads, and can stand in one page without taking each other's clip.
  const clip = `head${round ? 'r' : 's'}`
  // The clip and the ground are sized by w, but the figure is drawn on a grid of 100 and scaled by
  // w / 100, so a w of 160 would scale it by 1.6. The shoulders reach down to 104 and the clip
  // cuts them, which leaves no gap at the lower edge.
  return svg(
    w,
    w,
    `<defs>${ground.def}${person.def}<clipPath id="${clip}">${round ? circle(w / 2, w / 2, w / 2) : rect(0, 0, w, w, 0)}</clipPath></defs>
    <g clip-path="url(#${clip})" transform="scale(1)"><rect width="${w}" height="${w}" fill="${ground.fill}"/>
    <g transform="scale(${w / 100})">${circle(50, 41, 19, { fill: person.fill })}${path('M50 66C71 66 86 78 88 104H12C14 78 29 66 50 66Z', { fill: person.fill })}
    ${circle(43.5, 41, 2.6, { fill: '#A79BDB' })}${circle(56.5, 41, 2.6, { fill: '#A79BDB' })}${path('M45 48.5Q50 52.5 55 48.5', { stroke: '#A79BDB', 'stroke-width': 2.4, 'stroke-linecap': 'round' })}</g></g>`,
  )
}

/**
 * Like the face above, this returns only the markup; the entry in the map adds the width and
 * height, which must stay equal to the 180 used here.
 */
function room() {
  const ground = linear(70, [0, '#E9E5FA'], [1, '#D3CCF0'])
  return svg(
    180,
    180,
    `<defs>${ground.def}</defs>${rect(0, 0, 180, 180, 0, { fill: ground.fill })}
    <g opacity="0.9">${icon('live-fill', { x: 58, y: 54, size: 64, color: '#fff' })}</g>
    ${sparkle(132, 56, 8, { fill: '#fff', opacity: 0.8 })}${sparkle(46, 118, 5.5, { fill: '#fff', opacity: 0.7 })}`,
  )
}

/** Things float on a soft round of light; `front` draws them. */
export function emptyScene(w, h, front, tint = '#E9E4FB') {
  // The light reaches zero opacity at its rim, so the ellipse shows no edge on any page colour.
  // For a scene of 150 by 130 it is centred at y = 70.2 and reaches from 13 to about 127.
  const light = radial(0.5, 0.5, 0.5, [0, tint], [0.72, tint, 0.55], [1, tint, 0])
  const soft = shadow(3, '#6B5FA8', 0.2, 0, 3)
  return {
    w,
    h,
    body: svg(
      w,
      h,
      `<defs>${light.def}${soft.def}</defs><ellipse cx="${w / 2}" cy="${h * 0.54}" rx="${w / 2}" ry="${h * 0.44}" fill="${light.fill}"/><g ${soft.use}>${front}</g>`,
    ),
  }
}

/**
 * Each item is x, y, radius and colour. The join matters: an array put straight into a template
 * string would bring commas with it.
 */
const dots = (...list) => list.map(([x, y, r, fill]) => sparkle(x, y, r, { fill })).join('')

export const pictures = {
  [image('hall_live')]: () => tab('live'),
  [image('hall_discovery')]: () => tab('planet'),
  [image('hall_chat')]: () => tab('message-3'),
  [image('hall_mine')]: () => tab('user-3'),
  [image('default_head')]: () => ({ w: 100, h: 100, body: head(100, true) }),
  [image('default_head_rect')]: () => ({ w: 100, h: 100, body: head(100, false) }),
  [image('default_room')]: () => ({ w: 180, h: 180, body: room() }),
  // Both emojis stand on one line, since 28 + 84 and 62 + 50 are both 112. Later ones overlap
  // earlier ones, so the cloud lies in front.
  [image('empty_no_internet')]: () =>
    emptyScene(
      150,
      130,
      `${emoji('satellite-antenna', { x: 33, y: 28, size: 84 })}${emoji('cloud', { x: 86, y: 62, size: 50 })}${dots([30, 34, 6, '#FFC83D'], [122, 32, 7.5, '#FF9CC0'], [20, 84, 4.5, '#9DB4FF'])}`,
    ),
  [image('search_result_no_data')]: () =>
    emptyScene(
      125,
      125,
      `${emoji('ringed-planet', { x: 14, y: 20, size: 74 })}${emoji('magnifying-glass-tilted-left', { x: 52, y: 48, size: 58 })}${dots([104, 28, 7, '#FFC83D'], [18, 98, 5, '#FF9CC0'])}`,
    ),
  [image('live_empty')]: () =>
    emptyScene(
      106,
      145,
      `${emoji('studio-microphone', { x: 17, y: 42, size: 74 })}${emoji('musical-note', { x: 66, y: 16, size: 28 })}${emoji('zzz', { x: 2, y: 78, size: 32 })}${dots([22, 40, 6, '#FFC83D'], [92, 66, 5, '#9DB4FF'])}`,
    ),
  [image('live_empty1')]: () =>
    emptyScene(
      145,
      74.5,
      `${emoji('two-hearts', { x: 46, y: 8, size: 54 })}${emoji('waving-hand', { x: 92, y: 28, size: 34 })}${dots([36, 24, 5, '#FFC83D'], [122, 18, 5, '#9DB4FF'])}`,
    ),
  [image('live_empty2')]: () =>
    emptyScene(
      150,
      130,
      `${emoji('television', { x: 33, y: 26, size: 84 })}${emoji('popcorn', { x: 92, y: 66, size: 44 })}${dots([28, 40, 6.5, '#FFC83D'], [124, 38, 7, '#FF9CC0'], [22, 92, 4.5, '#9DB4FF'])}`,
    ),
}
