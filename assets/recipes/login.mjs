// Login, account security, start-up dialogs and youth mode.
import { image, mark, markPicture, pink } from '../kit/brand.mjs'
import {
  blur,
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
} from '../kit/svg.mjs'

const white = '#fff'

/**
 * The glyph is centred by sharing what is left of the box: at size 22 the inset is (37.5 - 22) / 2
 * = 7.75 on each side.
 */
const roundLogo = (name, color, glyph = white, size = 22) => {
  const inset = (37.5 - size) / 2
  return {
    w: 37.5,
    h: 37.5,
    body: svg(
      37.5,
      37.5,
      circle(18.75, 18.75, 18.75, { fill: color }) + icon(name, { x: inset, y: inset, size, color: glyph }),
    ),
  }
}

/**
 * The glyph may be larger than its box. With a box of 20 and a glyph of 24 it starts at -2 and
 * hangs over by 2 on each side, so the sign looks bigger while the picture keeps its size.
 */
const lineIcon = (name, size, color, glyph = size) => ({
  w: size,
  h: size,
  body: svg(size, size, icon(name, { x: (size - glyph) / 2, y: (size - glyph) / 2, size: glyph, color })),
})

/**
 * A missing sign leaves out the check mark and a missing edge the outline, so one function draws
 * both the chosen and the empty box. The radius leaves room for the outline: 6.4 plus half of 1.1
 * is 6.95, just inside the 7 available.
 */
const tick = (fill, sign, edge) =>
  svg(
    14,
    14,
    `${circle(7, 7, 6.4, { fill, ...(edge ? { stroke: edge, 'stroke-width': 1.1 } : {}) })}${sign ? path('M4.1 7.2L6.2 9.3L10 5.2', { stroke: sign, 'stroke-width': 1.6, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' }) : ''}`,
  )

/** A phone with a shield before it, for the security pages. */
function securityScene(bound) {
  // Success and failure share every shape except the sign on the shield; otherwise the flag only
  // picks colours. The last stop has no opacity, so the halo melts into whatever page lies behind
  // it.
  const light = radial(
    0.5,
    0.5,
    0.5,
    [0, bound ? '#FFE9A8' : '#FFD3CB'],
    [0.7, bound ? '#FFF4D6' : '#FFEDEA'],
    [1, white, 0],
  )
  const phone = linear(60, bound ? '#5B6CFF' : '#A7AEBF', bound ? '#8F5BFF' : '#7C859B')
  const screen = linear(90, white, bound ? '#EEF0FF' : '#F0F1F4')
  const badge = linear(90, bound ? '#35D39A' : '#FF8A6B', bound ? '#12B07B' : '#FF4F4F')
  const soft = shadow(3, bound ? '#4B35B8' : '#5B6376', 0.28, 0, 4)
  // The widths are looked up by row, so a fourth height needs a fourth width as well. The longest
  // line ends at 66 + 34 = 100, within the screen that reaches to 110.5.
  const lines = [48, 58, 68]
    .map((y, i) => rect(66, y, [34, 26, 30][i], 4.5, 2.2, { fill: bound ? '#C9CEFF' : '#D6D9E2' }))
    .join('')
  // Later shapes cover earlier ones: the shield comes after the phone and its lines, so it
  // overlaps the right edge. In the failed state the second stroke of the sign is only half a unit
  // long, and its round caps turn it into the dot of an exclamation mark.
  return svg(
    167,
    167,
    `<defs>${light.def}${phone.def}${screen.def}${badge.def}${soft.def}</defs>
    ${circle(83.5, 83.5, 82, { fill: light.fill })}
    <g ${soft.use}>${rect(52, 24, 63, 116, 12, { fill: phone.fill })}${rect(56.5, 32, 54, 96, 6, { fill: screen.fill })}${rect(76, 132, 15, 3, 1.5, { fill: white, opacity: 0.7 })}</g>
    ${lines}
    <g ${soft.use}>${path('M110 74C118 80 127 83 136 83.5V105C136 120 126 130 110 136C94 130 84 120 84 105V83.5C93 83 102 80 110 74Z', { fill: badge.fill, stroke: white, 'stroke-width': 4, 'stroke-linejoin': 'round' })}</g>
    ${bound ? path('M99 105L107 113L122 97', { stroke: white, 'stroke-width': 6.5, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' }) : path('M110 92V108M110 119V119.5', { stroke: white, 'stroke-width': 7, 'stroke-linecap': 'round' })}
    ${sparkle(36, 52, 8, { fill: bound ? '#FFC83D' : '#FFB3A6' })}${sparkle(132, 46, 6, { fill: bound ? '#8F9BFF' : '#C9CDD8' })}${circle(34, 108, 3.5, { fill: bound ? '#FF9CC0' : '#D6D9E2' })}`,
  )
}

