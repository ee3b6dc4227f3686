// Profile, mine, messages, sharing, private album.
import { image, pink } from '../kit/brand.mjs'
import { badge, card, control, rimmed, veiled, wave } from '../kit/parts.mjs'
import { scenes } from '../kit/scenes.mjs'
import { blur, circle, emoji, icon, linear, path, rect, shadow, sparkle, svg, text } from '../kit/svg.mjs'

/** Signs of the platforms that a room is shared to. */
const share = {
  wx: ['wechat-fill', '#2DC14A', 19],
  circle: ['moment-line', '#35C77A', 19],
  qq: ['qq-fill', '#2F9BF5', 18],
  zone: ['star-fill', '#FFB92E', 19],
}
const shareIcon = key => {
  // A key that share does not hold makes this destructuring throw, so a new platform needs its
  // entry there first.
  const [sign, color, size] = share[key]
  // badge() takes a pair of colours; giving the same one twice makes the ground flat.
  return badge(sign, 32, [color, color], size)
}

function mineTop() {
  const [w, h] = [375, 260]
  const soft = blur(24)
  // Clear down to 0.55 of the height, 143 of 260, then rising to solid at the bottom edge. It is
  // painted last, over the waves and sparkles, so that the whole picture melts into that one
  // colour.
  const fade = linear(90, [0, '#F4F8F9', 0], [0.55, '#F4F8F9', 0], [1, '#F4F8F9'])
  return {
    w,
    h,
    scale: 2,
    smooth: false,
    body: svg(
      w,
      h,
      `<defs>${soft.def}${fade.def}</defs>${card(w, h, 0, 30, ['#FFB6C9', '#E9B8FF', '#BFD2FF'], `<g ${soft.use}>${circle(330, 40, 90, { fill: '#fff', opacity: 0.55 })}${circle(40, 190, 80, { fill: '#FFE3C9', opacity: 0.7 })}</g>${wave(w, h, 150, 14, { fill: '#fff', 'fill-opacity': 0.25 })}${wave(w, h, 186, 14, { fill: '#fff', 'fill-opacity': 0.3 }, 0.7)}${sparkle(318, 70, 8, { fill: '#fff' })}${sparkle(290, 108, 4.5, { fill: '#fff' })}${rect(0, 0, w, h, 0, { fill: fade.fill })}`)}`,
    ),
  }
}

function nobleStrip() {
  // Light, dark, light, so the frame shines at both ends. The frame is inset by 0.5 and drawn
  // after the card, which keeps a thin stroke inside the 352 by 97 box and above the crown and
  // wave.
  const edge = linear(0, '#F8DDB0', '#8A6A3E', '#F8DDB0')
  return {
    w: 352,
    h: 97,
    scale: 2,
    body: svg(
      352,
      97,
      `<defs>${edge.def}</defs>${card(352, 97, 10, 15, ['#3B3448', '#1D1926'], `<g opacity="0.16">${emoji('crown', { x: 226, y: -22, size: 140 })}</g>${wave(352, 97, 78, 8, { fill: '#F8DDB0', 'fill-opacity': 0.09 })}${sparkle(214, 24, 5, { fill: '#F8DDB0', opacity: 0.8 })}`)}${rect(0.5, 0.5, 351, 96, 10, { stroke: edge.fill, 'stroke-opacity': 0.6 })}`,
    ),
  }
}

/**
 * The corner radius of 13.5 is half the height, which makes the ends fully round; change both
 * together.
 */
function privilegeButton() {
  const ground = linear(0, '#FCE7C3', '#E5B87A')
  return {
    w: 67.5,
    h: 27,
    body: svg(
      67.5,
      27,
      `<defs>${ground.def}</defs>${rect(0, 0, 67.5, 27, 13.5, { fill: ground.fill })}${text(33.7, 18, 12, '查看特权', { fill: '#5B3A12', weight: 500 })}`,
    ),
  }
}

/**
 * The icon is taller than its box: from -0.9 to 19.9 in a height of 19, so it stays centred on 9.5
 * while 0.9 falls outside at top and bottom. Signs are named without their ending, since "-line"
 * is added here.
 */
const menu = (sign, color) => ({
  w: 21,
  h: 19,
  body: svg(21, 19, icon(`${sign}-line`, { x: 0.2, y: -0.9, size: 20.8, color })),
})

