// Going live: preparation, tools and beauty settings.
import { image } from '../kit/brand.mjs'
import { card, control } from '../kit/parts.mjs'
import { circle, emoji, icon, linear, path, rect, svg } from '../kit/svg.mjs'

const tool = name => control(`${name}-line`, 26, '#fff', 25)

/** A face with the part that the setting shapes picked out. */
const traits = [
  '',
  path('M17 17L20 14M30 12V8M33 17L36 14', { stroke: '#FFC83D', 'stroke-width': 2 }),
  [
    [18, 26],
    [32, 24],
    [25, 33],
    [21, 19],
    [30, 31],
  ]
    .map(([x, y]) => circle(x, y, 1.5, { fill: '#FFC83D' }))
    .join(''),
  path('M9 22C9 31 13 37 18 40M41 22C41 31 37 37 32 40', { stroke: '#FFC83D', 'stroke-width': 2.2 }),
  path('M8 13V8H13M42 13V8H37M8 37V42H13M42 37V42H37', { stroke: '#FFC83D', 'stroke-width': 2.2 }),
  path('M6 25H12M9 22L12 25L9 28M44 25H38M41 22L38 25L41 28', { stroke: '#FFC83D', 'stroke-width': 2.2 }),
  '',
  path('M25 21V28.5Q22.6 29.6 23.6 31H26.4Q27.4 29.6 25 28.5', { stroke: '#FFC83D', 'stroke-width': 2.1 }),
  path('M19.5 33.5Q25 39 30.5 33.5Q25 31.6 19.5 33.5Z', { stroke: '#FFC83D', 'stroke-width': 2 }),
  path('M19 39.5Q25 45.5 31 39.5', { stroke: '#FFC83D', 'stroke-width': 2.4 }),
]

function beauty(index) {
  const ground = linear(60, '#6A5C8C', '#3C3357')
  const eyes =
    index === 6
      ? `${circle(19, 24.5, 3.6, { stroke: '#FFC83D', 'stroke-width': 2 })}${circle(31, 24.5, 3.6, { stroke: '#FFC83D', 'stroke-width': 2 })}`
      : `${circle(19.6, 24.5, 1.7, { fill: '#fff' })}${circle(30.4, 24.5, 1.7, { fill: '#fff' })}`
  const smile = index === 8 ? '' : path('M21 33.4Q25 36.4 29 33.4', { stroke: '#fff', 'stroke-width': 1.9 })
  const face = `${path('M13 22C13 14 18 10 25 10S37 14 37 22C37 32 32 41 25 41S13 32 13 22Z', { stroke: '#fff', 'stroke-width': 1.9 })}${eyes}${smile}${traits[index]}`
  const body =
    index === 0
      ? icon('refresh-anticlockwise-1-line', { x: 12, y: 12, size: 26, color: '#fff' })
      : `<g stroke-linecap="round" stroke-linejoin="round">${face}</g>`
  return {
    w: 50,
    h: 50,
    body: svg(50, 50, `<defs>${ground.def}</defs>${rect(0, 0, 50, 50, 0, { fill: ground.fill })}${body}`),
  }
}

const done = (name, size) => ({ w: size, h: size, body: svg(size, size, emoji(name, { size })) })

function photoPlace() {
  return {
    w: 200,
    h: 200,
    body: svg(
      200,
      200,
      card(
        200,
        200,
        12,
        60,
        ['#F1EDFC', '#DCD3F6'],
        icon('camera-2-fill', { x: 62, y: 62, size: 76, color: '#fff' }),
      ),
    ),
  }
}

const bubble = () => ({
  w: 120,
  h: 42,
  body: svg(
    120,
    42,
    path('M8 2H112A8 8 0 0 1 120 10V26A8 8 0 0 1 112 34H67L60 41L53 34H8A8 8 0 0 1 0 26V10A8 8 0 0 1 8 2Z', {
      fill: '#000',
      'fill-opacity': 0.72,
    }),
  ),
})

export const pictures = {
  [image('camera_switch')]: () => tool('camera-rotate'),
  [image('live_share_icon')]: () => tool('share-forward'),
  [image('beauty_icon')]: () => tool('magic-2'),
  [image('camera_mirror')]: () => tool('mirror'),
  [image('limit_manager')]: () => tool('user-security'),
  [image('launch_camera_on')]: () => control('camera-rotate-line', 30, '#fff', 28),
  [image('live_cover_add')]: () => control('pic-line', 25, '#fff', 25),
  'assets/images/room_preview_beanuty_icon.png': () => control('magic-2-line', 22, '#FF5382', 22),
  [image('signal')]: () => control('signal-line', 13, '#fff', 14),
  [image('live_rank')]: () => control('trophy-fill', 16, '#FFD35C', 16),
  [image('select_share_item_tip')]: bubble,
  [image('live_filter_0')]: () => ({
    w: 50,
    h: 50,
    body: svg(
      50,
      50,
      rect(0, 0, 50, 50, 0, { fill: '#4B4266' }) +
        icon('forbid-circle-line', { x: 12, y: 12, size: 26, color: '#fff' }),
    ),
  }),
  [image('live_beauty_check')]: () => control('check-line', 24, '#fff', 26),
  [image('live_beauty_download')]: () => ({
    w: 15,
    h: 15,
    body: svg(
      15,
      15,
      circle(7.5, 7.5, 7.5, { fill: '#000', 'fill-opacity': 0.6 }) +
        path('M7.5 3.6V9M5 6.8L7.5 9.3L10 6.8M4.6 11.4H10.4', {
          stroke: '#fff',
          'stroke-width': 1.3,
          'stroke-linecap': 'round',
          'stroke-linejoin': 'round',
        }),
    ),
  }),
  ...Object.fromEntries(traits.map((_, i) => [image(`live_beauty_self_${i}`), () => beauty(i)])),
  'assets/images/lv_anchorin_icon.png': () => done('studio-microphone', 100),
  'assets/images/lv_anchorin_finshed.png': () => done('check-mark-button', 40),
  'assets/images/lv_anchorin_photo.png': photoPlace,
}