/**
 * The colours are passed on as the stops of the gradient. The white glyph sits in the middle,
 * since 11 + 26 + 11 = 48.
 */
function featureIcon(name, ...colors) {
  const ground = linear(60, ...colors)
  return {
    w: 48,
    h: 48,
    body: svg(
      48,
      48,
      `<defs>${ground.def}</defs>${circle(24, 24, 24, { fill: ground.fill })}${icon(name, { x: 11, y: 11, size: 26, color: white })}`,
    ),
  }
}

/** An evening meadow where a child and an elder read together. */
function youthDialogTop() {
  const sky = linear(90, [0, '#FF86A8'], [0.55, '#FFB59A'], [1, '#FFE0A6'])
  // The outer stop repeats the colour of the middle one without opacity, so the glow ends with no
  // visible rim. Its circle is larger than the space below it and is cut off by the picture edge.
  const sun = radial(0.5, 0.5, 0.5, [0, white, 0.95], [0.35, '#FFF3C9', 0.7], [1, '#FFF3C9', 0])
  const hill = linear(90, '#8ADF9C', '#4FC08A')
  // Fills two strips of meadow, one behind the figures and one in front of them, so that both read
  // as the same ground.
  const near = linear(90, '#5FD0A0', '#2FA884')
  const soft = shadow(2.2, '#7A3B2E', 0.25, 0, 2)
  // The order runs from far to near. The figures reach down to about 116 and 118, and the last
  // strip of meadow, whose top is near 114 in the middle, is painted after them and hides their
  // lower edge, so they seem to stand in the grass. Balloon, flowers and heart come last.
  return svg(
    270,
    135,
    `<defs>${sky.def}${sun.def}${hill.def}${near.def}${soft.def}</defs>
    ${rect(0, 0, 270, 135, 0, { fill: sky.fill })}${circle(135, 64, 84, { fill: sun.fill })}
    ${emoji('cloud', { x: 16, y: 14, size: 44, opacity: 0.92 })}${emoji('cloud', { x: 212, y: 24, size: 36, opacity: 0.85 })}
    ${path('M0 102C48 78 98 82 138 96S232 110 270 86V135H0Z', { fill: hill.fill })}
    ${emoji('deciduous-tree', { x: 16, y: 54, size: 46 })}${emoji('deciduous-tree', { x: 218, y: 52, size: 42 })}
    ${path('M0 122C60 106 196 104 270 120V135H0Z', { fill: near.fill })}
    <g ${soft.use}>${emoji('woman-light', { x: 74, y: 42, size: 74 })}${emoji('boy-light', { x: 130, y: 56, size: 62 })}</g>
    ${path('M0 126C60 112 196 110 270 124V135H0Z', { fill: near.fill })}
    ${emoji('balloon', { x: 186, y: 14, size: 32 })}${emoji('tulip', { x: 58, y: 104, size: 20 })}${emoji('sunflower', { x: 194, y: 100, size: 22 })}
    ${heart(129, 30, 15, { fill: white })}`,
  )
}

function youthHeader() {
  const soft = shadow(2, '#7A1240', 0.3, 0, 2)
  // The translucent disc reaches 5.5 beyond the white one and shows as a soft rim on a coloured
  // page. The chick is drawn after the umbrella and outside its group, so it stands in front and
  // casts no shadow.
  return svg(
    70,
    70,
    `<defs>${soft.def}</defs>${circle(35, 35, 35, { fill: white, 'fill-opacity': 0.26 })}${circle(35, 35, 29.5, { fill: white })}
    <g ${soft.use}>${emoji('umbrella', { x: 11, y: 6, size: 48 })}</g>${emoji('front-facing-baby-chick', { x: 26, y: 34, size: 25 })}`,
  )
}