/** A shade below the status bar, and a soft edge to the page. */
function profileTop() {
  const [w, h] = [375, 145]
  const soft = blur(24)
  // The shade fades out at 0.6 of the height, 87 of 145. It is painted before the two waves, so it
  // cannot dull them; the last wave has no opacity set and forms the solid white edge at the
  // bottom.
  const shade = linear(90, [0, '#1B1026', 0.2], [0.6, '#1B1026', 0])
  return {
    w,
    h,
    scale: 2,
    smooth: false,
    body: svg(
      w,
      h,
      `<defs>${soft.def}${shade.def}</defs>${card(w, h, 0, 30, ['#FFB6C9', '#E9B8FF', '#BFD2FF'], `<g ${soft.use}>${circle(300, 20, 80, { fill: '#fff', opacity: 0.45 })}${circle(50, 120, 60, { fill: '#FFE3C9', opacity: 0.6 })}</g>${sparkle(214, 84, 7, { fill: '#fff' })}${sparkle(188, 106, 4, { fill: '#fff' })}${rect(0, 0, w, h, 0, { fill: shade.fill })}${wave(w, h, 118, 13, { fill: '#fff', 'fill-opacity': 0.35 }, 0.6)}${wave(w, h, 131, 9, { fill: '#fff' })}`)}`,
    ),
  }
}

function liveEntry() {
  const ground = linear(0, '#FF7F9C', '#F5315C')
  // Each pair is the left edge and height of a bar. Subtracting half the height from 13, the
  // middle of the button, centres the bars: the first, 5 high, runs from 10.5 to 15.5. Steps of
  // 3.4 with a width of 2 leave gaps of 1.4.
  const bars = [
    [9, 5],
    [12.4, 9],
    [15.8, 7],
  ]
    .map(([x, high]) => rect(x, 13 - high / 2, 2, high, 1, { fill: '#fff' }))
    .join('')
  return {
    w: 65,
    h: 26,
    body: svg(
      65,
      26,
      `<defs>${ground.def}</defs>${rect(0, 0, 65, 26, 13, { fill: ground.fill })}${bars}${text(40, 17.6, 12, '直播中', { fill: '#fff', weight: 500 })}`,
    ),
  }
}

/**
 * Camera and lock end on the same line, 6 + 56 = 28 + 34 = 62, and the lock, drawn second,
 * overlaps the camera from x 284 to 292. They share one shadowed group. The words are anchored at
 * their start, so longer text grows to the right, towards the camera.
 */
function secretEntry() {
  const [w, h] = [335, 70]
  const soft = shadow(3, '#2A0640', 0.35, 0, 3)
  return {
    w,
    h,
    scale: 2,
    body: svg(
      w,
      h,
      `<defs>${soft.def}</defs>${card(w, h, 12, 12, ['#FF7FAE', '#B04BE8'], `${circle(280, 34, 50, { fill: '#fff', 'fill-opacity': 0.14 })}${wave(w, h, 58, 6, { fill: '#fff', 'fill-opacity': 0.14 })}<g ${soft.use}>${emoji('camera-with-flash', { x: 236, y: 6, size: 56 })}${emoji('locked', { x: 284, y: 28, size: 34 })}</g>${text(18, 33, 19, '私密档案', { fill: '#fff', anchor: 'start' })}${text(18, 54, 11.5, '只给最亲密的人看', { fill: '#fff', weight: 400, anchor: 'start', 'fill-opacity': 0.9 })}`)}`,
    ),
  }
}

/**
 * The dashed outline is inset by 1 so that its stroke of 1.2, which reaches 0.6 outwards, is not
 * cut by the box. The plus is centred: 37 + 18 = 55 and 64.5 + 18 = 82.5.
 */
const addTile = () => ({
  w: 110,
  h: 165,
  body: svg(
    110,
    165,
    `${rect(1, 1, 108, 163, 10, { fill: '#F4F4F7', stroke: '#D5D6DE', 'stroke-width': 1.2, 'stroke-dasharray': '5 4' })}${icon('add-line', { x: 37, y: 64.5, size: 36, color: '#A8ABB6' })}`,
  ),
})

const placeholder = () => ({
  w: 110,
  h: 146,
  body: svg(
    110,
    146,
    `${rect(0, 0, 110, 146, 0, { fill: '#ECEAF4' })}${icon('pic-fill', { x: 37, y: 55, size: 36, color: '#fff' })}`,
  ),
})

const guideText = () => ({
  w: 280,
  h: 60,
  scale: 2,
  body: svg(
    280,
    60,
    rimmed(140, 28, 21, '这里是你的私密档案', { rim: '#B0267A', width: 4 }) +
      rimmed(140, 53, 16, '放进照片，只给蜜友看', { rim: '#B0267A', width: 3.4 }),
  ),
})

/**
 * The scene comes back as markup, and its lettering is taken out by deleting the text LIVE
 * wherever it occurs. The match is case-sensitive, and if the scene spells its sign otherwise
 * nothing is removed and no error is raised. The dark veil goes on top so that things laid over
 * the page stand out.
 */
function albumGround() {
  const [w, h] = [375, 812]
  return {
    w,
    h,
    scale: 2,
    quality: 76,
    body: svg(
      w,
      h,
      `${scenes.neon_pink(w, h).replace(/LIVE/g, '')}${rect(0, 0, w, h, 0, { fill: '#1B0E38', 'fill-opacity': 0.55 })}`,
    ),
  }
}

/**
 * Message signs share one box and sign size, so that rows in the list line up; only sign and
 * colours vary.
 */