function identify() {
  const light = radial(0.5, 0.5, 0.5, [0, '#FFF1A6'], [0.75, '#FFF9DC'], [1, '#FFFDF3', 0])
  const card = linear(50, '#FFFFFF', '#F1F3FF')
  const head = linear(0, '#FFD84A', '#FFB72B')
  const soft = shadow(4, '#8A6A00', 0.22, 0, 4)
  // Each entry is left, top and width. All start at 92, right of the portrait field that ends at
  // 36 + 46 = 82.
  const lines = [
    [92, 47, 40],
    [92, 58, 30],
    [92, 69, 36],
  ]
    .map(([x, y, w]) => rect(x, y, w, 5, 2.5, { fill: '#D9DDF2' }))
    .join('')
  // The coloured strip retraces the upper part of the card, from 26 to 140 with the same corner
  // radius of 9, so the two must be moved or resized together. It stays outside the shadow group,
  // or it would throw a shadow on its own card. The check mark is centred at 131, the middle of
  // the shield.
  return svg(
    164.4,
    120,
    `<defs>${light.def}${card.def}${head.def}${soft.def}</defs>
    <ellipse cx="82" cy="62" rx="82" ry="58" fill="${light.fill}"/>
    <g ${soft.use}>${rect(26, 24, 114, 74, 9, { fill: card.fill })}</g>
    ${path('M26 33A9 9 0 0 1 35 24H131A9 9 0 0 1 140 33V37H26Z', { fill: head.fill })}
    ${rect(36, 44, 46, 44, 6, { fill: '#FFE9B8' })}${emoji('woman-light', { x: 39, y: 46, size: 40 })}${lines}
    <g ${soft.use}>${emoji('shield', { x: 110, y: 68, size: 42 })}</g>${path('M124 89L129 94L138 84', { stroke: white, 'stroke-width': 4, 'stroke-linecap': 'round', 'stroke-linejoin': 'round' })}
    ${sparkle(18, 30, 6, { fill: '#FFC83D' })}${sparkle(150, 26, 7.5, { fill: '#FFC83D' })}`,
  )
}

/** The head of the upgrade dialog; its lower left is kept free for the version pill. */
function upgradeHead() {
  const sky = linear(60, [0, '#FF7F9F'], [0.5, '#F24E9B'], [1, '#7B45FF'])
  // The name is needed twice, where the clip is defined and where it is used; one constant keeps
  // the two from drifting apart.
  const clip = 'upgrade-clip'
  // Blurs the warm disc behind the rocket into a glow without an edge.
  const soft = blur(10)
  const stars = [
    [40, 22, 4],
    [96, 14, 3],
    [150, 34, 5],
    [238, 96, 4],
    [120, 60, 3],
    [258, 30, 5],
  ]
    .map(([x, y, r]) => sparkle(x, y, r, { fill: white, opacity: 0.8 }))
    .join('')
  // Only the upper corners are rounded, because the lower edge is meant to run on into what
  // follows: the second wave is solid white down to the bottom. The two texts name their fonts, so
  // the machine that renders them needs those installed, or other letters will appear.
  return svg(
    280,
    150,
    `<defs>${sky.def}${soft.def}<clipPath id="${clip}"><path d="M0 12A12 12 0 0 1 12 0H268A12 12 0 0 1 280 12V150H0Z"/></clipPath></defs>
    <g clip-path="url(#${clip})">${rect(0, 0, 280, 150, 0, { fill: sky.fill })}
    <g ${soft.use}>${circle(214, 60, 46, { fill: '#FFD0A0', opacity: 0.55 })}</g>${stars}
    ${path('M0 134C40 124 84 124 128 134S226 146 280 126V150H0Z', { fill: white, opacity: 0.35 })}${path('M0 146C46 134 92 136 134 143S232 152 280 138V150H0Z', { fill: white })}
    ${emoji('rocket', { x: 168, y: 16, size: 92 })}</g>
    <text x="24.5" y="62" font-family="ZCOOL QingKe HuangYou" font-size="31" fill="#fff">发现新版本</text>
    <text x="25" y="84" font-family="Noto Sans CJK SC" font-size="12" fill="#fff" opacity="0.88">更清晰，更好玩</text>`,
  )
}

/**
 * Each path leads to a function, so a picture is drawn only when it is asked for. The w and h
 * beside a body repeat the size that its svg is built with, and both have to be changed together.
 */
export const pictures = {
  [image('login_logo')]: () => markPicture(77.5),
  'assets/images/app_icon_512.png': () => ({
    w: 512,
    h: 512,
    scale: 1,
    body: svg(512, 512, mark(512, { rounded: 0 })),
  }),
  'assets/images/app_icon_192.png': () => ({ w: 192, h: 192, scale: 1, body: svg(192, 192, mark(192)) }),
  'assets/images/favicon.png': () => ({ w: 64, h: 64, scale: 1, body: svg(64, 64, mark(64)) }),
  [image('login_wx')]: () => roundLogo('wechat-fill', '#2DC14A', white, 24),
  [image('login_qq')]: () => roundLogo('qq-fill', '#2F9BF5', white, 23),
  // The colours swap roles here: a white disc carries a dark glyph, where the two above put white
  // on a colour.
  [image('login_apple')]: () => roundLogo('apple-fill', white, '#111', 23),
  'assets/images/login_index_protocol_select.png': () => ({ w: 14, h: 14, body: tick(pink, white) }),
  'assets/images/login_index_protocol_un_select.png': () => ({
    w: 14,
    h: 14,
    body: tick('none', null, '#C9C9C9'),
  }),
  [image('account_cancellation_selected')]: () => ({ w: 14, h: 14, body: tick('#FFB800', white) }),
  [image('nav_white_back')]: () => lineIcon('left-line', 20, white, 24),
  // Drawn as a path because lineIcon makes only square boxes. The tip lies at 9.75, half of the
  // height, and the stroke reaches 1.05 beyond the points, which still leaves a margin inside the
  // box.
  [image('back_icon')]: () => ({
    w: 11.5,
    h: 19.5,
    body: svg(
      11.5,
      19.5,
      path('M9.6 2.2L2.2 9.75L9.6 17.3', {
        stroke: '#161823',
        'stroke-width': 2.1,
        'stroke-linecap': 'round',
        'stroke-linejoin': 'round',
      }),
    ),
  }),
  // A glyph of 18 in a box of 16 starts at -1, so it overhangs a little on each side.
  [image('del_phone_num')]: () => lineIcon('close-circle-fill', 16, '#C4C6CC', 18),
  [image('verify_phone_tip')]: () => lineIcon('warning-fill', 14, '#F85515', 16),
  [image('phone_bind_success')]: () => ({ w: 167, h: 167, body: securityScene(true) }),
  [image('phone_bind_fail')]: () => ({ w: 167, h: 167, body: securityScene(false) }),
  [image('bind_phone_icon')]: () => featureIcon('cellphone-line', '#FFC94D', '#FF9F2E'),
  [image('bind_secure_icon')]: () => featureIcon('safe-lock-line', '#5EC8FF', '#3D7BF9'),
  [image('identify_default')]: () => ({ w: 164.4, h: 120, body: identify() }),
  [image('youngsters_mode_dialog_top')]: () => ({ w: 270, h: 135, body: youthDialogTop() }),
  [image('youngsters_mode_page_header')]: () => ({ w: 70, h: 70, body: youthHeader() }),
  // The glyph is centred by hand: (22.5 - 14) / 2 = 4.25. The dark disc is translucent, so the
  // cross stays legible on light and dark pictures alike.
  [image('close_icon')]: () => ({
    w: 22.5,
    h: 22.5,
    body: svg(
      22.5,
      22.5,
      circle(11.25, 11.25, 11.25, { fill: '#000', 'fill-opacity': 0.28 }) +
        icon('close-line', { x: 4.25, y: 4.25, size: 14, color: '#fff' }),
    ),
  }),
  [image('upgrade_dialog')]: () => ({ w: 280, h: 150, body: upgradeHead() }),
}