const messageIcon = (sign, colors) => badge(sign, 50, colors, 28)

export const pictures = {
  [image('friend_wx')]: () => shareIcon('wx'),
  [image('friend_circle')]: () => shareIcon('circle'),
  [image('qq_friend')]: () => shareIcon('qq'),
  [image('qq_zone')]: () => shareIcon('zone'),
  // The white set repeats the four signs of share without their coloured grounds. As there, the qq
  // sign is one point smaller than the others.
  [image('white_wx_fri_share')]: () => control('wechat-fill', 24, '#fff', 24),
  [image('white_wx_circle_share')]: () => control('moment-line', 24, '#fff', 24),
  [image('white_qq_fri_share')]: () => control('qq-fill', 24, '#fff', 23),
  [image('white_qq_zone_share')]: () => control('star-fill', 24, '#fff', 24),
  // The page's top buttons share a box of 33, while the sign inside varies from 20 to 22.
  [image('user_home_top_back')]: () => veiled('left-line', 33, 22),
  [image('user_home_top_share')]: () => veiled('share-forward-line', 33, 20),
  [image('user_home_top_more')]: () => veiled('more-1-line', 33, 21),
  [image('secretpic_help')]: () => veiled('question-line', 33, 21),
  [image('user_home_top_bg')]: profileTop,
  [image('user_home_top_live')]: liveEntry,
  [image('user_home_add')]: addTile,
  [image('user_pic_default')]: placeholder,
  [image('me_homepage_video_tag')]: () => veiled('play-fill', 20, 12),
  [image('copy_account')]: () => control('copy-2-line', 15, '#9A9CA5', 16),
  [image('edit_icon')]: () => control('edit-2-line', 14, '#161823', 15),
  [image('user_homepage_secret_img')]: secretEntry,
  [image('user_guide_1')]: guideText,
  [image('user_guide_2')]: () => ({
    w: 63,
    h: 63,
    body: svg(63, 63, emoji('backhand-index-pointing-up-light', { x: 2, y: 2, size: 59 })),
  }),
  [image('user_secretpic_lock')]: () => veiled('lock-line', 40, 22),
  [image('user_secretpic_page_title')]: () => ({
    w: 170,
    h: 40,
    body: svg(
      170,
      40,
      rimmed(85, 31, 31, '私密档案', { to: '#FFC9E2', rim: '#D92C86', width: 5, 'letter-spacing': 2 }),
    ),
  }),
  'assets/images/lvlive_user_secretpic_page_bg.jpg': albumGround,
  // The camera is drawn after the lock and covers its lower right part, from (98, 72) on.
  [image('user_secret_default_bg')]: () => ({
    w: 160,
    h: 130,
    body: svg(
      160,
      130,
      `${emoji('locked-with-key', { x: 38, y: 22, size: 84 })}${emoji('camera', { x: 98, y: 72, size: 48 })}${sparkle(32, 40, 7, { fill: '#FFC83D' })}${sparkle(134, 34, 6, { fill: '#FF9CC0' })}`,
    ),
  }),
  [image('me_page_top_bg')]: mineTop,
  [image('me_noble_bg')]: nobleStrip,
  // At 28 the crown is larger than its box of 27 by 24, so its own outer margin falls outside:
  // half a point at either side, 2.5 above and 1.5 below.
  [image('me_page_crown')]: () => ({
    w: 27,
    h: 24,
    body: svg(27, 24, emoji('crown', { x: -0.5, y: -2.5, size: 28 })),
  }),
  [image('me_page_privilege')]: privilegeButton,
  [image('me_page_level')]: () => menu('medal', '#FF9F2E'),
  [image('me_page_friend')]: () => menu('user-heart', pink),
  [image('me_page_author_center')]: () => menu('live', '#7A4DFF'),
  [image('me_page_become_author')]: () => menu('mic', '#7A4DFF'),
  [image('me_page_setting')]: () => menu('settings-3', '#5B7BD9'),
  [image('me_page_arrow_right')]: () => control('right-line', 20, '#9E9E9E', 20),
  // The round caps and joins add 0.9 around the line, so the ends at 1.5 and the tip at 6.5 still
  // clear the edges of the 8-wide box.
  [image('grey_more_icon')]: () => ({
    w: 8,
    h: 14,
    body: svg(
      8,
      14,
      path('M1.5 1.5L6.5 7L1.5 12.5', {
        stroke: '#C4C4C7',
        'stroke-width': 1.8,
        'stroke-linecap': 'round',
        'stroke-linejoin': 'round',
      }),
    ),
  }),
  [image('message_friend')]: () => control('contacts-line', 20, '#303030', 22),
  [image('message_greeting')]: () => messageIcon('wave-hand-line', ['#FFC56B', '#FF8A3C']),
  [image('message_system')]: () => messageIcon('notification-line', ['#7FB2FF', '#4A6BF2']),
}
